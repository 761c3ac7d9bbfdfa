using SkiaSharp;
using Vorn.Engine.Text;

namespace Vorn.Engine.Widgets;

/// <summary>A text. It makes itself fit its box; where it has no width or height it takes the room it needs.</summary>
public class Label : Node
{
    [ThreadStatic]
    private static SKPaint? fill;

    [ThreadStatic]
    private static SKPaint? outline;

    private TextLayout? layout;
    private (float Width, float Height, Script Script) layoutBox;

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

    /// <summary>Where the letters are drawn, from the label's corner.</summary>
    public SKRect Ink => Layout().Ink;

    /// <summary>Some of the text is missing, because its box is too small even for small letters.</summary>
    public bool IsCut => Layout().IsCut;

    /// <summary>How wide the text would be on endless lines in its full size, for boxes that grow with their text.</summary>
    public float FullWidth => TextRuler.Measure(Text, Style);

    private void Forget()
    {
        layout?.Dispose();
        layout = null;
    }

    private TextLayout Layout()
    {
        var box = (HasFreeWidth ? 0 : Width, HasFreeHeight ? 0 : Height, Fonts.Script);
        if (layout is null || layoutBox != box)
        {
            layout?.Dispose();
            layout = new TextLayout(Text, Style, box.Item1, box.Item2);
            layoutBox = box;
            FitSize(new(layout.Size.Width, layout.Size.Height));
        }

        return layout;
    }

    protected override void Arrange()
    {
        if (HasFreeWidth || HasFreeHeight)
            Layout();
    }

    protected override void Draw(SKCanvas canvas)
    {
        if (Text.Length == 0)
            return;

        fill ??= new SKPaint { IsAntialias = true, Style = SKPaintStyle.StrokeAndFill, StrokeJoin = SKStrokeJoin.Round };
        outline ??= new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeJoin = SKStrokeJoin.Round };
        Layout().Draw(canvas, fill, outline);
    }

    protected override void OnDestroyed() => Forget();
}
