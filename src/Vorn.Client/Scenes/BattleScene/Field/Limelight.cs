/*
 * Fades in a cone of added light with a bright pool at its foot. OnEveryFrame only counts the
 * time; Render turns it into an alpha and draws path and circle in field units, Y upwards. The
 * paints are static and shared by all instances, so Render must set their alpha anew each time.
 */
using SkiaSharp;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>A cone of light in which somebody stands who has won.</summary>
public sealed class Limelight : FieldObject
{
    private const float Top = 7;
    private const float NarrowEnd = 0.25f;
    private const float WideEnd = 0.8f;
    private const float ComingTime = 0.5f;

    private static readonly SKColor Light = new(0xff, 0xf0, 0xb8);

    private static readonly SKPaint Cone = new()
    {
        Shader = SKShader.CreateLinearGradient(new SKPoint(0, Top), SKPoint.Empty, [Light.WithAlpha(0), Light.WithAlpha(0x70)], SKShaderTileMode.Clamp),
        BlendMode = SKBlendMode.Plus,
        IsAntialias = true,
    };

    private static readonly SKPaint Pool = new()
    {
        Shader = SKShader.CreateRadialGradient(SKPoint.Empty, 1, [Light.WithAlpha(0xa0), Light.WithAlpha(0x50), Light.WithAlpha(0)], [0, 0.7f, 1], SKShaderTileMode.Clamp),
        BlendMode = SKBlendMode.Plus,
    };

    private static readonly SKPath Shape = MakeShape();

    private float time;

    public Limelight() => SortingOrder = -1;

    protected override void OnEveryFrame() => time += Game.Clocks.DeltaTime;

    protected internal override void Render(SKCanvas canvas)
    {
        // After 0.25 s this is 127; from 0.5 s on it stays at 255.
        var alpha = (byte)(255 * MathF.Min(1, time / ComingTime));
        (Cone.Color, Pool.Color) = (SKColors.White.WithAlpha(alpha), SKColors.White.WithAlpha(alpha));
        canvas.DrawPath(Shape, Cone);
        // Makes the unit circle an ellipse with radii 0.96 and 0.28. It has to follow the cone,
        // which would be squashed too.
        canvas.Scale(WideEnd * 1.2f, WideEnd * 0.35f);
        canvas.DrawCircle(0, 0, 1, Pool);
    }

    private static SKPath MakeShape()
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(-NarrowEnd, Top);
        builder.LineTo(NarrowEnd, Top);
        builder.LineTo(WideEnd, 0);
        builder.QuadTo(0, -0.5f * WideEnd, -WideEnd, 0);
        builder.Close();
        return builder.Detach();
    }
}
