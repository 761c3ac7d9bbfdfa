using ClientDataContainer;

namespace GameContents.Battle.Effects;

/// <summary>One hit, whatever caused it.</summary>
public sealed class DamageSet
{
    public DamageSet(
        double damage, double reducedDamage, SkillDamageType skillDamageType, DamageType damageType, SkillsTemplate? skillsTemplate,
        bool isCritical, DamageEffect.AdditionalHitType additionalHitType) =>
        Initialize(damage, reducedDamage, skillDamageType, damageType, skillsTemplate, isCritical, additionalHitType);

    /// <summary>Before the target's shield.</summary>
    public double Damage { get; private set; }

    /// <summary>What the target's defence took away.</summary>
    public double ReducedDamage { get; private set; }

    public bool IsCritical { get; private set; }

    public SkillDamageType SkillDamageType { get; private set; }

    public DamageType DamageType { get; private set; }

    /// <summary>None when no skill deals the hit, as with poison.</summary>
    public SkillsTemplate? SkillsTemplate { get; private set; }

    public DamageEffect.AdditionalHitType AdditionalHitType { get; private set; }

    /// <summary>The attacker's sets add it to a blow.</summary>
    public bool IsAdditional => AdditionalHitType is not (DamageEffect.AdditionalHitType.None or DamageEffect.AdditionalHitType.Max);

    /// <summary>Another hit in the place of this one.</summary>
    public void Initialize(
        double damage, double reducedDamage, SkillDamageType skillDamageType, DamageType damageType, SkillsTemplate? skillsTemplate,
        bool isCritical, DamageEffect.AdditionalHitType additionalHitType)
    {
        Damage = damage;
        ReducedDamage = reducedDamage;
        SkillDamageType = skillDamageType;
        DamageType = damageType;
        SkillsTemplate = skillsTemplate;
        IsCritical = isCritical;
        AdditionalHitType = additionalHitType;
    }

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
