using SkiaSharp;
using Vorn.Engine;

namespace Vorn.Client.UI.Style;

/// <summary>Light that streams from something precious: rays that turn slowly around a bright core.</summary>
public sealed class Radiance : Node
{
    private const int Count = 14;
    private const float DegreesPerSecond = 9;
    private const float CoreShare = 0.5f;

    private readonly SKPath rays;
    private readonly SKPath turnedRays = new();
    private readonly SKPaint rayPaint = new() { IsAntialias = true };
    private readonly SKPaint corePaint = new();
    private readonly float length;

    /// <param name="x">Of its middle, as is <paramref name="y"/>.</param>
    public Radiance(float x, float y, float length)
    {
        this.At(x - length, y - length, length * 2, length * 2);
        this.length = length;
        IgnoresPointer = true;
        using var builder = new SKPathBuilder();
        for (var i = 0; i < Count; i++)
        {
            var (from, to) = (MathF.Tau * i / Count, MathF.Tau * (i + 0.45f) / Count);
            builder.MoveTo(0, 0);
            builder.LineTo(MathF.Cos(from) * length, MathF.Sin(from) * length);
            builder.LineTo(MathF.Cos(to) * length, MathF.Sin(to) * length);
            builder.Close();
        }

        rays = builder.Detach();
        Colour = new(0xff, 0xc9, 0x4d);
    }

    public SKColor Colour
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            var bright = new SKColor((byte)((value.Red + 510) / 3), (byte)((value.Green + 510) / 3), (byte)((value.Blue + 510) / 3));
            Shine(rayPaint, length, [bright.WithAlpha(0xe0), value.WithAlpha(0x90), value.WithAlpha(0)], [0, 0.35f, 1]);
            Shine(corePaint, length * CoreShare, [bright.WithAlpha(0xd0), value.WithAlpha(0x60), value.WithAlpha(0)], [0, 0.5f, 1]);
        }
    }

    /// <summary>
    /// PERF: without a graphics card, a gradient over most of the screen takes longer than all the rest of a frame. So it is
    /// painted once, in half the size, which light doesn't show. It must stay upright: turned pictures are no faster.
    /// </summary>
    private static void Shine(SKPaint paint, float radius, SKColor[] colours, float[] places)
    {
        const int Pixel = 2;
        var middle = MathF.Ceiling(radius / Pixel);
        using var surface = SKSurface.Create(new SKImageInfo((int)middle * 2, (int)middle * 2, SKColorType.Bgra8888, SKAlphaType.Premul));
        using var gradient = SKShader.CreateRadialGradient(new(middle, middle), radius / Pixel, colours, places, SKShaderTileMode.Clamp);
        using var light = new SKPaint { Shader = gradient };
        surface.Canvas.DrawPaint(light);
        using var picture = surface.Snapshot();
        paint.Shader?.Dispose();
        paint.Shader = picture.ToShader(
            SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Nearest),
            SKMatrix.CreateScaleTranslation(Pixel, Pixel, -middle * Pixel, -middle * Pixel));
    }

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Translate(length, length);
        canvas.DrawCircle(0, 0, length * CoreShare, corePaint);
        rays.Transform(SKMatrix.CreateRotationDegrees((float)(Game.Clocks.UnscaledTime * DegreesPerSecond % 360)), turnedRays);
        canvas.DrawPath(turnedRays, rayPaint);
    }

    protected override void OnDestroyed()
    {
        rays.Dispose();
        turnedRays.Dispose();
        rayPaint.Dispose();
        corePaint.Dispose();
    }
}
