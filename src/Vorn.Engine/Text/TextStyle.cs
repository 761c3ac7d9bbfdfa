using SkiaSharp;

namespace Vorn.Engine.Text;

public enum HorizontalAlign { Left, Centre, Right }

public enum VerticalAlign { Top, Middle, Bottom }

/// <summary>How a text looks.</summary>
public sealed record TextStyle
{
    public float Size { get; init; } = 20;

    public SKColor Colour { get; init; } = SKColors.White;

    /// <summary>Around the letters; transparent for none.</summary>
    public SKColor Outline { get; init; } = SKColors.Transparent;

    /// <summary>Width of the outline as a share of the size.</summary>
    public float OutlineWidth { get; init; } = 0.2f;

    /// <summary>Extra thickness that rounds the letters, as a share of the size.</summary>
    public float Weight { get; init; } = 0.03f;

    public HorizontalAlign Align { get; init; }

    public VerticalAlign VerticalAlign { get; init; } = VerticalAlign.Middle;

    /// <summary>From one line to the next, as a share of the size.</summary>
    public float LineHeight { get; init; } = 1.3f;

    /// <summary>Texts that are too long go on in the next line.</summary>
    public bool Wraps { get; init; }

    /// <summary>Lines of about the same length, as centred ones always are; others rather fill theirs.</summary>
    public bool IsEven { get; init; }

    /// <summary>Texts that still don't fit get smaller, down to this size.</summary>
    public float SmallestSize { get; init; } = 18;

    /// <summary>Then narrower, down to this share of their width; then they are cut.</summary>
    public float Narrowest { get; init; } = 0.85f;

    /// <summary>Tags are no tags: for what players typed.</summary>
    public bool IsPlain { get; init; }

    public TextStyle Sized(float size) => this with { Size = size };

    public TextStyle Coloured(SKColor colour) => this with { Colour = colour };

    public TextStyle Left => this with { Align = HorizontalAlign.Left };

    public TextStyle Centred => this with { Align = HorizontalAlign.Centre };

    public TextStyle Right => this with { Align = HorizontalAlign.Right };

    public TextStyle Wrapped => this with { Wraps = true };

    public TextStyle Plain => this with { IsPlain = true };
}
