using System.Numerics;
using SkiaSharp;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Pictures;
using Vorn.Engine.Text;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>How a text over a unit looks and moves.</summary>
/// <param name="Pop">How much larger it is when it bursts out.</param>
/// <param name="Leap">How far below its place it bursts out.</param>
/// <param name="HasStar">Stands on a burst of light.</param>
public sealed record FloatingTextLook(TextStyle Style, float Pop, float Leap, float Seconds, bool HasStar = false)
{
    private static readonly TextStyle Number = Texts.Outlined.Centred with { OutlineWidth = 0.24f, Weight = 0.06f, SmallestSize = 20 };

    public static readonly FloatingTextLook PhysicalDamage = new(Number.Sized(40).Coloured(Colours.Gold), 1.5f, 90, 0.95f);
    public static readonly FloatingTextLook MagicalDamage = new(Number.Sized(40).Coloured(new SKColor(0xd9, 0xb6, 0xff)), 1.5f, 90, 0.95f);
    public static readonly FloatingTextLook CriticalPhysical = new(Number.Sized(58).Coloured(new SKColor(0xff, 0x8a, 0x3c)), 1.9f, 100, 1.15f, true);
    public static readonly FloatingTextLook CriticalMagical = new(Number.Sized(58).Coloured(new SKColor(0xc9, 0x7a, 0xff)), 1.9f, 100, 1.15f, true);
    public static readonly FloatingTextLook HealDamage = new(Number.Sized(36).Coloured(Colours.Good), 1.25f, 70, 1.1f);
    public static readonly FloatingTextLook CommonFloatingText = new(Number.Sized(25), 1.1f, 0, 1.3f);
    public static readonly FloatingTextLook Gain = CommonFloatingText with { Style = CommonFloatingText.Style.Coloured(new SKColor(0x90, 0xdd, 0x00)) };
    public static readonly FloatingTextLook SkillName = new(Number.Sized(28), 1.15f, 0, 1.15f);
    public static readonly FloatingTextLook PassiveSkillName = new(Number.Sized(23), 1.15f, 0, 1);
}

/// <summary>A text that bursts out over a unit, rises and fades. It is used again and again.</summary>
public sealed class FloatingText : Node
{
    /// <summary>How far it goes up while it can be read.</summary>
    public const float Rise = 14;

    private const float PopTime = 0.2f;
    private const float LeapTime = 0.32f;
    private const float FadeTime = 0.25f;
    private const float StarSize = 150;
    private const float Highest = 84; // what belongs to the tallest ones must be seen too

    private readonly Label label = new();
    private readonly Picture star = new(Sprites.Get("effects", "hit-star"));
    private FloatingTextLook look = FloatingTextLook.CommonFloatingText;
    private float time;

    public FloatingText()
    {
        IgnoresPointer = true;
        Add(star.Sized(StarSize, StarSize));
        Add(label);
        Active = false;
    }

    /// <summary>Over whom it stands; none when it is free.</summary>
    public UnitData? Unit { get; private set; }

    public string Text => label.Text;

    /// <summary>Of its middle, from the unit's head.</summary>
    public Vector2 Offset { get; set; }

    public void Show(UnitData unit, string text, FloatingTextLook look, float delay)
    {
        Unit = unit;
        this.look = look;
        time = -delay;
        label.Style = look.Style;
        label.Text = text;
        label.Size = default;
        var size = label.TextSize;
        this.Sized(size.Width + 8, size.Height);
        label.At(0, 0, Width, Height);
        star.Position = (Size - star.Size) / 2;
        star.Active = look.HasStar;
        Active = true;
        Alpha = 0;
    }

    public void StayLonger() => time = MathF.Min(time, PopTime);

    /// <param name="head">The unit's place on the screen.</param>
    public void Step(float seconds, Vector2 head)
    {
        time += seconds;
        if (time < 0)
            return;
        if (time >= look.Seconds)
        {
            Unit = null;
            Active = false;
            return;
        }

        var pop = MathF.Min(1, time / PopTime);
        var size = pop < 0.4f ? 0.4f + (look.Pop - 0.4f) * Ease.OutQuad.Apply(pop / 0.4f) : look.Pop + (1 - look.Pop) * Ease.InOutSine.Apply((pop - 0.4f) / 0.6f);
        Scale = new Vector2(size);
        Alpha = Math.Clamp((look.Seconds - time) / FadeTime, 0, 1);
        var below = look.Leap * (1 - Ease.OutBack.Apply(MathF.Min(1, time / LeapTime))) - Rise * time / look.Seconds;
        var place = head + Offset + new Vector2(0, below) - Size / 2;
        Position = new Vector2(Math.Clamp(place.X, 0, Game.SurfaceWidth - Width), MathF.Max(Highest, place.Y));
        star.Rotation = time * 30;
        star.Alpha = Math.Clamp(1 - time / 0.4f, 0, 1);
    }
}
