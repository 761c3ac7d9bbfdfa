/*
 * Turns a tagged string into positioned pieces of text once, in the constructor, so that drawing
 * only replays them. The text is read into letters, Fit chooses a font size, a narrowness and the
 * lines, and Build makes one text blob for each stretch of letters that look alike. Widths of
 * letters and lines are shares of the font size until Build multiplies them by FontSize and the
 * narrowness. The blobs belong to the layout until Dispose.
 */
using System.Runtime.InteropServices;
using System.Text;
using SkiaSharp;

namespace Vorn.Engine.Text;

/// <summary>A text broken into lines and made to fit its box, ready to be drawn again and again.</summary>
internal sealed class TextLayout : IDisposable
{
    /// <summary>Letters may reach this far over the box, as a share of the size: only their line's empty upper part does.</summary>
    private const float Tolerance = 0.35f;

    /// <summary>
    /// Working space, one per thread and reused by each new layout. It holds good only while a
    /// constructor runs, so nothing kept in the layout may point into it.
    /// </summary>
    [ThreadStatic]
    private static List<Letter>? letterBuffer;

    [ThreadStatic]
    private static List<TextLine>? lineBuffer;

    private readonly List<Run> runs = [];
    private readonly TextStyle style;

    /// <param name="width">0 for as wide as the text is.</param>
    /// <param name="height">0 for as high as the text is.</param>
    public TextLayout(string text, TextStyle style, float width, float height)
    {
        this.style = style;
        var letters = letterBuffer ??= [];
        var lines = lineBuffer ??= [];
        letters.Clear();
        // Read only appends, hence the Clear before it. The lines need none, since breaking clears
        // them itself.
        TaggedText.Read(text, style, letters);
        FontSize = style.Size;
        var narrow = Fit(letters, lines, width, height);
        // Must stand between Fit and Build: it needs the final lines and FontSize, and Build
        // aligns by it.
        Size = new SKSize(Widest(lines) * FontSize * narrow, lines.Count * FontSize * style.LineHeight);
        Build(letters, lines, narrow, width, height);
    }

    public float FontSize { get; private set; }

    /// <summary>The room that the lines take.</summary>
    public SKSize Size { get; }

    /// <summary>Where the letters are, from the corner of the text's box.</summary>
    public SKRect Ink { get; private set; }

    /// <summary>Even the smallest letters don't fit.</summary>
    public bool IsCut { get; private set; }

    /// <summary>
    /// X and Y are where the baseline starts, from the corner of the box. Blob is null if the face
    /// has no glyphs, and only then is Width used, for the bar.
    /// </summary>
    private readonly record struct Run(SKTextBlob? Blob, float X, float Y, float Width, SKColor Colour);

    /// <summary>Smaller in small steps, then narrower, and only then cut: most translations fit before the end.</summary>
    /// <returns>How narrow the letters are.</returns>
    private float Fit(List<Letter> letters, List<TextLine> lines, float width, float height)
    {
        var smallest = Math.Min(style.Size, style.SmallestSize);
        // Two rounds, both from the full size. With size 40 and smallest 20, the first tries 40
        // down to 36 and refuses breaks within phrases; the second goes from 40 to 20 and refuses
        // only torn words.
        if (TryFit(Math.Max(smallest, style.Size * LineBreaking.HardlySmaller), LineBreaking.InPhrase) || TryFit(smallest, LineBreaking.InWord))
            return 1;

        // Both rounds failed, so FontSize is now the smallest and the lines are those of the last
        // try. Without wrapping, a line of 250 in a box of 200 gives 0.8, unless Narrowest is
        // higher.
        var narrow = style.Wraps || width <= 0 ? style.Narrowest : Math.Clamp(width / (Widest(lines) * FontSize), style.Narrowest, 1);
        // The letters are squeezed afterwards, so the lines may be longer by the same factor.
        Break(letters, lines, width / narrow, height);
        var isLong = lines.Count > Rows(height);
        if (isLong)
            lines.RemoveRange(Rows(height), lines.Count - Rows(height));
        for (var i = 0; i < lines.Count; i++)
        {
            // The last line kept gets dots even if it is short enough, to show that text is
            // missing after it.
            if ((isLong && i == lines.Count - 1) || (width > 0 && lines[i].Width * FontSize * narrow > width + 0.5f))
                lines[i] = Cut(letters, lines[i], width > 0 ? width / FontSize / narrow : float.MaxValue);
        }

        return narrow;

        bool TryFit(float smallest, float tooDear)
        {
            for (FontSize = style.Size; ; FontSize = Math.Max(smallest, FontSize - 1))
            {
                if (Break(letters, lines, width, height) < tooDear && Fits(lines, width, height))
                    return true;
                if (FontSize <= smallest)
                    return false;
            }
        }
    }

    /// <summary>
    /// A smaller font makes the room larger: a width of 200 is 5 at size 40, but 10 at size 20.
    /// Room 0 breaks only at line feeds.
    /// </summary>
    private float Break(List<Letter> letters, List<TextLine> lines, float width, float height) =>
        LineBreaking.Break(letters, style.Wraps ? width / FontSize : 0, lines, Rows(height), style.IsEven || style.Align == HorizontalAlign.Centre);

    /// <summary>How many lines there is room for.</summary>
    private int Rows(float height) => height > 0 ? Math.Max(1, (int)((height + FontSize * Tolerance) / (FontSize * style.LineHeight))) : int.MaxValue;

