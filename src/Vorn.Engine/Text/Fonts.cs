using System.Collections.Concurrent;
using MorvelUtils.Log;
using SkiaSharp;

namespace Vorn.Engine.Text;

/// <summary>Han characters look different in each language, so the face depends on it.</summary>
public enum Script { Korean, English, Japanese, ChineseSimplified, ChineseTraditional }

/// <summary>The faces of the game: one rounded bold family for all languages, or the system's nearest.</summary>
public static class Fonts
{
    private static readonly ConcurrentDictionary<Script, SKTypeface> Faces = new();
    private static readonly ConcurrentDictionary<(Script, int), SKTypeface> Fallbacks = new();

    /// <summary>The language of the interface.</summary>
    public static Script Script
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            Version++;
        }
    } = Script.English;

    /// <summary>Grows when texts have to be shaped anew.</summary>
    internal static int Version { get; private set; }

    public static SKTypeface Face => Faces.GetOrAdd(Script, Find);

    private static SKTypeface Find(Script script)
    {
        var (family, language, sample) = script switch
        {
            Script.Korean => ("Noto Sans CJK KR", "ko", '한'),
            Script.Japanese => ("Noto Sans CJK JP", "ja", 'あ'),
            Script.ChineseSimplified => ("Noto Sans CJK SC", "zh-CN", '们'),
            Script.ChineseTraditional => ("Noto Sans CJK TC", "zh-TW", '們'),
            _ => ("Noto Sans CJK KR", "en", 'A'),
        };
        var face = SKFontManager.Default.MatchFamily(family, SKFontStyle.Bold)
            ?? SKFontManager.Default.MatchCharacter(null, SKFontStyle.Bold, [language], sample);
        if (face is not null)
            return face;

        Log.Error($"No font shows {script} texts; the package fonts-noto-cjk has one");
        return SKTypeface.Default;
    }

    /// <summary>A face that has the character, for names typed in another language.</summary>
    internal static SKTypeface FaceFor(int codepoint) => codepoint < 0x2000 ? Face : Fallbacks.GetOrAdd((Script, codepoint), FindFace);

    private static SKTypeface FindFace((Script Script, int Codepoint) key)
    {
        using var font = new SKFont(Face);
        return font.ContainsGlyph(key.Codepoint) ? Face : SKFontManager.Default.MatchCharacter(null, SKFontStyle.Bold, null, key.Codepoint) ?? Face;
    }
}
