/*
 * Presents one reward on a large card that flies in and then shows its face. Show dresses the card
 * for the tier and chooses the animation: normal cards arrive face up, higher tiers arrive with
 * their back showing and flip, and legendary ones tremble in between. Reveal runs once the face is
 * to be seen, sets off sound and particles, and calls the owner back. The card is used again for
 * each present, so Show first ends what the last one left running.
 */
using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Particles;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>
/// The large card that shows one present alone. What is rare comes face down, so that the player has a moment to hope;
/// a legendary one trembles before it turns, and its sound swells with it.
/// </summary>
public sealed class RewardBoxItem : Node
{
    public const float CardWidth = 295;
    public const float CardHeight = 394;

    private const float Enlarged = 2.05f;
    private const int Heroic = 2;
    private const int Legendary = 3;

    private static readonly string[] Rarities = ["normal", "rare", "heroic", "legendary"];
    private static readonly ParticleStyle Twinkle = new()
    {
        Pictures = ["twinkle"], Life = new(0.8f, 1.6f), Speed = new(10, 60), Direction = new(230, 310), Size = new(18, 52), Growth = 0.4f, FadeIn = 0.3f,
        Area = new(520, 440), EndColour = SKColors.White.WithAlpha(0), Glows = true,
    };

    private static readonly ParticleStyle Wave = new()
    {
        Pictures = ["ring-shockwave"], Life = 0.55f, Speed = 0, Size = 170, Growth = 6, FadeIn = 0, Glows = true,
    };

    private readonly Node front = new Node().Stretched();
    private readonly Picture back = new Picture().Stretched();
    private readonly Picture plate = new Picture().Stretched();
    private readonly Picture frame = new Picture().Stretched();
    private readonly PresentPicture picture = new PresentPicture(236).At((CardWidth - 236) / 2, 46);
    private readonly Label rewardAmount = new Label(Texts.Outlined.Centred.Sized(30)).At(18, 318, CardWidth - 36, 50);
    private readonly ParticleNode twinkles = new ParticleNode(Twinkle, 40).Centred();
    private readonly ParticleNode wave = new ParticleNode(Wave, 3).Centred();
    /// <summary>
    /// One for each colour in Colours.Rarity, and picked by tier.
    /// </summary>
    private readonly ParticleNode[] fountains;
    private Tween? arrival;

    public RewardBoxItem()
    {
        Size = new(CardWidth, CardHeight);
        fountains = [.. Colours.Rarity.Select(static colour => new ParticleNode(
            new ParticleStyle
            {
                Pictures = ["twinkle", "star", "light"], Life = new(0.7f, 1.5f), Speed = new(280, 900), Drag = 1.6f, Gravity = 260, Size = new(20, 64),
                Spin = new(-200, 200), Area = new(160, 220), Colour = Blend(colour), EndColour = colour.WithAlpha(0), Glows = true,
            }, 120).Centred())];
        front.Add([plate, picture, frame, rewardAmount]);
        Add([wave, .. fountains, front, back, twinkles]);
    }

    /// <summary>
    /// Halfway to white, so that the sparks start pale and end in the full colour: a channel of 100
    /// becomes 177.
    /// </summary>
    private static SKColor Blend(SKColor colour) =>
        new((byte)((colour.Red + 255) / 2), (byte)((colour.Green + 255) / 2), (byte)((colour.Blue + 255) / 2));

    /// <param name="revealed">When its face is seen.</param>
    public void Show(Present present, Action revealed)
    {
        // The tier is an index into Rarities and the fountains and is part of picture names, so it
        // has to stay within 0 to 3.
        var tier = Math.Clamp(present.Tier, 0, Legendary);
        plate.Sprite = Pieces.Ui($"DeckItemBg{tier}");
        frame.Sprite = Pieces.Ui("card-frame-" + Rarities[tier]);
        back.Sprite = Pieces.Ui("card-back-" + Rarities[tier]);
        picture.Present = present;
        rewardAmount.Text = present.Name;
        twinkles.Emitter.Clear();
        // Reveal raises the rate again; until then no twinkles hint at a card that still lies face
        // down.
        twinkles.Emitter.Rate = 0;
        Turn(isFaceUp: tier == 0);
        // Two arrivals at once would both write scale, rotation and height, and the older one
        // could still reveal its own present.
        arrival?.Stop();
        // A normal card reveals as it starts to arrive. A legendary one takes 0.25 + 0.35 + 0.12
        // seconds until its face appears.
        arrival = this.Play(tier switch
        {
            0 => Clip.Together(Arrive(), Clip.Call(Reveal)),
            Legendary => Clip.Sequence(
                Arrive(), Clip.Call(SoundManager.Instance.SoundPlayer.HeroUpgrade.Play), Clip.Value(0, 1, 0.35f, Tremble, Ease.Linear), Flip(Reveal)),
            _ => Clip.Sequence(Arrive(), Flip(Reveal)),
        });

        void Reveal()
        {
            SoundManager.Instance.SoundPlayer.GetHero.Play();
            if (tier >= Heroic)
                wave.Emitter.Burst(1);
            // Nothing for a normal card, 30, 60 and 90 sparks for the others.
            fountains[tier].Emitter.Burst(tier * 30);
            twinkles.Emitter.Rate = 4 + tier * 5;
            revealed();
        }
    }

    /// <summary>
    /// Just one side is active at a time.
    /// </summary>
    private void Turn(bool isFaceUp)
    {
        front.Active = isFaceUp;
        back.Active = !isFaceUp;
    }

    /// <summary>
    /// Starts at a quarter of its size, tilted by 14 degrees and 240 below HomeY. Y is written from
    /// HomeY throughout, so a height set from outside doesn't last.
    /// </summary>
    private Clip Arrive() => Clip.Value(0, 1, 0.25f, share =>
    {
        Scale = new(0.25f + 0.75f * share);
        Rotation = 14 * (1 - share);
        Y = HomeY + 240 * (1 - share);
    }, Ease.OutBack);

    private void Tremble(float share)
    {
        // The swing widens from 1 towards 5. The sine isn't zero at the end, so the last step sets
        // the card straight itself.
        Rotation = share == 1 ? 0 : MathF.Sin(share * 60) * (1 + 4 * share);
        Scale = new(1 + 0.08f * share);
    }

    /// <summary>
    /// The sides change places while the card has no width, which hides the swap. The card is also
    /// drawn slightly taller as it narrows.
    /// </summary>
    private Clip Flip(Action revealed) => Clip.Sequence(
        Clip.Value(1, 0, 0.12f, width => Scale = new(width, 1.05f), Ease.InQuad),
        Clip.Call(() =>
        {
            Turn(isFaceUp: true);
            revealed();
        }),
        Clip.Value(0, 1, 0.16f, width => Scale = new(width, 1), Ease.OutBack));

    /// <summary>Where it comes to rest.</summary>
    public float HomeY { get; init; }
}
