/*
 * Numbers roles, stats, races and materials from 0 in the order written. Max closes each list and
 * so equals the number of real values, such as 3 roles or 12 stats; new values belong before it.
 */
namespace ClientDataContainer;

public enum RoleType
{
    Attacker,
    Defender,
    Balancer,
    Max,
}

/// <summary>Numbers the stats otherwise than <see cref="BuffStatType"/>.</summary>
public enum StatType
{
    Hp,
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
    Max,
}

public enum RaceType
{
    Human,
    Elf,
    Orc,
    Undead,
    Giant,
    Dragon,
    Demon,
    Angel,
    Max,
}

public enum MaterialType
{
    Glass,
    Wood,
    Leather,
    Iron,
    Gold,
    Light,
    Bone,
    Mithril,
    Max,
}
