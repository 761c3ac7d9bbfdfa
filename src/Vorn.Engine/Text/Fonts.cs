using System.Collections.Concurrent;
using MorvelUtils.Log;
using SkiaSharp;

namespace Vorn.Engine.Text;

/// <summary>Han characters look different in each language, so the face depends on it.</summary>
public enum Script { Korean, English, Japanese, ChineseSimplified, ChineseTraditional }

/// <summary>The faces of the game: one bold family for all languages, or the system's nearest.</summary>
public static class Fonts
{
    private static readonly ConcurrentDictionary<Script, TextFace> Faces = new();
    private static readonly ConcurrentDictionary<(Script, int), TextFace> Fallbacks = new();

    [ThreadStatic]
    private static Script? script;

    /// <summary>The language of the interface; of this thread, like the game itself.</summary>
    public static Script Script
    {
        get => script ?? Script.English;
        set => script = value;
    }

    /// <summary>The faces have it in the middle of the line, where only Chinese and Japanese want it.</summary>
    internal static string Ellipsis => Script is Script.English or Script.Korean ? "..." : "…";

    internal static TextFace Face => Faces.GetOrAdd(Script, Find);

    /// <summary>A face that has the character: names are typed in other languages too.</summary>
    internal static TextFace FaceFor(int codepoint) => codepoint < 0x250 ? Face : Fallbacks.GetOrAdd((Script, codepoint), FindFallback);

    private static TextFace Find(Script script)
    {
        // By name first: asked for a language, systems may answer with the face of a neighbour. Noto comes with Linux, the next ones with Windows, the last with macOS.
        var (families, language, sample) = script switch
        {
            Script.Japanese => ((string[])["Noto Sans CJK JP", "Yu Gothic UI", "Hiragino Sans"], "ja", 'あ'),
            Script.ChineseSimplified => (["Noto Sans CJK SC", "Microsoft YaHei UI", "PingFang SC"], "zh-CN", '们'),
            Script.ChineseTraditional => (["Noto Sans CJK TC", "Microsoft JhengHei UI", "PingFang TC"], "zh-TW", '們'),
            Script.Korean => (["Noto Sans CJK KR", "Malgun Gothic", "Apple SD Gothic Neo"], "ko", '한'),
            _ => (["Noto Sans CJK KR", "Segoe UI", "Helvetica Neue"], "en", 'A'),
        };
        var face = families.Select(static family => SKFontManager.Default.MatchFamily(family, SKFontStyle.Bold)).FirstOrDefault(static face => face is not null)
            ?? SKFontManager.Default.MatchCharacter(null, SKFontStyle.Bold, [language], sample);
        if (face is not null)
            return new TextFace(face);

        Log.Error($"No font on this computer shows {script} texts; Noto Sans CJK has one for all languages");
        return new TextFace(SKTypeface.Default);
    }

    private static TextFace FindFallback((Script Script, int Codepoint) key)
    {
        var own = Faces.GetOrAdd(key.Script, Find);
        if (own.Has(key.Codepoint))
            return own;

        // Nearly always the face of another of the five languages.
        foreach (var other in (Script[])[Script.Korean, Script.Japanese, Script.ChineseSimplified])
        {
            if (Faces.GetOrAdd(other, Find) is var known && known.Has(key.Codepoint))
                return known;
        }

        return SKFontManager.Default.MatchCharacter(null, SKFontStyle.Bold, null, key.Codepoint) is { } found ? new TextFace(found) : own;
    }
}

/// <summary>A typeface with the widths of its characters. They grow evenly with the size, so each is asked for only once.</summary>
internal sealed class TextFace(SKTypeface typeface)
{
    private const float MeasuredSize = 1000;

    private readonly SKFont measure = FontOf(typeface, MeasuredSize);
    private readonly ConcurrentDictionary<int, float> advances = new();

    /// <summary>There is no font at all.</summary>
    public bool IsEmpty { get; } = typeface.GlyphCount == 0;

    public bool Has(int codepoint) => measure.GetGlyph(codepoint) != 0;

    /// <summary>How far the next character stands, as a share of the size.</summary>
    public float Advance(int codepoint) => advances.TryGetValue(codepoint, out var known) ? known : advances.GetOrAdd(codepoint, Measure);

    public SKFont Font(float size) => FontOf(typeface, size);

    private float Measure(int codepoint)
    {
        if (IsEmpty)
            return 0.5f;

        lock (measure)
            return measure.MeasureText(char.ConvertFromUtf32(codepoint)) / MeasuredSize;
    }

    private static SKFont FontOf(SKTypeface typeface, float size) =>
        new(typeface, size) { Edging = SKFontEdging.Antialias, Subpixel = true, Hinting = SKFontHinting.None, LinearMetrics = true };
}
