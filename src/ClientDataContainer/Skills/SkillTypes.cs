/*
 * Sorts skills by type and category, and names the tests on their use, the states of units, and
 * the animations and sounds. SkillsTemplate picks the effect table by SkillType, and SkillSetRules
 * counts skills by type and category. Numbers follow position from 0, and each enum closes with
 * Max, the count of the entries before it.
 */
namespace ClientDataContainer;

/// <summary>
/// Active is 0, so a skill that sets no type has its effects looked up as active ones.
/// </summary>
public enum SkillType
{
    Active,
    Passive,
    Max,
}

/// <summary>
/// SkillSetRules asks for exactly one BaseAttack and for one or two Ultimate skills, after the
/// hero's grade; it sets no limit by category on the others.
/// </summary>
public enum SkillCategoryType
{
    BaseAttack,
    Normal,
    MoveSkill,
    Ultimate,
    Max,
}

public enum SkillStanceType
{
    Caster,
    Trigger,
    Target,
    RefTarget,
    Max,
}

public enum AvailableStateType
{
    AbnormalStateType,
    HpUnder,
    CanMoveLeft,
    CanMoveRight,
    CanMoveMyDirection,
    EnemyExistsOnSameVorn,
    AllyAhead,
    EnemyNotFullOnVorn,
    AllyNotFullOnVorn,
    Max,
}

public enum AbnormalStateType
{
    None,
    Poison,
    Stun,
    Sleep,
    Restrict,
    Freezing,
    Hide,
    Shield,
    Burning,
    Bleed,
    Provoke,
    Unrecoverable,
    Immunity,
    BloodSuckingHit,
    CriticalDefence,
    IncreaseMagicAttackForLessEnemies,
    IncreaseDefenceForMoreEnemies,
    Fascinated,
    Max,
}

public enum EffectAnimationType
{
    Share,
    Character,
    Max,
}

public enum PrepareSound
{
    None,
    FighterUltimate,
    MagicianUltimate,
    PriestUltimate,
    ArcherUltimate,
    ThiefUltimate,
    DancerUltimate,
    WarriorUltimate,
    SorcererUltimate,
    BardUltimate,
    PaladinUltimate,
    CaptainUltimate,
    WitchUltimate,
    ValkyrieUltimate,
    ClownUltimate,
    KnightUltimate,
    InquisitorUltimate,
    NinjaUltimate,
    BerserkerUltimate,
    IncubusUltimate,
    SuccubusUltimate,
    Max,
}

public enum HitSound
{
    None,
    AxeHit,
    BlizzardHit,
    BowHit,
    ClawHit,
    CurseHit,
    DanceHit,
    FireboltHit,
    HeavySmashHit,
    IceBoltHit,
    InquisitorHit,
    MagicArrowHit,
    MeteorHit,
    SlashHit,
    SmashHit,
    SoftMagicHit,
    StabHit,
    ThrowingKnifeHit,
    Buff,
    Heal,
    Max,
}
