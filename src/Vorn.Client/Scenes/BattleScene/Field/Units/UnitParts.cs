using Vorn.Client.Scenes.BattleScene.Field.Effects;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>What a unit's figure on the field is made of.</summary>
public sealed class UnitParts
{
    public required UnitFigure Figure { get; init; }

    /// <summary>Shown while a skill is aimed at the unit.</summary>
    public required UnitMark TargetMark { get; init; }

    /// <summary>Shown while it is the unit's turn.</summary>
    public required UnitMark ActiveTurn { get; init; }

    /// <summary>The point at which skills aim.</summary>
    public required FieldObject EffectTarget { get; init; }

    public required FieldObject CharacterStatusTarget { get; init; }

    public required BaseEffectHandler EffectHandler { get; init; }

    /// <summary>What the unit shows while it uses a skill, by the name of the skill's motion.</summary>
    public CastEffects? CastEffects { get; init; }
}
