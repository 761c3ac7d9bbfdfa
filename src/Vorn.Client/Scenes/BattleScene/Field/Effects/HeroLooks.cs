using System.Numerics;
using SkiaSharp;

namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>How a hero or monster looks on the battlefield. Lengths count in hundredths of a step of the field, downwards.</summary>
public sealed record HeroLooks
{
    /// <summary>The kind of its effect handler; empty for the one that only follows recipes.</summary>
    public string Handler { get; init; } = "";

    /// <summary>Of its magic and of the trail of its weapon.</summary>
    public SKColor Colour { get; init; } = SKColors.White;

    public float Scale { get; init; } = 1;

    /// <summary>From the ground to the top of the head or hat, in units of the drawing.</summary>
    public float Height { get; init; } = 420;

    public float Width { get; init; } = 230;

    /// <summary>Effects that its skill motions show in place of the usual ones.</summary>
    public Dictionary<string, string> Casts { get; init; } = [];

    /// <summary>By skill slot, or by the name under which the handler asks for it.</summary>
    public Dictionary<string, EffectLooks> Effects { get; init; } = [];
}

public sealed record EffectLooks
{
    /// <summary>The effects it plays, one after the other.</summary>
    public string[] Play { get; init; } = [];

    /// <summary>For slots that the handler leaves to the data.</summary>
    public SkillPattern? How { get; init; }

    /// <summary>Plays at whoever is damaged, when the shot or the blow lands.</summary>
    public string Land { get; init; } = "";

    /// <summary>Plays at whoever the skill heals, moves, calls or hastens.</summary>
    public string Aid { get; init; } = "";

    /// <summary>Flies to whom a skill is aimed at that deals no damage.</summary>
    public string Sends { get; init; } = "";

    /// <summary>Plays there, when it has arrived or the blow has landed.</summary>
    public string Marks { get; init; } = "";

    /// <summary>Plays at the hero itself, when it lets go.</summary>
    public string Self { get; init; } = "";

    /// <summary>The handler lets it fly, so the hero can stay where it is.</summary>
    public bool IsThrown { get; init; }

    /// <summary>Where it starts, from the ground between the hero's feet.</summary>
    public Vector2 At { get; init; }

    public float Size { get; init; } = 1;

    /// <summary>Another one than the hero's.</summary>
    public SKColor? Colour { get; init; }

    /// <summary>How many layers above its unit.</summary>
    public int Layer { get; init; } = 1;
}
