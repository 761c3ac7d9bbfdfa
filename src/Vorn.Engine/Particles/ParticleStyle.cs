using SkiaSharp;

namespace Vorn.Engine.Particles;

/// <summary>A number drawn anew for each particle.</summary>
public readonly record struct Between(float Least, float Most)
{
    public static implicit operator Between(float always) => new(always, always);

    internal float Pick(float share) => Least + (Most - Least) * share;
}

/// <summary>How one kind of particle looks and moves. Lengths are in units of the node, angles in degrees, 0 to the right and 90 down.</summary>
public sealed record ParticleStyle
{
    /// <summary>Names of battle effects (content/art/effects); each particle takes one of them. "light" and "twinkle" are white, to be coloured.</summary>
    public required string[] Pictures { get; init; }

    /// <summary>In seconds.</summary>
    public Between Life { get; init; } = new(0.4f, 0.8f);

    public Between Speed { get; init; } = new(60, 140);

    public Between Direction { get; init; } = new(0, 360);

    /// <summary>Added to the speed downwards, each second.</summary>
    public float Gravity { get; init; }

    /// <summary>The share of its speed that a particle loses in a second.</summary>
    public float Drag { get; init; }

    public Between Size { get; init; } = new(16, 32);

    /// <summary>The size at the end of its life, as a share of that at its birth.</summary>
    public float Growth { get; init; } = 0.3f;

    /// <summary>How it is turned at first, and how much it turns in a second.</summary>
    public Between Angle { get; init; }

    public Between Spin { get; init; }

    /// <summary>Particles start anywhere in an ellipse of this size.</summary>
    public SKSize Area { get; init; }

    /// <summary>The picture is multiplied by a colour that passes from the first to the second.</summary>
    public SKColor Colour { get; init; } = SKColors.White;

    public SKColor EndColour { get; init; } = SKColors.White.WithAlpha(0);

    /// <summary>The share of its life in which a particle comes into sight.</summary>
    public float FadeIn { get; init; } = 0.1f;

    /// <summary>Adds its light to what is behind it instead of covering it.</summary>
    public bool Glows { get; init; }
}
