using SkiaSharp;

namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>One named effect: pictures that move, and particles. Lengths count in hundredths of a step of the field, downwards.</summary>
public sealed record EffectMotion
{
    /// <summary>In seconds.</summary>
    public float Length { get; init; } = 0.5f;

    /// <summary>Seconds until it strikes, when it has to fall first.</summary>
    public float Hit { get; init; }

    /// <summary>The later ones cover the earlier ones.</summary>
    public EffectSprite[] Sprites { get; init; } = [];

    public EffectSpray[] Sprays { get; init; } = [];

    /// <summary>Goes on until it is taken away.</summary>
    public bool Loops { get; init; }

    /// <summary>How much the ground shakes when it starts, 0 to 1.</summary>
    public float Shake { get; init; }
}

public sealed record EffectSprite
{
    /// <summary>One of the battle effects, or with its folder any other picture ("status/Poison").</summary>
    public required string Picture { get; init; }

    /// <summary>Width and height of the picture at scale 1.</summary>
    public float Size { get; init; } = 100;

    /// <summary>Height as a share of the width: rings that lie on the ground are flat.</summary>
    public float Flat { get; init; } = 1;

    /// <summary>The picture is multiplied by it.</summary>
    public SKColor Colour { get; init; } = SKColors.White;

    /// <summary>Takes on the colour of the hero who plays the effect.</summary>
    public bool Own { get; init; }

    /// <summary>Adds its light to what is behind it.</summary>
    public bool Glows { get; init; }

    /// <summary>Seen behind the unit: what lies on the ground, and light that must not wash out a face.</summary>
    public bool Behind { get; init; }

    public float From { get; init; }

    /// <summary>Until when it is seen; 0 is the end of the effect.</summary>
    public float To { get; init; }

    public Curve Scale { get; init; } = Curve.One;

    /// <summary>The width alone: a coin that turns, a beam that opens.</summary>
    public Curve Widen { get; init; } = Curve.One;

    public Curve Alpha { get; init; } = Curve.One;

    /// <summary>Degrees, clockwise.</summary>
    public Curve Turn { get; init; } = Curve.Zero;

    public Curve X { get; init; } = Curve.Zero;

    public Curve Y { get; init; } = Curve.Zero;
}

public sealed record EffectSpray
{
    /// <summary>The kind of particles, by name.</summary>
    public required string Style { get; init; }

    /// <summary>Takes on the colour of the hero who plays the effect.</summary>
    public bool Own { get; init; }

    /// <summary>Seconds after the start.</summary>
    public float At { get; init; }

    /// <summary>Thrown at once.</summary>
    public int Count { get; init; }

    /// <summary>Thrown in each second as long as the effect lasts.</summary>
    public float Rate { get; init; }

    public float X { get; init; }

    public float Y { get; init; }
}
