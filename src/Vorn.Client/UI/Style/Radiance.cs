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

    private static void Shine(SKPaint paint, float radius, SKColor[] colours, float[] places)
    {
        paint.Shader?.Dispose();
        paint.Shader = SKShader.CreateRadialGradient(SKPoint.Empty, radius, colours, places, SKShaderTileMode.Clamp);
    }

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Translate(length, length);
        canvas.DrawCircle(0, 0, length * CoreShare, corePaint);
        canvas.RotateDegrees((float)(Game.Clocks.UnscaledTime * DegreesPerSecond % 360));
        canvas.DrawPath(rays, rayPaint);
    }

    protected override void OnDestroyed()
    {
        rays.Dispose();
        rayPaint.Dispose();
        corePaint.Dispose();
    }
}
