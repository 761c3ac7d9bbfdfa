using SkiaSharp;
using Vorn.Engine.Text;

namespace Vorn.Engine.Widgets;

/// <summary>A text. It makes itself fit its box; without a size it takes the room it needs.</summary>
public class Label : Node
{
    private static readonly SKPaint Fill = new() { IsAntialias = true, Style = SKPaintStyle.StrokeAndFill, StrokeJoin = SKStrokeJoin.Round };
    private static readonly SKPaint OutlinePaint = new() { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeJoin = SKStrokeJoin.Round };

    private TextLayout? layout;
    private (float Width, float Height) layoutBox;
    private int layoutVersion;

    public Label(TextStyle? style = null, string text = "")
    {
        Style = style ?? new TextStyle();
        Text = text;
    }

    public string Text
    {
        get;
        set
        {
            value ??= "";
            if (field == value)
                return;

            field = value;
            Forget();
        }
    } = "";

    public TextStyle Style
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            Forget();
        }
    }

    /// <summary>The room that the text takes as it is drawn.</summary>
    public SKSize TextSize => Layout().Size;

    private void Forget()
    {
        layout?.Dispose();
        layout = null;
    }

    private TextLayout Layout()
    {
        var box = (Width, Height);
        if (layout is null || layoutBox != box || layoutVersion != Fonts.Version)
        {
            layout?.Dispose();
            layout = new TextLayout(Text, Style, Width, Height);
            layoutBox = box;
            layoutVersion = Fonts.Version;
        }

        return layout;
    }

    /// <summary>A text without a box stands on one side of its place or around it.</summary>
    protected override SKRect DrawnBox
    {
        get
        {
            var (box, text) = (SKRect.Create(Width, Height), TextSize);
            box.Inflate(Math.Max(0, text.Width - Width), Math.Max(0, text.Height - Height));
            return box;
        }
    }

    protected override void Draw(SKCanvas canvas)
    {
        if (Text.Length > 0)
            Layout().Draw(canvas, Fill, OutlinePaint);
    }

    protected override void OnDestroyed() => Forget();
}
