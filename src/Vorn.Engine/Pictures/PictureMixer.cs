using System.Numerics;
using System.Runtime.Intrinsics;
using SkiaSharp;

namespace Vorn.Engine.Pictures;

/// <summary>
/// Puts turned pictures together in memory, for machines without a graphics card, and draws them as one.
/// PERF: the library takes 5 ms for a turned picture of 500 pixels a side, this way it is less than 1. The result must not be
/// drawn again by another canvas after the next mixture has begun.
/// </summary>
public sealed unsafe class PictureMixer
{
    private const int Fraction = 16; // places in a picture are counted in 1/65536 of a pixel

    private uint[] pixels = [];
    private SKImage? mixture;
    private SKRectI area;
    private int width;
    private int height;

    /// <summary>False when nothing of it would be seen.</summary>
    /// <param name="box">What will be covered, in pixels of the canvas.</param>
    public bool Begin(SKCanvas canvas, SKRect box)
    {
        area = SKRectI.Intersect(SKRectI.Ceiling(box, outwards: true), canvas.DeviceClipBounds);
        if (area.Width <= 0 || area.Height <= 0)
            return false;

        if (area.Width > width || area.Height > height)
        {
            // A little more than now, as what grows would need it in the next frame.
            width = Math.Max(width, area.Width + area.Width / 4);
            height = Math.Max(height, area.Height + area.Height / 4);
            pixels = GC.AllocateArray<uint>(width * height, pinned: true);
            fixed (uint* start = pixels)
                mixture = SKImage.FromPixels(Rasteriser.Info(width, height), (nint)start, width * sizeof(uint));
        }

        for (var y = 0; y < area.Height; y++)
            pixels.AsSpan(y * width, area.Width).Clear();
        return true;
    }

    public static SKRect BoundsOf(SKRect box, in Matrix3x2 matrix)
    {
        var centre = Vector2.Transform(new Vector2(box.MidX, box.MidY), matrix);
        var x = (MathF.Abs(matrix.M11) * box.Width + MathF.Abs(matrix.M21) * box.Height) / 2;
        var y = (MathF.Abs(matrix.M12) * box.Width + MathF.Abs(matrix.M22) * box.Height) / 2;
        return new SKRect(centre.X - x, centre.Y - y, centre.X + x, centre.Y + y);
    }

    /// <param name="source">The part of the picture that is meant, in its pixels.</param>
    /// <param name="matrix">From the picture's pixels to those of the canvas.</param>
    public void Add(PixelSource picture, SKRect source, in Matrix3x2 matrix)
    {
        if (!Matrix3x2.Invert(matrix, out var toPicture))
            return; // squashed flat
        var bounds = SKRectI.Intersect(SKRectI.Ceiling(BoundsOf(source, matrix), outwards: true), area);

        // Each pixel mixes four of the picture, of which this is the upper left one's range.
        var (minU, maxU) = ((int)source.Left << Fraction, ((int)source.Right - 1 << Fraction) - 1);
        var (minV, maxV) = ((int)source.Top << Fraction, ((int)source.Bottom - 1 << Fraction) - 1);
        var (stepU, stepV) = ((int)(toPicture.M11 * (1 << Fraction)), (int)(toPicture.M12 * (1 << Fraction)));
        fixed (uint* target = pixels)
        {
            for (var y = bounds.Top; y < bounds.Bottom; y++)
            {
                var start = Vector2.Transform(new Vector2(bounds.Left + 0.5f, y + 0.5f), toPicture);
                var u = (long)((start.X - 0.5) * (1 << Fraction));
                var v = (long)((start.Y - 0.5) * (1 << Fraction));
                var (first, last) = (0L, bounds.Width - 1L);
                Narrow(u, stepU, minU, maxU, ref first, ref last);
                Narrow(v, stepV, minV, maxV, ref first, ref last);
                if (first > last)
                    continue;

                var line = target + (y - area.Top) * width + (bounds.Left - area.Left) + first;
                var (count, firstU, firstV) = ((int)(last - first + 1), (int)(u + first * stepU), (int)(v + first * stepV));
                BlendLine(line, count, picture.Start, picture.Stride, firstU, firstV, stepU, stepV);
            }
        }
    }

    public void Draw(SKCanvas canvas, SKPaint? paint = null)
    {
        canvas.Save();
        canvas.SetMatrix(SKMatrix.Identity);
        canvas.DrawImage(mixture, SKRect.Create(area.Width, area.Height), SKRect.Create(area.Left, area.Top, area.Width, area.Height), SKSamplingOptions.Default, paint);
        canvas.Restore();
    }

    /// <summary>Keeps only those steps of the line that stay inside the range.</summary>
    private static void Narrow(long start, long step, long min, long max, ref long first, ref long last)
    {
        if (step == 0)
        {
            if (start < min || start > max)
                last = first - 1;
            return;
        }

        var (enter, leave) = step > 0 ? (min - start, max - start) : (start - max, start - min);
        step = Math.Abs(step);
        first = Math.Max(first, enter <= 0 ? 0 : (enter + step - 1) / step);
        last = Math.Min(last, leave < 0 ? -1 : leave / step);
    }

    private static void BlendLine(uint* target, int count, uint* picture, int stride, int u, int v, int stepU, int stepV)
    {
        var half = Vector128.Create((ushort)128);
        for (var end = target + count; target < end; target++, u += stepU, v += stepV)
        {
            var corner = picture + (v >> Fraction) * stride + (u >> Fraction);
            var (upper, lower) = (*(ulong*)corner, *(ulong*)(corner + stride)); // two neighbours each
            if ((upper | lower) == 0)
                continue;

            var colour = Mix(upper, lower, u, v, half);
            var alpha = colour.GetElement(3);
            if (alpha < 255)
                colour += (Widen(*target) * Vector128.Create((ushort)(256 - alpha - (alpha >> 7))) + half) >>> 8;
            *target = Vector128.Narrow(colour, colour).AsUInt32().ToScalar();
        }
    }

    private static Vector128<ushort> Mix(ulong upper, ulong lower, int u, int v, Vector128<ushort> half)
    {
        var whole = Vector128.Create((ushort)256);
        var flip = Vector128.Create(0xffffffffffffffffUL, 0).AsUInt16(); // with the next one: 256 - x in the lower half, x in the upper
        var lift = Vector128.Create(0x0101010101010101UL, 0).AsUInt16();
        var down = Vector128.Create((ushort)(v >> (Fraction - 8) & 255));
        var column = (Widen(upper) * (whole - down) + Widen(lower) * down + half) >>> 8;
        var sides = column * ((Vector128.Create((ushort)(u >> (Fraction - 8) & 255)) ^ flip) + lift);
        return (sides + Vector128.Shuffle(sides.AsUInt64(), Vector128.Create(1UL, 0)).AsUInt16() + half) >>> 8;
    }

    private static Vector128<ushort> Widen(ulong twoPixels) => Vector128.WidenLower(Vector128.CreateScalarUnsafe(twoPixels).AsByte());
}

/// <summary>A picture whose pixels can be read directly. They stay valid as long as this does.</summary>
public sealed unsafe class PixelSource
{
    public PixelSource(SKImage image)
    {
        Image = image;
        using var pixmap = image.PeekPixels();
        Start = (uint*)pixmap.GetPixels();
        Stride = pixmap.RowBytes / sizeof(uint);
    }

    public SKImage Image { get; }

    /// <summary>Pixels from one line to the next.</summary>
    internal int Stride { get; }

    internal uint* Start { get; }
}
