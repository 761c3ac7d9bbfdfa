/*
 * Draws one heart from a fixed vector path, bright with a small highlight while alive and dark
 * once lost; SetDead switches between the two and adds a short bounce when the loss happens on
 * screen.
 */
using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>A heart that can be lost.</summary>
public sealed class CampaignLife : Node
{
    private static readonly SKPath Heart = SKPath.ParseSvgPathData("M20 36C6 26 2 19 2 12.5C2 7 6.5 3 11.5 3C15 3 18.2 5 20 8C21.8 5 25 3 28.5 3C33.5 3 38 7 38 12.5C38 19 34 26 20 36Z")!;
    private static readonly SKPaint Outline = new() { Color = Colours.Outline, IsAntialias = true, IsStroke = true, StrokeWidth = 5, StrokeJoin = SKStrokeJoin.Round };
    private static readonly SKPaint Alive = new() { Color = new(0xff, 0x4f, 0x66), IsAntialias = true };
    private static readonly SKPaint Dead = new() { Color = new(0x6b, 0x2a, 0x48), IsAntialias = true };
    private static readonly SKPaint Shine = new() { Color = new(0xff, 0xc0, 0xc8), IsAntialias = true };

    private bool isDead;

    public CampaignLife() => this.Sized(40, 40);

    /// <summary>The moment in which it is lost is seen.</summary>
    public void SetDead(bool isDead)
    {
        // The field still holds the old state here, so only the step from alive to dead bounces.
        // Reviving, repeating a state or changing outside the active tree merely swaps the
        // colours.
        if (isDead && !this.isDead && ActiveInTree)
            this.Play(Clip.Sequence(this.ScaleTo(1.4f, 0.12f), this.ScaleTo(1, 0.3f, Ease.OutBack)), unscaled: true);
        this.isDead = isDead;
    }

    protected override void Draw(SKCanvas canvas)
    {
        // The stroke is centred on the path's edge, so the fill drawn next covers its inner half
        // and 2.5 of the 5 units stay visible.
        canvas.DrawPath(Heart, Outline);
        canvas.DrawPath(Heart, isDead ? Dead : Alive);
        if (!isDead)
            canvas.DrawOval(11, 11, 3.5f, 2.5f, Shine);
    }
}
