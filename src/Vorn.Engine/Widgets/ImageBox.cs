using SkiaSharp;

namespace Vorn.Engine.Widgets;

/// <summary>A picture that came from outside as pixels. Whoever gave it keeps it.</summary>
public sealed class ImageBox : Node
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    public SKImage? Image { get; set; }

    protected override void Draw(SKCanvas canvas)
    {
        if (Image is not null)
            canvas.DrawImage(Image, SKRect.Create(Width, Height), Smooth);
    }
}
