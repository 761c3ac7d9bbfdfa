using SkiaSharp;

namespace Vorn.Engine.Text;

/// <summary>
/// A text broken into lines and made to fit its box, ready to be drawn again and again. Knows the tags
/// &lt;color=#rrggbb&gt; or &lt;color=name&gt;, &lt;/color&gt; and &lt;size=n&gt;, &lt;/size&gt; (the latter only to leave them out).
/// </summary>
internal sealed class TextLayout : IDisposable
{
    private readonly List<Run> runs = [];
    private readonly TextStyle style;

    public TextLayout(string text, TextStyle style, float width, float height)
    {
        this.style = style;
        var letters = Parse(text, style.Colour);
        var size = style.Size;
        var narrow = 1f;
        var lines = Break(letters, size, width, style.Wraps);

        // Smaller in small steps, then narrower, and only then cut: most translations fit before the end.
        while (!Fits(lines, size, width, height) && size > Math.Min(style.Size, style.SmallestSize))
        {
            size = Math.Max(Math.Min(style.Size, style.SmallestSize), size - 1);
            lines = Break(letters, size, width, style.Wraps);
        }

        if (!Fits(lines, size, width, height) && width > 0)
        {
            var widest = lines.Max(line => line.Width);
            narrow = Math.Max(style.Narrowest, Math.Min(1, width / Math.Max(1, widest)));
            lines = Break(letters, size, width / narrow, style.Wraps);
            for (var i = 0; i < lines.Count; i++)
            {
                if (lines[i].Width * narrow > width + 1)
                    lines[i] = Cut(lines[i], size, width / narrow);
            }

            var room = Math.Max(1, (int)((height + size * 0.35f) / (size * style.LineHeight)));
            if (height > 0 && lines.Count > room)
            {
                lines.RemoveRange(room, lines.Count - room);
                lines[^1] = Cut(lines[^1], size, width / narrow, always: true);
            }
        }

        FontSize = size;
        Build(lines, size, narrow, width, height);
    }

    public float FontSize { get; }

    public SKSize Size { get; private set; }

    private readonly record struct Letter(string Text, int Codepoint, SKColor Colour);

    private sealed record Line(List<Letter> Letters, float Width);

    private readonly record struct Run(SKTextBlob Blob, float X, float Y, SKColor Colour);

