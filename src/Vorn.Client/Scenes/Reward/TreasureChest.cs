/*
 * Animates a chest by setting the position, rotation and scale of one body picture, with a shadow
 * under it and a particle emitter in front. Close has to come first: it fetches both sprites,
 * resets the pose and sets isWaiting, which lets OnEveryFrame make the chest hop. The clip from
 * Open clears that flag, shakes the body, swaps the sprite with a burst of sparks and lets the
 * body settle. Hop and clip write the same properties of the body, so the flag keeps them apart.
 */
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Particles;
using Vorn.Engine.Pictures;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>A chest that can hardly wait. It hops until it is opened, and what is inside shines out of it.</summary>
public sealed class TreasureChest : Node
{
    /// <summary>From the first shake until the lid flies open. The sound has it so, too.</summary>
    public const float ShakeSeconds = 0.4f;

    private const float HopInterval = 2;
    private const float HopSeconds = 0.42f;
    private const float BodySize = 400;

    private readonly Picture shadow = new Picture("effects", "light") { Tint = Colours.Night }.At(-60, 316, 520, 100);
    private readonly Picture body = new Picture().Sized(BodySize, BodySize);
    private readonly ParticleNode sparks = new ParticleNode(new ParticleStyle
    {
        Pictures = ["twinkle", "light", "star"], Life = new(0.5f, 1.1f), Speed = new(260, 760), Direction = new(200, 340), Gravity = 900, Size = new(18, 54),
        Area = new(220, 20), Colour = new(0xff, 0xf0, 0xb8), EndColour = new(0xff, 0xc9, 0x4d, 0), Glows = true,
    }, 96).At(BodySize / 2, 170);
    private Sprite? open;
    private float sinceHop;
    private bool isWaiting;

    public TreasureChest()
    {
        Size = new(BodySize, BodySize);
        Add([shadow, body, sparks]);
        // At 0.9 of 400 the pivot lies at 360, near the middle of the shadow, so squashing and
        // tilting leave the base on the ground.
        body.Pivot = new(0.5f, 0.9f);
    }

    /// <param name="name">Of the picture; the one of the open chest is called after it.</param>
    public void Close(string name)
    {
        body.Sprite = AtlasControl.GetCommonIcon(name);
        // Without a picture of the open chest the closed one stays, and only the sparks show the
        // opening.
        open = AtlasControl.GetCommonIcon(name + "Open") ?? body.Sprite;
        open?.Prepare(new(BodySize, BodySize));
        body.Rotation = 0;
        body.Scale = new(1);
        body.Position = default;
        sparks.Emitter.Clear();
        Alpha = 1;
        // Starts the count at 1.4 of 2 seconds, so the first hop comes 0.6 seconds after closing.
        sinceHop = HopInterval - 0.6f;
        isWaiting = true;
    }

    public Clip Open() => Clip.Sequence(
        Clip.Call(() => isWaiting = false),
        Clip.Value(0, 1, ShakeSeconds, Shake, Ease.Linear),
        Clip.Call(() =>
        {
            body.Sprite = open;
            sparks.Emitter.Burst(70);
        }),
        Clip.Value(0, 1, 0.4f, Settle, Ease.Linear));

    /// <summary>Faster and wider, until it bursts.</summary>
    private void Shake(float share)
    {
        var strength = 0.3f + 0.7f * share;
        body.Position = default;
        // Squaring the share quickens the swing as time goes on, while strength widens it from 1.5
        // to 5.
        body.Rotation = MathF.Sin(share * share * 52) * 5 * strength;
        body.Scale = new(1 + 0.06f * share, 1 - 0.05f * share);
    }

    private void Settle(float share)
    {
        body.Rotation = 0;
        // A damped swing: 1 at the start, which makes the chest 0.9 wide and 1.16 high, and close
        // to 0 at the end.
        var spring = MathF.Exp(-5 * share) * MathF.Cos(share * 14);
        body.Scale = new(1 - 0.1f * spring, 1 + 0.16f * spring);
    }

    protected override void OnEveryFrame()
    {
        if (!isWaiting)
            return;

        sinceHop += Game.Clocks.DeltaTime;
        if (sinceHop >= HopInterval)
            sinceHop = 0;
        // Stays at 1 once the hop is over, which keeps height at about 0 until the next one.
        var share = Math.Min(1, sinceHop / HopSeconds);
        var height = MathF.Sin(share * MathF.PI);
        body.Y = -34 * height;
        body.Rotation = MathF.Sin(share * MathF.Tau * 1.5f) * 3 * (1 - share);
        // Begins at 1 on touching the ground, for a scale of 1.04 by 0.94, and dies away within a
        // fraction of a second.
        var landing = sinceHop > HopSeconds ? MathF.Exp(-14 * (sinceHop - HopSeconds)) * MathF.Cos((sinceHop - HopSeconds) * 30) : 0;
        body.Scale = new(1 + 0.04f * landing - 0.02f * height, 1 - 0.06f * landing + 0.03f * height);
        shadow.Alpha = 1 - 0.35f * height;
    }
}
