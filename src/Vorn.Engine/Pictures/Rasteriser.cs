using SkiaSharp;
using Svg.Skia;

namespace Vorn.Engine.Pictures;

/// <summary>Draws SVG text into pixels, off the main thread.</summary>
internal static class Rasteriser
{
    /// <summary>The same layout as the screen: any other must be converted in every frame, which doubles its time.</summary>
    public static SKImageInfo Info(int width, int height) => new(width, height, SKColorType.Bgra8888, SKAlphaType.Premul);

    /// <summary>The part of the picture inside the box fills the pixels exactly. With a group, only that group is drawn.</summary>
    public static SKImage Draw(string svg, SKRect box, string? group, int width, int height)
    {
        using var document = new SKSvg();
        using var whole = document.FromSvg(svg) ?? throw new FormatException("not an SVG picture");
        SKPicture? alone = null;
        if (group is not null)
        {
            alone = document.TryGetRetainedSceneNodeById(group, out var node) && node is not null
                ? document.CreateRetainedSceneNodePicture(node, new ShimSkiaSharp.SKRect(box.Left, box.Top, box.Right, box.Bottom))
                : null;
            if (alone is null)
                throw new FormatException($"nothing has the id {group}");
        }

        using (alone)
        using (var surface = SKSurface.Create(Info(width, height)))
        {
            var canvas = surface.Canvas;
            canvas.Clear(SKColors.Transparent);
            canvas.Scale(width / box.Width, height / box.Height);
            canvas.Translate(-box.Left, -box.Top);
            canvas.ClipRect(box);
            canvas.DrawPicture(alone ?? whole);
            canvas.Flush();
            using var pixels = surface.PeekPixels();
            return SKImage.FromPixelCopy(pixels);
        }
    }
}
