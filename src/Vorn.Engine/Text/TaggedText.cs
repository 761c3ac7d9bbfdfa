using System.Globalization;
using System.Text;
using SkiaSharp;

namespace Vorn.Engine.Text;

/// <summary>One character as it is drawn. Width and scale are shares of the text's size.</summary>
internal readonly record struct Letter(int Codepoint, TextFace Face, float Width, SKColor Colour, float Scale);

/// <summary>
/// Reads texts with tags: &lt;color=#rrggbb&gt;, &lt;color=#rrggbbaa&gt; or &lt;color=name&gt;, &lt;size=n&gt;, and their ends. What is no
/// tag is shown as it stands.
/// </summary>
public static class TaggedText
{
    private const string Nothing = "\u200b";

    /// <summary>For what people wrote, in the middle of a text with tags: it is shown as it stands.</summary>
    public static string Quote(string text) => text.Replace("<", "<" + Nothing, StringComparison.Ordinal);

    internal static void Read(string text, TextStyle style, List<Letter> letters)
    {
        List<SKColor>? colours = null;
        List<float>? scales = null;
        var (colour, scale) = (style.Colour, 1f);
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] == '<' && !style.IsPlain && text.IndexOf('>', i) is var end && end > i)
            {
                var tag = text.AsSpan(i + 1, end - i - 1);
                if (tag.StartsWith("color=", StringComparison.OrdinalIgnoreCase))
                    Push(ref colours, ref colour, ParseColour(tag[6..].Trim('"'), colour));
                else if (tag.StartsWith("size=", StringComparison.OrdinalIgnoreCase))
                    Push(ref scales, ref scale, ParseScale(tag[5..], style));
                else if (tag.Equals("/color", StringComparison.OrdinalIgnoreCase))
                    Pop(colours, ref colour);
                else if (tag.Equals("/size", StringComparison.OrdinalIgnoreCase))
                    Pop(scales, ref scale);
                else if (tag is not ("b" or "/b" or "i" or "/i"))
                    end = -1;

                if (end > 0)
                {
                    i = end;
                    continue;
                }
            }

            // Half a character, as a careless peer may send one, becomes the sign for an unknown character.
            Rune.DecodeFromUtf16(text.AsSpan(i), out var rune, out var length);
            i += length - 1;
            var codepoint = rune.Value switch { '\t' or 0xa0 => ' ', var value => value };
            if (codepoint != '\n' && (Rune.IsControl(new Rune(codepoint)) || codepoint is 0x200b or 0xfe0f or 0xfeff))
                continue;

            if (codepoint != '…')
                Add(letters, codepoint, colour, scale);
            else
                AddEllipsis(letters, colour, scale);
        }
    }

    internal static void AddEllipsis(List<Letter> letters, SKColor colour, float scale)
    {
        foreach (var dot in Fonts.Ellipsis)
            Add(letters, dot, colour, scale);
    }

    private static void Add(List<Letter> letters, int codepoint, SKColor colour, float scale)
    {
        var face = Fonts.FaceFor(codepoint);
        letters.Add(new Letter(codepoint, face, codepoint == '\n' ? 0 : face.Advance(codepoint) * scale, colour, scale));
    }

    private static void Push<T>(ref List<T>? outer, ref T current, T next)
    {
        (outer ??= []).Add(current);
        current = next;
    }

    private static void Pop<T>(List<T>? outer, ref T current)
    {
        if (outer is not { Count: > 0 })
            return;

        current = outer[^1];
        outer.RemoveAt(outer.Count - 1);
    }

    private static float ParseScale(ReadOnlySpan<char> size, TextStyle style) =>
        float.TryParse(size, CultureInfo.InvariantCulture, out var wanted) && wanted > 0 ? Math.Clamp(wanted, style.SmallestSize, 200) / style.Size : 1;

    /// <summary>Names stand for the palette's own shades: a pure green or red would fall out of the picture.</summary>
    private static SKColor ParseColour(ReadOnlySpan<char> name, SKColor otherwise)
    {
        if (name.StartsWith("#") && uint.TryParse(name[1..], NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var value))
        {
            return name.Length switch
            {
                7 => new SKColor(0xff000000 | value),
                9 => new SKColor((value >> 8) | (value << 24)), // transparency stands last
                _ => otherwise,
            };
        }

        Span<char> lower = stackalloc char[16];
        var length = name.Length <= lower.Length ? name.ToLowerInvariant(lower) : 0;
        return lower[..length] switch
        {
            "red" => new SKColor(0xff, 0x5d, 0x7a),
            "green" or "lime" => new SKColor(0xb9, 0xf2, 0x85),
            "blue" or "lightblue" => new SKColor(0x6f, 0xc0, 0xff),
            "cyan" or "aqua" or "teal" => new SKColor(0x6f, 0xe0, 0xd0),
            "yellow" => new SKColor(0xff, 0xe4, 0x8c),
            "orange" => new SKColor(0xff, 0xb0, 0x2e),
            "purple" or "magenta" => new SKColor(0xc9, 0x96, 0xff),
            "grey" or "gray" or "silver" => new SKColor(0xcd, 0xbd, 0xf0),
            "white" => new SKColor(0xff, 0xf3, 0xdc),
            "black" => new SKColor(0x2a, 0x1a, 0x3a),
            _ => otherwise,
        };
    }
}
