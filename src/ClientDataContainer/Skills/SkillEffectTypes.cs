/*
 * Names the choices that skill data is written in: what an effect does, whom it reaches, what
 * fires it, and how hits, damage and stats are told apart. Members are numbered by position from
 * 0, so inserting or moving one shifts those behind it and changes what a stored number means.
 * Each enum ends in Max, which equals the count of the members before it.
 */
namespace ClientDataContainer;

/// <summary>
/// Chooses the payload table in SkillEffectTemplate.Join, so a new kind needs a case there. Damage
/// is 0 and therefore the kind of an effect that sets none.
/// </summary>
public enum SkillEffectType
{
    Damage,
    Buff,
    AbnormalState,
    Instant,
    Max,
}

/// <summary>
/// A new member has to join one of the groups in SkillEffectTemplate.ValidateTarget, with or
/// without a range, or it is reported as unknown.
/// </summary>
public enum SkillTarget
{
    None,
    HighAggro,
    HighAggroTwo,
    EnemyAll,
    AllyAll,
    Me,
    LowHpAlly,
    HighestAttackAlly,
    DeadAllyAll,
    RandomAlly,
    PreEffectTargets,
    RandomDeadAlly,
    RandomEnemy,
    DirectiveEnemyAll,
    AllyAllExceptMe,
    EmptyEnemyVorn,
    Max,
}

public enum PassiveSkillTarget
{
    Attacker,
    Attacked,
    ActiveTargetRule,
    Max,
}

public enum PassiveActionType
{
    BattleStart,
    TurnStart,
    TurnEnd,
    Attack,
    AllyAttack,
    Attacked,
    AllyAttacked,
    Dead,
    EveryTurn,
    DamageUpOnAbnormalState,
    OnAcquired,
    EnemyDead,
    AllyDead,
    KillEnemy,
    BeforeAttack,
    DamageUpOnMyAbnormalState,
    EnemyCameToSameVorn,
    MoveToSameVornOfEnemy,
    MoveOverrided,
    TurnEndOfNotUsedDamageSkill,
    Max,
}

/// <summary>
/// Two kinds of condition use it, on hits and on states. SkillStanceType looks similar but has
/// RefTarget as well, so Max is 3 here and 4 there.
/// </summary>
public enum HItConditionStanceType
{
    Caster,
    Trigger,
    Target,
    Max,
}

public enum HitType
{
    None,
    MagicalNormal,
    PhysicalNormal,
    MagicalCritical,
    PhysicalCritical,
    Max,
}

public enum HitConditionCriteriaType
{
    Hit,
    Beat,
    Max,
}

/// <summary>
/// GetDamageType returns Max for an effect without damage, so test for it before using the answer
/// as an index.
/// </summary>
public enum DamageType
{
    Physical,
    Magical,
    Max,
}

public enum InstantType
{
    Move,
    Flash,
    Teleport,
    DispelAllBad,
    Pull,
    Push,
    Revive,
    Hide,
    Heal,
    MoveLeft,
    MoveRight,
    Assassinate,
    DispelAllGood,
    DispelOneBad,
    DispelOneGood,
    MoveBack,
    ReduceCooltime,
    MoveToNearestAlly,
    ChangePositionWithFastestAlly,
    IncreaseActionGauge,
    DispelAll,
    MoveToNearestEnemy,
    IncreaseNextAttackRange,
    GiveAdditionalTurn,
    SetHpTo1,
    DispelAllGoodAndAdd3Bad,
    DispelAllBadAndAdd3Good,
    IncreaseMAttackByEffectHit,
    IncreaseHpByEffectResistance,
    Blocking,
    DecreaseGold,
    IncreaseDefenceByGold,
    SaveGoldByAttack,
    ReduceRefreshCost,
    IncreaseMonsterDropGold,
    IncreaseStartGold,
    ReduceSpecialTradeCost,
    GiveWishItem,
    CreateTrap,
    Summon,
    SummonSelf,
    RemoveTrap,
    RemoveTrapByStep,
    TakeAdditionalTurns,
    LongCoolFirst,
    MoveAllAlliesToMe,
    MoveIfPossible,
    Max,
}

/// <summary>Numbers the stats otherwise than <see cref="StatType"/>.</summary>
public enum BuffStatType
{
    Speed,
    PhysicalAttack,
    MagicalAttack,
    PhysicalDefence,
    MagicalDefence,
    CriticalRate,
    CriticalDamage,
    PhysicalDefenceIgnorance,
    MagicalDefenceIgnorance,
    EffectAccuracy,
    EffectResistance,
    Hp,
    Max,
}

public enum SumType
{
    Normal,
    PercentageMultiplied,
    Max,
}
