using System.Numerics;
using System.Runtime.Intrinsics;
using SkiaSharp;
using Vorn.Engine.Pictures;

namespace Vorn.Engine.Puppets;

/// <summary>
/// Puts the turned parts of one puppet together in memory, for machines without a graphics card.
/// PERF: six puppets take 2.5 ms of a frame this way; drawn part by part by the library they took 13. The finished figure is one picture, so a transparent or tinted one costs no more than that.
/// </summary>
internal sealed unsafe class PuppetPainter
{
    private const int Fraction = 16; // places in the atlas are counted in 1/65536 of a pixel

    private uint[] pixels = [];
    private SKImage? figure;
    private int width;
    private int height;

    /// <param name="matrices">From the units of the picture to the pixels of the screen, one for each part.</param>
    /// <param name="pictures">Which picture of the atlas each part shows.</param>
    public void Draw(SKCanvas canvas, PuppetAtlas atlas, ReadOnlySpan<Matrix3x2> matrices, ReadOnlySpan<int> pictures, SKPaint paint)
    {
        var box = SKRect.Empty;
        for (var i = 0; i < matrices.Length; i++)
        {
            var part = BoundsOf(atlas.Boxes[pictures[i]], matrices[i]);
            box = i == 0 ? part : SKRect.Union(box, part);
        }

        var area = SKRectI.Intersect(SKRectI.Ceiling(box, outwards: true), canvas.DeviceClipBounds);
        if (area.Width <= 0 || area.Height <= 0)
            return;
        Clear(area.Width, area.Height);
        for (var i = 0; i < matrices.Length; i++)
            Blend(atlas, pictures[i], matrices[i], area);

        canvas.Save();
        canvas.SetMatrix(SKMatrix.Identity);
        canvas.DrawImage(figure, SKRect.Create(area.Width, area.Height), SKRect.Create(area.Left, area.Top, area.Width, area.Height), SKSamplingOptions.Default, paint);
        canvas.Restore();
    }

    private static SKRect BoundsOf(SKRect box, in Matrix3x2 matrix)
    {
        var centre = Vector2.Transform(new Vector2(box.MidX, box.MidY), matrix);
        var x = (MathF.Abs(matrix.M11) * box.Width + MathF.Abs(matrix.M21) * box.Height) / 2;
        var y = (MathF.Abs(matrix.M12) * box.Width + MathF.Abs(matrix.M22) * box.Height) / 2;
        return new SKRect(centre.X - x, centre.Y - y, centre.X + x, centre.Y + y);
    }

    private void Clear(int neededWidth, int neededHeight)
    {
        if (neededWidth > width || neededHeight > height)
        {
            // A little more than now, as an arm that is raised would need it in the next frame.
            width = Math.Max(width, neededWidth + neededWidth / 4);
            height = Math.Max(height, neededHeight + neededHeight / 4);
            pixels = GC.AllocateArray<uint>(width * height, pinned: true);
            fixed (uint* start = pixels)
                figure = SKImage.FromPixels(Rasteriser.Info(width, height), (nint)start, width * sizeof(uint));
        }

        for (var y = 0; y < neededHeight; y++)
            pixels.AsSpan(y * width, neededWidth).Clear();
    }

    private void Blend(PuppetAtlas atlas, int picture, in Matrix3x2 matrix, SKRectI area)
    {
        if (!Matrix3x2.Invert(matrix, out var back))
            return; // squashed flat
        var (source, box) = (atlas.Sources[picture], atlas.Boxes[picture]);
        var toAtlas = back * new Matrix3x2(atlas.Scale, 0, 0, atlas.Scale, source.Left - box.Left * atlas.Scale, source.Top - box.Top * atlas.Scale);
        var bounds = SKRectI.Intersect(SKRectI.Ceiling(BoundsOf(box, matrix), outwards: true), area);

        // Each pixel mixes four of the atlas, of which this is the upper left one's range.
        var (minU, maxU) = ((int)source.Left << Fraction, ((int)source.Right - 1 << Fraction) - 1);
        var (minV, maxV) = ((int)source.Top << Fraction, ((int)source.Bottom - 1 << Fraction) - 1);
        var (stepU, stepV) = ((int)(toAtlas.M11 * (1 << Fraction)), (int)(toAtlas.M12 * (1 << Fraction)));
        fixed (uint* target = pixels)
        {
            for (var y = bounds.Top; y < bounds.Bottom; y++)
            {
                var start = Vector2.Transform(new Vector2(bounds.Left + 0.5f, y + 0.5f), toAtlas);
                var u = (long)((start.X - 0.5) * (1 << Fraction));
                var v = (long)((start.Y - 0.5) * (1 << Fraction));
                var (first, last) = (0L, bounds.Width - 1L);
                Narrow(u, stepU, minU, maxU, ref first, ref last);
                Narrow(v, stepV, minV, maxV, ref first, ref last);
                if (first > last)
                    continue;
                var line = target + (y - area.Top) * width + (bounds.Left - area.Left);
                BlendLine(line + first, (int)(last - first + 1), atlas.Pixels, atlas.Stride, (int)(u + first * stepU), (int)(v + first * stepV), stepU, stepV);
            }
        }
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

    private static void BlendLine(uint* target, int count, uint* atlas, int stride, int u, int v, int stepU, int stepV)
    {
        var half = Vector128.Create((ushort)128);
        var whole = Vector128.Create((ushort)256);
        var flip = Vector128.Create(0xffffffffffffffffUL, 0).AsUInt16(); // with the next one: 256 - x in the lower half, x in the upper
        var lift = Vector128.Create(0x0101010101010101UL, 0).AsUInt16();
        for (var end = target + count; target < end; target++, u += stepU, v += stepV)
        {
            var corner = atlas + (v >> Fraction) * stride + (u >> Fraction);
            var (upper, lower) = (*(ulong*)corner, *(ulong*)(corner + stride)); // two neighbours each
            if ((upper | lower) == 0)
                continue;

            var down = Vector128.Create((ushort)(v >> (Fraction - 8) & 255));
            var column = (Widen(upper) * (whole - down) + Widen(lower) * down + half) >>> 8;
            var sides = column * ((Vector128.Create((ushort)(u >> (Fraction - 8) & 255)) ^ flip) + lift);
            var colour = (sides + Vector128.Shuffle(sides.AsUInt64(), Vector128.Create(1UL, 0)).AsUInt16() + half) >>> 8;

            var alpha = colour.GetElement(3);
            if (alpha < 255)
                colour += (Widen(*target) * Vector128.Create((ushort)(256 - alpha - (alpha >> 7))) + half) >>> 8;
            *target = Vector128.Narrow(colour, colour).AsUInt32().ToScalar();
        }
    }

    private static Vector128<ushort> Widen(ulong twoPixels) => Vector128.WidenLower(Vector128.CreateScalarUnsafe(twoPixels).AsByte());
}
