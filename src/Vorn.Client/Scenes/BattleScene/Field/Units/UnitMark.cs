/*
 * Draws a flat ring whose size depends on the time since Restart. UnitHandler recolours it,
 * switches it on and restarts it when a unit becomes a target; each frame then adds to the time,
 * and Render works out the size from it.
 */
using SkiaSharp;
using Vorn.Engine.Motion;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>A ring on the ground under a unit. It closes in when it comes, and breathes.</summary>
public sealed class UnitMark : FieldObject
{
    private const float ComingTime = 0.22f;

    private readonly SKPaint line;
    private readonly SKPaint edge;
    private readonly SKPaint fill;
    private readonly float width;
    private float time;

    /// <param name="width">In the units of its parent.</param>
    public UnitMark(SKColor colour, float width)
    {
        this.width = width;
        line = new SKPaint { Color = colour, Style = SKPaintStyle.Stroke, StrokeWidth = width * 0.05f, IsAntialias = true };
        edge = new SKPaint { Color = new SKColor(0x2a, 0x1a, 0x3a, 0x90), Style = SKPaintStyle.Stroke, StrokeWidth = width * 0.08f, IsAntialias = true };
        fill = new SKPaint { Color = colour.WithAlpha(0x60), IsAntialias = true };
        // Hidden until somebody switches it on.
        Active = false;
    }

    public SKColor Colour
    {
        // The dark edge keeps its own colour.
        set => (line.Color, fill.Color) = (value, value.WithAlpha(0x60));
    }

    /// <summary>From the start of its motion.</summary>
    public void Restart() => time = 0;

    protected override void OnEveryFrame() => time += Game.Clocks.DeltaTime;

    protected internal override void Render(SKCanvas canvas)
    {
        var coming = MathF.Min(1, time / ComingTime);
        // With a width of 2 the radius starts at 1.5, reaches 1 after 0.22 seconds, slightly
        // overshooting on the way, and swings by up to 0.04 around that.
        var size = width / 2 * (1.5f - 0.5f * Ease.OutBack.Apply(coming) + 0.04f * MathF.Sin(time * 6));
        canvas.DrawOval(0, 0, size, size * 0.3f, fill);
        // Wider than the coloured line and drawn before it, so a dark rim shows on both sides.
        canvas.DrawOval(0, 0, size, size * 0.3f, edge);
        canvas.DrawOval(0, 0, size, size * 0.3f, line);
    }
}
