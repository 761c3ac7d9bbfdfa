/*
 * Paints a hero's picture inside a rounded frame, in layers from the outline to the shadow for
 * unowned heroes. Tier only picks a Colour, which sets the rim and builds the ground's gradient,
 * so whichever of the two is set last counts.
 */
using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Pictures;

namespace Vorn.Client;

/// <summary>A hero's picture, large, on the colour of its rarity.</summary>
internal sealed class HeroPortrait : Node
{
    private const float Corner = 16;
    private const float Rim = 5;
    private static readonly SKPaint Outline = new() { Color = Colours.Outline, IsAntialias = true };
    private static readonly SKPaint Shadow = new() { Color = Colours.Night.WithAlpha(0x96), IsAntialias = true };

    private readonly SKPaint rim = new() { IsAntialias = true };
    private readonly SKPaint ground = new() { IsAntialias = true };

    public HeroPortrait(float x, float y, float width, float height) => this.At(x, y, width, height);

    /// <summary>Null when there is no picture of it.</summary>
    public Sprite? Sprite { get; set; }

    /// <summary>The player doesn't have it.</summary>
    public bool IsDim { get; set; }

    public int Tier
    {
        set => Colour = Colours.Rarity[Math.Clamp(value, 0, Colours.Rarity.Length - 1)];
    }

    /// <summary>Of the rim, and deeper of the ground.</summary>
    public SKColor Colour
    {
        set
        {
            rim.Color = value;
            // The paint's old shader holds native memory and is released before it is replaced.
            // The new gradient is built for the present Width and Height and doesn't follow a
            // later change of size.
            ground.Shader?.Dispose();
            ground.Shader = SKShader.CreateRadialGradient(
                new SKPoint(Width / 2, Height * 0.45f), Width * 0.75f, [Mix(value, SKColors.White, 0.1f), Mix(value, Colours.Night, 0.55f)], null, SKShaderTileMode.Clamp);
        }
    }

    private static SKColor Mix(SKColor one, SKColor other, float share) =>
        new(Mix(one.Red, other.Red, share), Mix(one.Green, other.Green, share), Mix(one.Blue, other.Blue, share));

    /// <summary>
    /// A share of 0 gives one, 1 gives other: from 100 to 200, 0.1 gives 110.
    /// </summary>
    private static byte Mix(byte one, byte other, float share) => (byte)(one + (other - one) * share);

    protected override void Draw(SKCanvas canvas)
    {
        var box = SKRect.Create(Width, Height);
        canvas.DrawRoundRect(box, Corner, Corner, Outline);
        box.Inflate(-2.5f, -2.5f);
        canvas.DrawRoundRect(box, Corner - 2.5f, Corner - 2.5f, rim);
        // Together with the step before, the box is now 5 smaller on each side, which leaves 2.5
        // of outline and 2.5 of rim visible.
        box.Inflate(2.5f - Rim, 2.5f - Rim);

        canvas.Save();
        using (var inside = new SKRoundRect(box, Corner - Rim))
            canvas.ClipRoundRect(inside, antialias: true);
        canvas.DrawRect(box, ground);
        if (Sprite is { Size: { Width: > 0, Height: > 0 } size } sprite)
        {
            // As wide as the frame; the shoulders stand on its foot.
            var scale = Math.Max(box.Width / size.Width, box.Height / size.Height);
            // The larger scale fills the box, and the clip cuts the rest. A picture of 200 × 400
            // in a box of 100 × 100 is drawn at 100 × 200, and its upper half is lost.
            sprite.Draw(canvas, SKRect.Create(box.MidX - size.Width * scale / 2, box.Bottom - size.Height * scale, size.Width * scale, size.Height * scale));
        }

        if (IsDim)
            canvas.DrawRect(box, Shadow);
        canvas.Restore();
    }

    protected override void OnDestroyed()
    {
        // Only this portrait's own paints; Outline and Shadow are shared by all portraits and must
        // stay.
        ground.Dispose();
        rim.Dispose();
    }
}
