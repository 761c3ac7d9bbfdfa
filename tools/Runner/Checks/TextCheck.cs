/*
 * Judges the loaded texts by their placeholders and by the signs that each language may use, then
 * looks up the texts that other code asks for. Run needs the tables in TemplateContainer
 * beforehand. For each text and language it calls CheckParams for the placeholders and FindFaults
 * for the script, and both kinds of fault end in Faults. FindFaults strips what may stand in any
 * language and tests the rest against the patterns at the end of the class and against two Chinese
 * encodings.
 */
using System.Text;
using System.Text.RegularExpressions;
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer;

namespace Runner.Checks;

/// <summary>
/// Every text in every language: filled, with the placeholders that the code fills, in the right script. A text with
/// another number of placeholders stays empty on the screen.
/// </summary>
internal static partial class TextCheck
{
    // The code puts these together with numbers or names: the blanks at their ends belong there.
    private static readonly HashSet<int> Glued = [30179, 30182, 30183, 30184, 30185, 30206, 30207, 30212, 30678];

    // Lessons pass over a step without a text, and its finger with it.
    private static readonly HashSet<int> PointingSteps = [1000020, 1000030, 1000100, 1000110, 1000111, 1000200, 1001010, 1001040, 1001110, 1002050, 1002080];

    /// <summary>
    /// The names are StringIds, which Run looks up; the range adds Event_1 to Event_12.
    /// </summary>
    private static readonly string[] MailTitles =
    [
        "StarMail", "ArenaSeasonMail", "LabyrinthSeasonMail", "TournamentTitle", "ClanDungeonInformationTitle", "ClanWarResultTitle", "ClanMainRankWar",
        .. Enumerable.Range(1, 12).Select(month => $"Event_{month}"),
    ];

    /// <summary>
    /// Max marks the end of the enum and has no texts of its own to check.
    /// </summary>
    private static readonly LanguageType[] Languages = [.. Enum.GetValues<LanguageType>().Where(language => language != LanguageType.Max)];

    private static readonly Encoding SimplifiedSigns = EncodingOf("gb2312");
    private static readonly Encoding TraditionalSigns = EncodingOf("big5");

    public static void Run(Faults faults)
    {
        foreach (var text in TemplateContainer<StringsTemplate>.Values.Where(static text => !IsPassedOver(text)))
        {
            // Where the number is not fixed by the id, English sets the measure for the others. In
            // GetFixedParamCount the first matching arm wins: 10027 needs 2 although it also lies
            // in the range for 1, and 10050 falls through to the wide range for 0.
            var expected = GetFixedParamCount(text.Id) ?? text.GetParamCount(LanguageType.English);
            foreach (var language in Languages)
            {
                CheckParams(text, language, expected, faults);
                foreach (var reason in FindFaults(text.Get(language), language, text.Id))
                    faults.Add(text, language.ToString(), $"{reason}: {text.Get(language)}");
            }
        }

        foreach (var trade in TemplateContainer<StageSpecialTradesTemplate>.Values)
        {
            // These four types need a description without a placeholder; each other type needs
            // exactly one.
            var expected = trade.Type is SpecialTradeType.ThreeRoundRefreshPriceFree or SpecialTradeType.ThreeRoundDropBy2Level
                or SpecialTradeType.ThreeRoundHighCoolFirst or SpecialTradeType.LevelUpRandomItemImmediately ? 0 : 1;
            faults.Unless(trade.DescRef.GetParamCount(LanguageType.English) == expected, trade, "Desc", $"the text needs {expected} placeholders");
        }

        // The enum values are themselves the ids of the texts, so a new member needs a record of
        // the same number.
        foreach (var id in Enum.GetValues<Vorn.Client.UI.StringsHelper.Message>().Select(id => (int)id)
                     .Concat(Enum.GetValues<Vorn.Client.UI.StringsHelper.TutorialMessage>().Select(id => (int)id)))
        {
            faults.Unless(!Records.Find<StringsTemplate>(id).IsInvalid(), "Strings", $"the screens ask for text {id}");
        }

        // GetRawConstantValue works on constants alone, so the public fields of FailReasons have
        // to be const strings. Each value has to be the StringId of a text.
        var refusals = typeof(FailReasons).GetFields().Select(field => (string)field.GetRawConstantValue()!);
        foreach (var name in MailTitles.Concat(refusals))
            faults.Unless(!Records.Find<StringsTemplate>(name).IsInvalid(), "Strings", $"the servers write {name}");

        faults.Unless(TemplateContainer<StringsTemplate>.Values.Any(text => text.Id is >= 70000 and <= 79999), "Strings", "there is no tip for the loading screens");
    }

    public static void CheckParams(StringsTemplate text, LanguageType language, int expected, Faults faults)
    {
        // Distinct counts "{0} of {0}" as one placeholder. The text's own GetParamCount has to
        // give the same number, so both ways of counting must agree.
        var found = Placeholder().Matches(text.Get(language)).Select(match => match.Value).Distinct().Count();
        if (found != expected || text.GetParamCount(language) != expected)
        {
            var needed = expected == 0 ? "no placeholders" : $"the placeholders {string.Join(", ", Enumerable.Range(0, expected).Select(index => $"{{{index}}}"))}";
            faults.Add(text, language.ToString(), $"needs {needed}: {text.Get(language)}");
        }
    }

