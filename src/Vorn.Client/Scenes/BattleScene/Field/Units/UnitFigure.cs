using SkiaSharp;
using Vorn.Engine.Puppets;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>The puppet of a unit, with what a blow does to it.</summary>
public sealed class UnitFigure(Puppet puppet, float size) : FieldObject
{
    private const float GlowTime = 0.13f;

    private float held;
    private float glowLeft;
    private float fadeDelay;
    private float fadeTime;

    public Puppet Puppet { get; } = puppet;

    /// <summary>Of a hidden unit it is half.</summary>
    public float Opacity { get; set; } = 1;

    /// <summary>Looks the other way, at somebody behind the unit.</summary>
    public bool LooksBack { get; set; }

    private float Seconds => Game.Clocks.DeltaTime;

    /// <summary>Stands still for a moment: that gives a blow its weight.</summary>
    public void Hold(float seconds) => held = MathF.Max(held, seconds);

    public void FlashUp() => glowLeft = GlowTime;

    /// <summary>Vanishes after a while; for who has fallen.</summary>
    public void FadeOut(float delay, float time) => (fadeDelay, fadeTime) = (delay, time);

    public void Appear() => fadeTime = 0;

    protected override void OnEveryFrame()
    {
        var seconds = Seconds;
        if (held > 0)
            held -= seconds;
        else
            Puppet.Step(seconds);

        glowLeft = MathF.Max(0, glowLeft - seconds);
        Puppet.Glow = glowLeft / GlowTime * 0.7f;
        fadeDelay -= seconds * Puppet.TimeScale;
        var presence = fadeTime > 0 ? Math.Clamp(1 + fadeDelay / fadeTime, 0, 1) : 1;
        Puppet.Opacity = Opacity * presence;
        if (Parent is UnitBody body)
            body.ShadowOpacity = presence;
    }

    protected internal override void Render(SKCanvas canvas)
    {
        if (Puppet.Opacity <= 0)
            return;

        canvas.Scale(LooksBack ? -size : size, -size);
        Puppet.Draw(canvas);
    }
}
