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
        using var bitmap = group is null ? DrawWhole(svg, box, width, height) : DrawGroups(svg, box, [group], width, height)[0];
        bitmap.SetImmutable(); // so the image takes its pixels instead of copying them
        return SKImage.FromBitmap(bitmap);
    }

    /// <summary>Each of the groups alone, from one reading of the text.</summary>
    public static SKBitmap[] DrawGroups(string svg, SKRect box, IReadOnlyList<string> groups, int width, int height)
    {
        using var document = Read(svg);
        var bitmaps = new SKBitmap[groups.Count];
        for (var i = 0; i < bitmaps.Length; i++)
        {
            var picture = document.TryGetRetainedSceneNodeById(groups[i], out var node) && node is not null
                ? document.CreateRetainedSceneNodePicture(node, new ShimSkiaSharp.SKRect(box.Left, box.Top, box.Right, box.Bottom))
                : null;
            using (picture ?? throw new FormatException($"nothing in it has the id {groups[i]}"))
                bitmaps[i] = Draw(picture, box, width, height);
        }

        return bitmaps;
    }

    private static SKBitmap DrawWhole(string svg, SKRect box, int width, int height)
    {
        using var document = Read(svg);
        return Draw(document.Picture!, box, width, height);
    }

    private static SKSvg Read(string svg)
    {
        var document = new SKSvg();
        if (document.FromSvg(svg) is not null)
            return document;
        document.Dispose();
        throw new FormatException("it is not an SVG picture");
    }

    private static SKBitmap Draw(SKPicture picture, SKRect box, int width, int height)
    {
        var bitmap = new SKBitmap(Info(width, height));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        canvas.Scale(width / box.Width, height / box.Height);
        canvas.Translate(-box.Left, -box.Top);
        canvas.ClipRect(box);
        canvas.DrawPicture(picture);
        return bitmap;
    }
}