    /// <summary>
    /// The half unit forgives rounding in the summed widths.
    /// </summary>
    private bool Fits(List<TextLine> lines, float width, float height) =>
        (width <= 0 || Widest(lines) * FontSize <= width + 0.5f) && lines.Count <= Rows(height);

    private static float Widest(List<TextLine> lines)
    {
        var widest = 0f;
        foreach (var line in lines)
            widest = Math.Max(widest, line.Width);
        return widest;
    }

    /// <summary>
    /// Takes letters off the end until the dots fit as well, then goes on past blanks and commas,
    /// so that no "word,..." appears. The line may end up with the dots alone.
    /// </summary>
    private static TextLine Cut(List<Letter> text, TextLine line, float room)
    {
        var letters = CollectionsMarshal.AsSpan(text);
        var dots = Fonts.Ellipsis.Length * Fonts.Face.Advance(Fonts.Ellipsis[0]);
        var (end, width) = (line.End, line.Width);
        while (end > line.Start && (width + dots > room || letters[end - 1].Codepoint is ' ' or ',' or '.' or '、' or '。' or '，'))
            width -= letters[--end].Width;
        return new TextLine(line.Start, end, width + dots, IsCut: true);
    }

    private void Build(List<Letter> letters, List<TextLine> lines, float narrow, float width, float height)
    {
        var step = FontSize * style.LineHeight;
        // Negative when Tolerance let in a row too many: two lines of 48 in a height of 90,
        // centred, start at -3.
        var top = height <= 0 ? 0 : style.VerticalAlign switch
        {
            VerticalAlign.Top => 0,
            VerticalAlign.Bottom => height - Size.Height,
            _ => (height - Size.Height) / 2,
        };
        // Without a box the lines are aligned within the widest of them.
        if (width <= 0)
            width = Size.Width;

        var text = new StringBuilder();
        for (var i = 0; i < lines.Count; i++)
        {
            var line = lines[i];
            var free = width - line.Width * FontSize * narrow;
            var x = style.Align switch
            {
                HorizontalAlign.Centre => free / 2,
                HorizontalAlign.Right => free,
                _ => 0,
            };
            var baseline = top + i * step + step / 2 + FontSize * 0.36f; // capitals stand in the middle of the line
            IsCut |= line.IsCut;
            if (line.End > line.Start)
            {
                var ink = SKRect.Create(x, baseline - FontSize * 0.8f, line.Width * FontSize * narrow, FontSize);
                // Ink starts as an empty rectangle at the corner; a union with that would stretch
                // it to there.
                Ink = Ink.IsEmpty ? ink : SKRect.Union(Ink, ink);
            }

            for (var start = line.Start; start < line.End;)
            {
                // Neighbours of one kind are drawn together.
                var first = letters[start];
                var runWidth = 0f;
                text.Clear();
                while (start < line.End && letters[start] is var letter && letter.Face == first.Face && letter.Colour == first.Colour && letter.Scale == first.Scale)
                {
                    text.Append(new Rune(letter.Codepoint));
                    runWidth += letter.Width;
                    start++;
                }

                // The letters' widths already contain their scale, so it isn't multiplied in
                // again.
                runWidth *= FontSize * narrow;
                Add(text, first.Face, first.Scale, first.Colour, narrow, x, baseline, runWidth);
                x += runWidth;
            }

            // The dots follow the last run at scale 1, as Cut measured them, in the colour of the
            // letter before them.
            if (line.IsCut)
                Add(text.Clear().Append(Fonts.Ellipsis), Fonts.Face, 1, line.End > 0 ? letters[line.End - 1].Colour : style.Colour, narrow, x, baseline, 0);
        }
    }

    private void Add(StringBuilder text, TextFace face, float scale, SKColor colour, float narrow, float x, float baseline, float width)
    {
        using var font = face.Font(FontSize * scale);
        font.ScaleX = narrow;
        runs.Add(new Run(face.IsEmpty ? null : SKTextBlob.Create(text.ToString(), font), x, baseline, width, colour));
    }

    public void Draw(SKCanvas canvas, SKPaint fill, SKPaint outline)
    {
        // All outlines come before any filling, or the outline of one run would cover the letters
        // of its neighbour.
        if (style.Outline.Alpha > 0)
        {
            outline.Color = style.Outline;
            outline.StrokeWidth = Math.Max(4.5f, FontSize * style.OutlineWidth);
            foreach (var run in runs)
                Draw(canvas, run, outline);
        }

        // Has an effect only if the caller's paint strokes as well as fills; then it makes the
        // letters bolder.
        fill.StrokeWidth = FontSize * style.Weight;
        foreach (var run in runs)
        {
            fill.Color = run.Colour;
            Draw(canvas, run, fill);
        }
    }

    /// <summary>Without any font a bar shows where there is something to read.</summary>
    private void Draw(SKCanvas canvas, in Run run, SKPaint paint)
    {
        if (run.Blob is not null)
            canvas.DrawText(run.Blob, run.X, run.Y, paint);
        else
            canvas.DrawRect(run.X, run.Y - FontSize * 0.6f, run.Width, FontSize * 0.5f, paint);
    }

    public void Dispose()
    {
        foreach (var run in runs)
            run.Blob?.Dispose();
        // A second Dispose then finds nothing to free, and a later Draw shows nothing.
        runs.Clear();
    }
}