    private static List<Letter> Parse(string text, SKColor colour)
    {
        var letters = new List<Letter>(text.Length);
        var colours = new Stack<SKColor>([colour]);
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] == '<' && text.IndexOf('>', i) is var end && end > i && IsTag(text.AsSpan(i + 1, end - i - 1), colours))
            {
                i = end;
                continue;
            }

            if (text[i] == '\r')
                continue;

            var length = char.IsSurrogatePair(text, i) ? 2 : 1;
            letters.Add(new Letter(text.Substring(i, length), char.ConvertToUtf32(text, i), colours.Peek()));
            i += length - 1;
        }

        return letters;
    }

    private static bool IsTag(ReadOnlySpan<char> tag, Stack<SKColor> colours)
    {
        if (tag.StartsWith("color=", StringComparison.OrdinalIgnoreCase))
        {
            colours.Push(ParseColour(tag[6..].Trim('"'), colours.Peek()));
            return true;
        }

        if (tag.Equals("/color", StringComparison.OrdinalIgnoreCase))
        {
            if (colours.Count > 1)
                colours.Pop();
            return true;
        }

        return tag is "b" or "/b" or "i" or "/i" or "/size" || tag.StartsWith("size=", StringComparison.Ordinal);
    }

    private static SKColor ParseColour(ReadOnlySpan<char> name, SKColor otherwise)
    {
        if (SKColor.TryParse(name.ToString(), out var colour))
            return colour;
        return name switch
        {
            "red" => new SKColor(0xff, 0x5d, 0x7a),
            "green" => new SKColor(0xb9, 0xf2, 0x85),
            "blue" => new SKColor(0x3f, 0xa7, 0xff),
            "yellow" => new SKColor(0xff, 0xe4, 0x8c),
            "orange" => new SKColor(0xff, 0xb0, 0x2e),
            "white" => SKColors.White,
            _ => otherwise,
        };
    }

    private static SKFont FontFor(SKTypeface face, float size) => new(face, size) { Edging = SKFontEdging.Antialias, Subpixel = true, Hinting = SKFontHinting.None };

    private static float Measure(List<Letter> letters, float size)
    {
        var width = 0f;
        foreach (var (face, text, _) in Pieces(letters))
        {
            using var font = FontFor(face, size);
            width += font.MeasureText(text);
        }

        return width;
    }

    /// <summary>Neighbours of one face and colour.</summary>
    private static IEnumerable<(SKTypeface Face, string Text, SKColor Colour)> Pieces(List<Letter> letters)
    {
        for (var i = 0; i < letters.Count;)
        {
            var face = Fonts.FaceFor(letters[i].Codepoint);
            var colour = letters[i].Colour;
            var end = i + 1;
            while (end < letters.Count && letters[end].Colour == colour && Fonts.FaceFor(letters[end].Codepoint) == face)
                end++;
            yield return (face, string.Concat(letters.GetRange(i, end - i).Select(letter => letter.Text)), colour);
            i = end;
        }
    }

    private static List<Line> Break(List<Letter> letters, float size, float width, bool wraps)
    {
        var lines = new List<Line>();
        var start = 0;
        for (var i = 0; i <= letters.Count; i++)
        {
            if (i < letters.Count && letters[i].Codepoint != '\n')
                continue;

            var paragraph = letters.GetRange(start, i - start);
            start = i + 1;
            if (wraps && width > 0)
                Wrap(paragraph, size, width, lines);
            else
                lines.Add(new Line(paragraph, Measure(paragraph, size)));
        }

        return lines;
    }

    private static void Wrap(List<Letter> paragraph, float size, float width, List<Line> lines)
    {
        var line = new List<Letter>();
        var lineWidth = 0f;
        foreach (var word in Words(paragraph))
        {
            var wordWidth = Measure(word, size);
            if (line.Count > 0 && lineWidth + Measure(Trimmed(word), size) > width)
            {
                line = Trimmed(line);
                lines.Add(new Line(line, Measure(line, size)));
                line = [];
                lineWidth = 0;
            }

            line.AddRange(word);
            lineWidth += wordWidth;
        }

        lines.Add(new Line(line, Measure(line, size)));
    }

    private static List<Letter> Trimmed(List<Letter> letters)
    {
        var end = letters.Count;
        while (end > 0 && letters[end - 1].Codepoint == ' ')
            end--;
        return end == letters.Count ? letters : letters.GetRange(0, end);
    }

    /// <summary>Pieces between which a line may end: after blanks, and around Chinese and Japanese characters.</summary>
    private static IEnumerable<List<Letter>> Words(List<Letter> letters)
    {
        var word = new List<Letter>();
        for (var i = 0; i < letters.Count; i++)
        {
            word.Add(letters[i]);
            if (i + 1 < letters.Count && MayBreak(letters[i].Codepoint, letters[i + 1].Codepoint))
            {
                yield return word;
                word = [];
            }
        }

        if (word.Count > 0)
            yield return word;
    }

    private static bool MayBreak(int before, int after)
    {
        if (after == ' ')
            return false;
        if (before == ' ')
            return true;
        return (IsIdeograph(before) || IsIdeograph(after)) && !"、。，．！？）」』】〉》：；・ー…％%!?,.)]}ぁぃぅぇぉっゃゅょァィゥェォッャュョ".Contains((char)after) && !"（「『【〈《([{".Contains((char)before);
    }

    private static bool IsIdeograph(int c) => c is >= 0x3040 and <= 0x30ff or >= 0x3400 and <= 0x9fff or >= 0xf900 and <= 0xfaff or >= 0x3000 and <= 0x303f or >= 0xff00 and <= 0xffef;

    private bool Fits(List<Line> lines, float size, float width, float height) =>
        (width <= 0 || lines.TrueForAll(line => line.Width <= width + 0.5f))
        && (height <= 0 || lines.Count == 1 || lines.Count * size * style.LineHeight <= height + size * 0.35f);

    private static Line Cut(Line line, float size, float width, bool always = false)
    {
        var letters = new List<Letter>(line.Letters);
        var colour = letters.Count > 0 ? letters[^1].Colour : SKColors.White;
        var dots = new Letter("…", '…', colour);
        if (!always && line.Width <= width)
            return line;

        while (letters.Count > 0 && Measure([.. letters, dots], size) > width)
            letters.RemoveAt(letters.Count - 1);
        letters = [.. Trimmed(letters), dots];
        return new Line(letters, Measure(letters, size));
    }

    private void Build(List<Line> lines, float size, float narrow, float width, float height)
    {
        var step = size * style.LineHeight;
        var total = lines.Count * step;
        var top = style.VerticalAlign switch
        {
            VerticalAlign.Top => 0,
            VerticalAlign.Bottom => height - total,
            _ => height > 0 ? (height - total) / 2 : 0,
        };
        Size = new SKSize(lines.Max(line => line.Width) * narrow, total);

        for (var i = 0; i < lines.Count; i++)
        {
            var x = style.Align switch
            {
                HorizontalAlign.Centre => (width - lines[i].Width * narrow) / 2,
                HorizontalAlign.Right => width - lines[i].Width * narrow,
                _ => 0,
            };
            var baseline = top + i * step + step / 2 + size * 0.36f; // capitals stand in the middle of the line
            foreach (var (face, text, colour) in Pieces(lines[i].Letters))
            {
                using var font = FontFor(face, size);
                font.ScaleX = narrow;
                if (SKTextBlob.Create(text, font) is { } blob)
                    runs.Add(new Run(blob, x, baseline, colour));
                x += font.MeasureText(text);
            }
        }
    }

    public void Draw(SKCanvas canvas, SKPaint fill, SKPaint outline)
    {
        if (style.Outline.Alpha > 0)
        {
            outline.Color = style.Outline;
            outline.StrokeWidth = Math.Max(4.5f, FontSize * style.OutlineWidth);
            foreach (var run in runs)
                canvas.DrawText(run.Blob, run.X, run.Y, outline);
        }

        fill.StrokeWidth = FontSize * style.Weight;
        foreach (var run in runs)
        {
            fill.Color = run.Colour;
            canvas.DrawText(run.Blob, run.X, run.Y, fill);
        }
    }

    public void Dispose()
    {
        foreach (var run in runs)
            run.Blob.Dispose();
    }
}
