using ClientDataContainer;

namespace GameContents.Battle.Effects;

/// <summary>One hit, whatever caused it.</summary>
public sealed class DamageSet(
    double damage, double reducedDamage, SkillDamageType skillDamageType, DamageType damageType, SkillsTemplate? skillsTemplate,
    bool isCritical, DamageEffect.AdditionalHitType additionalHitType)
{
    /// <summary>Before the target's shield.</summary>
    public double Damage { get; } = damage;

    /// <summary>What the target's defence took away.</summary>
    public double ReducedDamage { get; } = reducedDamage;

    public bool IsCritical { get; } = isCritical;

    public SkillDamageType SkillDamageType { get; } = skillDamageType;

    public DamageType DamageType { get; } = damageType;

    /// <summary>None when no skill deals the hit, as with poison.</summary>
    public SkillsTemplate? SkillsTemplate { get; } = skillsTemplate;

    public DamageEffect.AdditionalHitType AdditionalHitType { get; } = additionalHitType;

    /// <summary>The attacker's sets add it to a blow.</summary>
    public bool IsAdditional => AdditionalHitType is not (DamageEffect.AdditionalHitType.None or DamageEffect.AdditionalHitType.Max);

    /// <summary>The hit points that the hit costs.</summary>
    public int GetTotalDamage() => (int)Damage;
}

/// <summary>What caused a hit.</summary>
public enum SkillDamageType
{
    ActiveAttackSkill = 0,
    Poison = 1,
    Burn = 2,
    Bleed = 3,
    Reflected = 4,

    /// <summary>Hit points that a skill costs its own user.</summary>
    Consumed = 5,
    Max = 6,
}
