/*
 * Plays a burst of sparks together with a flash, in the number, size and style that a Look gives.
 * The node sleeps until Play wakes it, and OnEveryFrame puts it back to sleep when both parts are
 * over, so one node can be played many times.
 */
using SkiaSharp;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Particles;
using Vorn.Engine.Pictures;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>A short burst of light over a slot.</summary>
public sealed class SlotEffect : Node
{
    public static readonly Look Get = new(10, 0.9f, new ParticleStyle
    {
        Pictures = ["twinkle"], Life = new(0.3f, 0.6f), Speed = new(30, 90), Size = new(10, 22), Colour = new SKColor(0xff, 0xf0, 0xb8), Glows = true,
    });

    public static readonly Look Combine = new(22, 1.5f, new ParticleStyle
    {
        Pictures = ["star", "twinkle"], Life = new(0.45f, 0.85f), Speed = new(80, 190), Drag = 2, Gravity = 90, Size = new(14, 30), Spin = new(-160, 160),
    });

    private readonly Look look;
    private readonly ParticleNode sparks;
    private readonly Picture flash = new(Sprites.Get("effects", "light"));

    public SlotEffect(Look look)
    {
        this.look = look;
        IgnoresPointer = true;
        sparks = new ParticleNode(look.Style, 32);
        Add([flash.At(-60, -60, 120, 120), sparks]);
        Active = false;
    }

    public sealed record Look(int Sparks, float Size, ParticleStyle Style);

    public void Play()
    {
        Active = true;
        sparks.Emitter.Burst(look.Sparks);
        // A finished run leaves the flash grown and invisible, so both values are set back first.
        // With Combine the picture of 120 then grows to 120 * 1.5 = 180.
        flash.Scale = new(0.3f);
        flash.Alpha = 1;
        flash.Play(Clip.Together(flash.ScaleTo(look.Size, 0.35f), flash.FadeTo(0, 0.35f, Ease.InQuad)), unscaled: true);
    }

    protected override void OnEveryFrame()
    {
        // The sparks can outlast the flash: those of Combine live up to 0.85, the flash only 0.35.
        if (sparks.Emitter.IsEmpty && flash.Alpha <= 0)
            Active = false;
    }
}