    /// <summary>For texts that the code asks for by a number it works out; others are compared among the languages.</summary>
    private static int? GetFixedParamCount(int id) => id switch
    {
        10021 or 10027 or 10036 or 10037 or 10038 or 10056 or 10063 => 2,
        (>= 10023 and <= 10029) or (>= 10031 and <= 10035) or 10046 or 10047 or 10054 or 10055 or 10057 or 10073 or 10074 => 1,
        >= 10000 and <= 10077 => 0,
        (>= 1100 and <= 1107) or (>= 1200 and <= 1207) or (>= 2000 and <= 2999) or (>= 30097 and <= 30112) or (>= 70000 and <= 79999) => 0,
        121000 or 121007 => 0,
        121001 or 121006 or 122001 or 122012 => 2,
        121002 => 3,
        121003 or 121004 or 121005 or 122004 or 122005 => 1,
        >= 122000 and <= 122011 => 0,
        _ => null,
    };

    /// <summary>
    /// A step is passed over just when it is empty in all languages. One filled translation is
    /// enough to have the empty ones reported.
    /// </summary>
    private static bool IsPassedOver(StringsTemplate text) =>
        text.Id is >= 1000000 and < 1003000 && !PointingSteps.Contains(text.Id) && Languages.All(language => text.Get(language).Length == 0);

    private static IEnumerable<string> FindFaults(string text, LanguageType language, int id)
    {
        // Tags, placeholders and common names go first, so that their letters and braces do not
        // count as foreign. Tests for blanks and particles use the full text, where these parts
        // matter.
        var plain = PartsOfAnyLanguage().Replace(text, "");
        if (string.IsNullOrWhiteSpace(text))
            yield return "is empty";
        // The two characters \n were removed with the known parts, so a line break found here is a
        // real one. A brace that is left belongs to a broken placeholder such as "{0".
        if (plain.AsSpan().ContainsAny('{', '}', '\n'))
            yield return "has a brace or a real line break";
        // Glued excuses blanks at the ends; two blanks in a row are a fault in those texts, too.
        if ((text != text.Trim() && !Glued.Contains(id)) || text.Contains("  ", StringComparison.Ordinal))
            yield return "has needless blanks";

        if (language == LanguageType.English)
        {
            if (NotEnglish().IsMatch(plain))
                yield return "has foreign signs";
            yield break;
        }

        // Two Latin letters in a row are needed, so a single one as in "A" passes.
        if (Latin().IsMatch(plain))
            yield return "has English in it";

        if (language == LanguageType.Korean)
        {
            if (NotKorean().IsMatch(plain))
                yield return "has signs of another language";
            // The right form of a Korean particle depends on the last sound of the word before it,
            // which is unknown while a placeholder stands there.
            if (ParticleAfterValue().IsMatch(text))
                yield return "has a particle that depends on the value before it";
            yield break;
        }

        if (Hangul().IsMatch(plain) || (language != LanguageType.Japanese && Kana().IsMatch(plain)))
            yield return "has signs of another language";
        if (HalfWidth().IsMatch(plain))
            yield return "has half-width punctuation";

        var odd = language switch
        {
            LanguageType.ChineseSimplified => FindOddSigns(plain, SimplifiedSigns),
            LanguageType.ChineseTraditional => FindOddSigns(plain, TraditionalSigns),
            _ => "",
        };
        if (odd.Length > 0)
            yield return $"has signs of the other Chinese ({odd})";
    }

    /// <summary>
    /// The encodings drop a sign they do not know, so 0 bytes means that it is missing from that
    /// character set. The range keeps the test to Chinese characters and leaves punctuation to
    /// HalfWidth.
    /// </summary>
    private static string FindOddSigns(string text, Encoding encoding) =>
        string.Concat(text.Where(sign => sign is >= '一' and <= '龥' && encoding.GetByteCount([sign]) == 0));

    /// <summary>
    /// .NET offers these code pages only after the provider is registered; registering it again
    /// does nothing. The empty replacement is what FindOddSigns relies on: with "?" an unknown sign
    /// would count one byte.
    /// </summary>
    private static Encoding EncodingOf(string name)
    {
        Encoding.RegisterProvider(CodePagesEncodingProvider.Instance);
        return Encoding.GetEncoding(name, new EncoderReplacementFallback(""), DecoderFallback.ReplacementFallback);
    }

    [GeneratedRegex(@"\{\d+\}")]
    private static partial Regex Placeholder();

    /// <summary>
    /// The longer name has to stand before the shorter one: if Google came first, "Play" would be
    /// left over and be taken for English.
    /// </summary>
    [GeneratedRegex(@"\{\d\}|\\n|</?[a-z]+[^>]*>|Google Play|Google|Facebook|Apple|GitHub|OK|AI|NPC|HP|ID|VS|MAX")]
    private static partial Regex PartsOfAnyLanguage();

    [GeneratedRegex(@"[^\x20-\x7e…×—–é]")]
    private static partial Regex NotEnglish();

    [GeneratedRegex("[A-Za-z]{2}")]
    private static partial Regex Latin();

    [GeneratedRegex("[ぁ-んァ-ヶ一-龥，。！？（）：～]")]
    private static partial Regex NotKorean();

    [GeneratedRegex(@"\}(은|는|이|가|을|를|과|와|으로|로)(?= |$|\.)")]
    private static partial Regex ParticleAfterValue();

    [GeneratedRegex("[가-힣]")]
    private static partial Regex Hangul();

    [GeneratedRegex("[ぁ-んァ-ヶ]")]
    private static partial Regex Kana();

    /// <summary>
    /// A sign directly before a digit passes, so "1,000" is no fault, while a comma before a word
    /// is.
    /// </summary>
    [GeneratedRegex(@"[,!?()~;](?!\d)")]
    private static partial Regex HalfWidth();
}
