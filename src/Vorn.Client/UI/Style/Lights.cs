/*
 * Draws decorations that let clicks through: a round glow, a line around a panel and slowly
 * turning rays. Each node makes its own paint in the constructor, since colour or gradient depend
 * on the arguments, uses it in every Draw and disposes it in OnDestroyed. SunRays also owns the
 * path of its rays.
 */
using SkiaSharp;
using Vorn.Engine;

namespace Vorn.Client.UI.Style;

/// <summary>A soft round light behind something precious.</summary>
public sealed class Glow : Node
{
    private static readonly SKColor Inner = new(0xff, 0xf0, 0xb8, 0xe6);
    private static readonly SKColor Outer = new(0xff, 0xc9, 0x4d, 0);
    private readonly SKPaint paint;

    /// <param name="x">Of its middle, as is <paramref name="y"/>.</param>
    public Glow(float x, float y, float radius)
    {
        this.At(x - radius, y - radius, radius * 2, radius * 2);
        IgnoresPointer = true;
        // The gradient is in the node's own coordinates, so its middle is (radius, radius) and not
        // x and y. It reaches alpha 0 at the radius, which leaves no visible edge on the circle.
        paint = new SKPaint { Shader = SKShader.CreateRadialGradient(new SKPoint(radius, radius), radius, [Inner, Outer], null, SKShaderTileMode.Clamp) };
    }

    protected override void Draw(SKCanvas canvas) => canvas.DrawCircle(Width / 2, Height / 2, Width / 2, paint);

    protected override void OnDestroyed() => paint.Dispose();
}

/// <summary>A line around a panel that wants to be seen.</summary>
public class Rim : Node
{
    private readonly SKPaint paint;
    private readonly float radius;

    public Rim(SKColor colour, float radius)
    {
        // Half of the stroke's width of 3. A stroke lies on both sides of its path, so this inset
        // keeps the outer half within the panel; change both numbers together.
        this.Stretched(1.5f);
        this.radius = radius;
        IgnoresPointer = true;
        paint = new SKPaint { Color = colour, IsStroke = true, StrokeWidth = 3, IsAntialias = true };
    }

    protected override void Draw(SKCanvas canvas) => canvas.DrawRoundRect(0, 0, Width, Height, radius, radius, paint);

    protected override void OnDestroyed() => paint.Dispose();
}

/// <summary>Around a panel that has something to give.</summary>
public sealed class GoldRim() : Rim(new SKColor(0xff, 0xc9, 0x4d), 12.5f);

/// <summary>The light of a low sun, turning slowly.</summary>
public sealed class SunRays : Node
{
    private const int Count = 12;
    private const float DegreesPerSecond = 2.5f;
    private static readonly SKColor Inner = new(0xff, 0xf0, 0xbd, 0x50);

    private readonly SKPath rays;
    private readonly SKPaint paint;
    private readonly SKPoint sun;

    /// <param name="sunX">Of its middle, as is <paramref name="sunY"/>.</param>
    public SunRays(float sunX, float sunY, float length)
    {
        // The node ends at the height of the sun's middle, so the clip in Draw shows only the rays
        // above it.
        this.At(0, 0, Game.SurfaceWidth, sunY);
        IgnoresPointer = true;
        sun = new SKPoint(sunX, sunY);
        paint = new SKPaint { Shader = SKShader.CreateRadialGradient(SKPoint.Empty, length, [Inner, Inner.WithAlpha(0)], null, SKShaderTileMode.Clamp) };
        using var builder = new SKPathBuilder();
        for (var i = 0; i < Count; i++)
        {
            // Each ray starts 360 / 12 = 30 degrees after the last and fills 0.42 of that, 12.6
            // degrees, leaving 17.4 dark.
            var (from, to) = (MathF.Tau * i / Count, MathF.Tau * (i + 0.42f) / Count);
            builder.MoveTo(0, 0);
            builder.LineTo(MathF.Cos(from) * length, MathF.Sin(from) * length);
            builder.LineTo(MathF.Cos(to) * length, MathF.Sin(to) * length);
            builder.Close();
        }

        rays = builder.Detach();
    }

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Save();
        // Clips before moving and turning, or the clipped area would turn with the rays. The path
        // and its gradient are both built around (0, 0), so the move to the sun has to come before
        // the rotation.
        canvas.ClipRect(SKRect.Create(Width, Height));
        canvas.Translate(sun);
        // Unscaled time keeps the rays turning at any game speed, once around in 144 seconds. The
        // remainder is taken before the cast, so the float stays small and exact enough however
        // long the game runs.
        canvas.RotateDegrees((float)(Game.Clocks.UnscaledTime * DegreesPerSecond % 360));
        canvas.DrawPath(rays, paint);
        canvas.Restore();
    }

    protected override void OnDestroyed()
    {
        paint.Dispose();
        rays.Dispose();
    }
}
