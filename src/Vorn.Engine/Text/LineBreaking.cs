using System.Runtime.InteropServices;

namespace Vorn.Engine.Text;

/// <summary>A piece of a text between two breaks. The width is a share of the size.</summary>
internal readonly record struct TextLine(int Start, int End, float Width, bool IsCut = false);

/// <summary>
/// Breaks a text into lines: after blanks, and between Chinese and Japanese characters, which write no blanks; there, best where
/// a reader would pause. Korean is broken between words, as Koreans do it.
/// </summary>
internal static class LineBreaking
{
    private const string NeverFirst = "、。，．！？：；）」』】〉》〕・ー…％ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ々％%!?,.:;)]}~～”’";
    private const string NeverLast = "（「『【〈《〔([{“‘＃#$￥₩";
    private const string Pauses = "、。，．！？：；）」』】〉》〕…的了着著过過吧吗嗎呢";

    /// <summary>A line may be this much shorter to end at a pause, as a share of its length.</summary>
    private const float ShortestToPause = 0.6f;

    /// <param name="room">Width of a line as a share of the size; 0 for endless ones.</param>
    /// <returns>Whether a word had to be torn apart because no line is long enough for it.</returns>
    public static bool Break(List<Letter> text, float room, List<TextLine> lines)
    {
        lines.Clear();
        var letters = CollectionsMarshal.AsSpan(text);
        var isTorn = false;
        var start = 0;
        for (var i = 0; i <= letters.Length; i++)
        {
            if (i < letters.Length && letters[i].Codepoint != '\n')
                continue;

            isTorn |= BreakParagraph(letters, start, i, room, lines);
            start = i + 1;
        }

        return isTorn;
    }

    private static bool BreakParagraph(ReadOnlySpan<Letter> letters, int start, int end, float room, List<TextLine> lines)
    {
        var isTorn = false;
        var width = 0f;
        var lastBreak = start;
        var (lastPause, widthToPause) = (start, 0f);
        for (var i = start; i < end; i++)
        {
            if (i > start && MayBreak(letters[i - 1].Codepoint, letters[i].Codepoint))
            {
                lastBreak = i;
                if (IsPause(letters[i - 1].Codepoint, letters[i].Codepoint))
                    (lastPause, widthToPause) = (i, width);
            }

            width += letters[i].Width;
            if (room <= 0 || width <= room || IsBlank(letters[i].Codepoint) || i == start)
                continue;

            isTorn |= lastBreak == start;
            var next = lastBreak == start ? i : lastPause > start && widthToPause > room * ShortestToPause ? lastPause : lastBreak;
            lines.Add(Line(letters, start, next));
            start = lastBreak = lastPause = next;
            width = 0;
            i = next - 1; // the rest is counted anew
        }

        lines.Add(Line(letters, start, end));
        return isTorn;
    }

    /// <summary>Blanks at the end take no room, or centred lines would stand askew.</summary>
    private static TextLine Line(ReadOnlySpan<Letter> letters, int start, int end)
    {
        while (end > start && IsBlank(letters[end - 1].Codepoint))
            end--;
        return new TextLine(start, end, Width(letters, start, end));
    }

    public static float Width(ReadOnlySpan<Letter> letters, int start, int end)
    {
        var width = 0f;
        for (var i = start; i < end; i++)
            width += letters[i].Width;
        return width;
    }

    /// <summary>Also the wide one that follows a Japanese exclamation mark.</summary>
    private static bool IsBlank(int c) => c is ' ' or 0x3000;

    private static bool MayBreak(int before, int after)
    {
        if (IsBlank(after))
            return false;
        if (IsBlank(before))
            return true;
        if (!IsEastAsian(before) && !IsEastAsian(after))
            return false;
        return !(after <= char.MaxValue && NeverFirst.Contains((char)after)) && !(before <= char.MaxValue && NeverLast.Contains((char)before));
    }

    /// <summary>After blanks and punctuation, and in Japanese behind a word's last hiragana, which most often are its particle.</summary>
    private static bool IsPause(int before, int after) =>
        IsBlank(before) || (before <= char.MaxValue && Pauses.Contains((char)before)) || (before is >= 0x3041 and <= 0x309f && after is not (>= 0x3041 and <= 0x309f));

    private static bool IsEastAsian(int c) =>
        c is >= 0x3000 and <= 0x30ff or >= 0x3400 and <= 0x9fff or >= 0xf900 and <= 0xfaff or >= 0xff00 and <= 0xffef or >= 0x20000 and <= 0x3ffff;
}
