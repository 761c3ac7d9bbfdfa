using SkiaSharp;
using Vorn.Engine.Pictures;

namespace Vorn.Engine.Puppets;

/// <summary>All parts of one figure in one picture, so that a frame switches its source once for each puppet.</summary>
internal sealed class PuppetAtlas
{
    private const int ClearEdge = 1; // else a neighbour shines in when a part is turned
    private const int Numbers = 6; // of each part: its place and size in the atlas, and where it was cut out

    /// <summary>Weapons and wings reach beyond the picture.</summary>
    private static readonly SKRect Reach = new(-120, -120, 632, 632);

    private PuppetAtlas(SKImage image, int[] places, float scale)
    {
        Pixels = new PixelSource(image);
        Scale = scale;
        Sources = new SKRect[places.Length / Numbers];
        Boxes = new SKRect[Sources.Length];
        for (var i = 0; i < Sources.Length; i++)
        {
            var place = places.AsSpan(i * Numbers, Numbers);
            Sources[i] = SKRect.Create(place[0], place[1], place[2], place[3]);
            Boxes[i] = SKRect.Create(Reach.Left + place[4] / scale, Reach.Top + place[5] / scale, place[2] / scale, place[3] / scale);
        }
    }

    public PixelSource Pixels { get; }

    public SKImage Image => Pixels.Image;

    /// <summary>Pixels for one unit of the picture.</summary>
    public float Scale { get; }

    /// <summary>Where each part lies in the image; the last one is the head with closed eyes.</summary>
    public SKRect[] Sources { get; }

    /// <summary>The same in the units of the figure.</summary>
    public SKRect[] Boxes { get; }

    public static PuppetAtlas Load(byte[] svg, PuppetRig rig, float scale, PixelCache? cache)
    {
        var key = PixelCache.Key(svg, $"puppet {scale}");
        if (cache?.Read(key, out var places) is { } stored)
            return new PuppetAtlas(stored, places, scale);
        var image = Draw(System.Text.Encoding.UTF8.GetString(svg), rig, scale, out places);
        cache?.Write(key, image, places);
        return new PuppetAtlas(image, places, scale);
    }

    private static SKImage Draw(string svg, PuppetRig rig, float scale, out int[] places)
    {
        var closed = svg.Replace("""<g id="eyes-open">""", """<g id="eyes-open" display="none">""")
            .Replace("""<g id="eyes-closed" display="none">""", """<g id="eyes-closed">""");
        var size = new SKSizeI((int)MathF.Ceiling(Reach.Width * scale), (int)MathF.Ceiling(Reach.Height * scale));
        var reach = SKRect.Create(Reach.Left, Reach.Top, size.Width / scale, size.Height / scale);

        var names = Enumerable.Range(0, rig.PartCount).Select(rig.NameOf).ToArray();
        var drawn = Rasteriser.DrawGroups(svg, reach, names, size.Width, size.Height)
            .Concat(Rasteriser.DrawGroups(closed, reach, ["head"], size.Width, size.Height)).ToArray();
        try
        {
            return Pack(drawn, out places);
        }
        finally
        {
            foreach (var part in drawn)
                part.Dispose();
        }
    }

    /// <summary>Puts the visible boxes of the pictures in rows, the highest first.</summary>
    private static SKImage Pack(SKBitmap[] parts, out int[] places)
    {
        var boxes = parts.Select(VisibleBox).ToArray();
        var width = Math.Max(boxes.Max(box => box.Width), (int)Math.Sqrt(boxes.Sum(box => (double)box.Width * box.Height) * 1.2));
        var corners = new SKPointI[parts.Length];
        var (x, y, row) = (0, 0, 0);
        foreach (var i in Enumerable.Range(0, parts.Length).OrderByDescending(i => boxes[i].Height))
        {
            if (x + boxes[i].Width > width)
                (x, y, row) = (0, y + row, 0);
            corners[i] = new SKPointI(x, y);
            x += boxes[i].Width;
            row = Math.Max(row, boxes[i].Height);
        }

        using var surface = SKSurface.Create(Rasteriser.Info(width, y + row));
        surface.Canvas.Clear(SKColors.Transparent);
        places = new int[parts.Length * Numbers];
        for (var i = 0; i < parts.Length; i++)
        {
            var box = boxes[i];
            surface.Canvas.Save();
            surface.Canvas.ClipRect(SKRect.Create(corners[i].X, corners[i].Y, box.Width, box.Height));
            surface.Canvas.DrawBitmap(parts[i], corners[i].X - box.Left, corners[i].Y - box.Top, SKSamplingOptions.Default);
            surface.Canvas.Restore();
            new[] { corners[i].X, corners[i].Y, box.Width, box.Height, box.Left, box.Top }.CopyTo(places, i * Numbers);
        }

        surface.Canvas.Flush();
        using var pixels = surface.PeekPixels();
        return SKImage.FromPixelCopy(pixels);
    }

    private static SKRectI VisibleBox(SKBitmap bitmap)
    {
        var pixels = System.Runtime.InteropServices.MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());
        var (left, top, right, bottom) = (bitmap.Width, bitmap.Height, 0, 0);
        for (var y = 0; y < bitmap.Height; y++)
        {
            var line = pixels.Slice(y * bitmap.Width, bitmap.Width);
            var first = line.IndexOfAnyExcept(0u);
            if (first < 0)
                continue;
            left = Math.Min(left, first);
            right = Math.Max(right, line.LastIndexOfAnyExcept(0u) + 1);
            top = Math.Min(top, y);
            bottom = y + 1;
        }

        if (right == 0)
            return new SKRectI(0, 0, 1, 1); // an empty part, as some figures have no skirt to show
        return new SKRectI(
            Math.Max(0, left - ClearEdge), Math.Max(0, top - ClearEdge),
            Math.Min(bitmap.Width, right + ClearEdge), Math.Min(bitmap.Height, bottom + ClearEdge));
    }
}
