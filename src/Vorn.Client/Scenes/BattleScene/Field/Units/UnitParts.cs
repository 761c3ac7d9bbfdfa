using Vorn.Client.Scenes.BattleScene.Field.Effects;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>What a unit's figure on the field is made of. Lengths count in its own units.</summary>
public sealed class UnitParts
{
    /// <summary>Carries the figure and whatever moves with it.</summary>
    public required UnitBody Body { get; init; }

    public required UnitFigure Figure { get; init; }

    public required float Width { get; init; }

    public required float Height { get; init; }

    /// <summary>Shown while a skill is aimed at the unit.</summary>
    public required UnitMark TargetMark { get; init; }

    /// <summary>Shown while it is the unit's turn.</summary>
    public required UnitMark ActiveTurn { get; init; }

    /// <summary>The point at which skills aim.</summary>
    public required FieldObject EffectTarget { get; init; }

    public required FieldObject CharacterStatusTarget { get; init; }

    public required BaseEffectHandler EffectHandler { get; init; }

    public required CastEffects CastEffects { get; init; }

    /// <summary>Of each skill slot, whether the unit has to go to its enemy for it.</summary>
    public required Func<int, bool> NeedsTouch { get; init; }
}
