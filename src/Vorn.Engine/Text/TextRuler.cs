using System.Runtime.InteropServices;

namespace Vorn.Engine.Text;

/// <summary>Measures texts without laying them out.</summary>
internal static class TextRuler
{
    [ThreadStatic]
    private static List<Letter>? buffer;

    /// <summary>Width of the widest line in the style's full size.</summary>
    public static float Measure(string text, TextStyle style)
    {
        var letters = buffer ??= [];
        letters.Clear();
        TaggedText.Read(text, style, letters);
        var (widest, width) = (0f, 0f);
        foreach (var letter in CollectionsMarshal.AsSpan(letters))
        {
            width = letter.Codepoint == '\n' ? 0 : width + letter.Width;
            widest = Math.Max(widest, width);
        }

        return widest * style.Size;
    }
}
