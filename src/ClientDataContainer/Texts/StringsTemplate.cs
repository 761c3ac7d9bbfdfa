/*
 * Stores one text in five languages and returns it in the language asked for, or in the static one
 * that all templates share. Join counts the placeholders of each language once the texts are
 * loaded. Get with values compares that count with the number of values and then formats through
 * NumberFormat. Join must run before such a call, because until then the expected count is 0 and
 * any values are refused.
 */
using System.Globalization;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace ClientDataContainer;

/// <summary>
/// A text in all languages. It may hold the placeholders {0} to {4}, and the two characters \n where a line breaks.
/// </summary>
public sealed partial class StringsTemplate : TemplateBase
{
    public const int MaxParamCount = 5;

    private static LanguageType languageType = LanguageType.Korean;

    /// <summary>
    /// Indexed by the number of the LanguageType; null until Join has run.
    /// </summary>
    private int[]? paramCounts;

    public string Korean { get; set; } = "";

    public string English { get; set; } = "";

    public string Japanese { get; set; } = "";

    public string ChineseSimplified { get; set; } = "";

    public string ChineseTraditional { get; set; } = "";

    public static void SetLanguageType(LanguageType languageType) => StringsTemplate.languageType = languageType;

    public static LanguageType GetLanguageType() => languageType;

    /// <summary>
    /// Returns the text as stored: placeholders are neither filled nor checked.
    /// </summary>
    public static string GetByTemplateId(int id) => TemplateContainer<StringsTemplate>.Find(id).Get();

    public static string GetByTemplateId(int id, object[] values) => TemplateContainer<StringsTemplate>.Find(id).Get(values);

    /// <summary>How many different placeholders the text has; 0 as long as only the texts are loaded.</summary>
    public int GetParamCount(LanguageType languageType) =>
        paramCounts?[(int)(languageType is >= 0 and < LanguageType.Max ? languageType : LanguageType.English)] ?? 0;

    public string Get() => Get(languageType);

    public string Get(object[] values) => Get(languageType, values);

    /// <summary>
    /// Max and unknown numbers fall to English, matching the fallback in GetParamCount, so text and
    /// count belong to the same language.
    /// </summary>
    public string Get(LanguageType languageType) => languageType switch
    {
        LanguageType.Korean => Korean,
        LanguageType.ChineseTraditional => ChineseTraditional,
        LanguageType.ChineseSimplified => ChineseSimplified,
        LanguageType.Japanese => Japanese,
        _ => English,
    };

    /// <summary>The text with the values in its placeholders; empty when it has another number of them.</summary>
    public string Get(LanguageType languageType, object[] values)
    {
        var text = Get(languageType);
        var expected = GetParamCount(languageType);
        // Needed before formatting: string.Format throws when a placeholder has no value, and
        // silently ignores values too many. A text with {0} and {1} given one value ends here.
        if (values.Length != expected)
        {
            Log.AssertAndError(languageType == LanguageType.Korean
                ? $"invalid value count! [{Id}] should be [{expected}] given [{values.Length}]"
                : $"invalid value count! {values.Length}");
            return "";
        }

        if (values.Length > MaxParamCount)
        {
            Log.AssertAndError(languageType is LanguageType.Korean or LanguageType.Japanese
                ? $"{Id} - invalid value count! {values.Length}"
                : $"invalid value count! {values.Length}");
            return languageType is LanguageType.Korean or LanguageType.Japanese or LanguageType.ChineseSimplified ? text : "";
        }

        // Without values the text skips string.Format, so braces in it stay as they are.
        return values.Length == 0 ? text : string.Format(NumberFormat.Instance, text, values);
    }

    public string GetKorean(object[] values) => Get(LanguageType.Korean, values);

    public string GetEnglish(object[] values) => Get(LanguageType.English, values);

    public string GetChineseSimplified(object[] values) => Get(LanguageType.ChineseSimplified, values);

    public string GetChineseTraditional(object[] values) => Get(LanguageType.ChineseTraditional, values);

    public string GetJapanese(object[] values) => Get(LanguageType.Japanese, values);

    /// <summary>
    /// Counts per language, since a translation may use a different number of placeholders. Run it
    /// again if a text changes, or the counts go stale.
    /// </summary>
    public override void Join()
    {
        paramCounts = new int[(int)LanguageType.Max];
        for (var language = 0; language < paramCounts.Length; language++)
            paramCounts[language] = CountParams(Get((LanguageType)language));
    }

    // Only an unbroken run from {0} counts: {1} alone is plain text.
    private int CountParams(string text)
    {
        // "{0} {1} {0}" gives 2, as a repeated placeholder counts once; "{0} {2}" gives 1, as the
        // search stops at the missing {1}.
        var count = 0;
        while (text.Contains($"{{{count}}}", StringComparison.Ordinal))
        {
            // Reached with count 5 when the text also holds {5}, a sixth placeholder.
            if (count >= MaxParamCount)
                Log.AssertAndErrorAndExit($"invalid param count! {Id}");
            count++;
        }

        return count;
    }

    /// <summary>Numbers get their separators, except where the text has a format of its own, as in {0:00}.</summary>
    private sealed class NumberFormat : IFormatProvider, ICustomFormatter
    {
        public static readonly NumberFormat Instance = new();

        /// <summary>
        /// string.Format asks for an ICustomFormatter first; returning this object sends each
        /// placeholder through Format below.
        /// </summary>
        public object? GetFormat(Type? formatType) => formatType == typeof(ICustomFormatter) ? this : null;

        public string Format(string? format, object? arg, IFormatProvider? formatProvider)
        {
            // Only int gets separators by default: 1234567 becomes 1,234,567, while a long or
            // double without a format keeps its plain form.
            if (string.IsNullOrEmpty(format) && arg is int)
                format = "#,0";
            // The invariant culture keeps separators the same on every machine. Strings aren't
            // IFormattable and pass unchanged; null becomes empty.
            return arg is IFormattable value ? value.ToString(format, CultureInfo.InvariantCulture) : arg?.ToString() ?? "";
        }
    }
}
