/*
 * Carries a unit's flat stats as whole numbers, with a separate StatsPercentage object beside
 * them. A total is built by creating one instance and calling Add for each further source, which
 * changes that instance in place. The scaling constructor and Add handle only the twelve flat
 * stats; percentages come in through a constructor or the property.
 */
using ClientDataContainer.Interfaces;

namespace GameContents.Battle.Units;

/// <summary>The twelve stats of a unit or of one of the things that make it stronger.</summary>
public sealed class BaseStats : IUnitBaseStats
{
    public BaseStats()
    {
    }

    /// <summary>
    /// A factor of 1.0 makes this an exact copy, since a double holds every int without loss.
    /// </summary>
    public BaseStats(IUnitBaseStats stats)
        : this(stats, 1.0)
    {
    }

    /// <summary>Every stat multiplied and rounded up.</summary>
    public BaseStats(IUnitBaseStats stats, double magnification)
    {
        Hp = Scale(stats.Hp);
        PhysicalAttack = Scale(stats.PhysicalAttack);
        MagicalAttack = Scale(stats.MagicalAttack);
        PhysicalDefence = Scale(stats.PhysicalDefence);
        MagicalDefence = Scale(stats.MagicalDefence);
        CriticalRate = Scale(stats.CriticalRate);
        CriticalDamage = Scale(stats.CriticalDamage);
        EffectAccuracy = Scale(stats.EffectAccuracy);
        EffectResistance = Scale(stats.EffectResistance);
        Speed = Scale(stats.Speed);
        PhysicalDefenceIgnorance = Scale(stats.PhysicalDefenceIgnorance);
        MagicalDefenceIgnorance = Scale(stats.MagicalDefenceIgnorance);

        // Rounding goes toward the larger number: 15 at 1.5 gives 22.5 and becomes 23, while -5 at
        // 0.5 gives -2.5 and becomes -2.
        int Scale(int stat) => (int)Math.Ceiling(stat * magnification);
    }

    /// <summary>
    /// The percentage object is kept by reference, so later changes to it show here too.
    /// </summary>
    public BaseStats(IUnitBaseStats stats, StatsPercentage percentage)
        : this(stats) => StatsPercentage = percentage;

    /// <summary>
    /// The twelve flat stats stay 0.
    /// </summary>
    public BaseStats(StatsPercentage percentage) => StatsPercentage = percentage;

    /// <summary>
    /// Mind the order: speed comes second here but later among the properties. All parameters are
    /// int, so the compiler does not notice swapped arguments.
    /// </summary>
    public BaseStats(
        int hp, int speed, int physicalAttack, int magicalAttack, int physicalDefence, int magicalDefence, int criticalRate, int criticalDamage,
        int effectAccuracy, int effectResistance, int physicalDefenceIgnorance, int magicalDefenceIgnorance)
    {
        Hp = hp;
        Speed = speed;
        PhysicalAttack = physicalAttack;
        MagicalAttack = magicalAttack;
        PhysicalDefence = physicalDefence;
        MagicalDefence = magicalDefence;
        CriticalRate = criticalRate;
        CriticalDamage = criticalDamage;
        EffectAccuracy = effectAccuracy;
        EffectResistance = effectResistance;
        PhysicalDefenceIgnorance = physicalDefenceIgnorance;
        MagicalDefenceIgnorance = magicalDefenceIgnorance;
    }

    public int Hp { get; set; }
    public int PhysicalAttack { get; set; }
    public int MagicalAttack { get; set; }
    public int PhysicalDefence { get; set; }
    public int MagicalDefence { get; set; }
    public int CriticalRate { get; set; }
    public int CriticalDamage { get; set; }
    public int EffectAccuracy { get; set; }
    public int EffectResistance { get; set; }
    public int Speed { get; set; }
    public int PhysicalDefenceIgnorance { get; set; }
    public int MagicalDefenceIgnorance { get; set; }
    /// <summary>
    /// Created at the first read and then kept, so callers can write into it without a null check,
    /// and units without percentages need no object.
    /// </summary>
    public StatsPercentage StatsPercentage { get => field ??= new StatsPercentage(); set; }

    /// <summary>
    /// Adds to this instance and leaves the argument as it is.
    /// </summary>
    public void Add(IUnitBaseStats stats)
    {
        Hp += stats.Hp;
        PhysicalAttack += stats.PhysicalAttack;
        MagicalAttack += stats.MagicalAttack;
        PhysicalDefence += stats.PhysicalDefence;
        MagicalDefence += stats.MagicalDefence;
        CriticalRate += stats.CriticalRate;
        CriticalDamage += stats.CriticalDamage;
        EffectAccuracy += stats.EffectAccuracy;
        EffectResistance += stats.EffectResistance;
        Speed += stats.Speed;
        PhysicalDefenceIgnorance += stats.PhysicalDefenceIgnorance;
        MagicalDefenceIgnorance += stats.MagicalDefenceIgnorance;
    }
}

/// <summary>
/// All six values start at 0, with physical and magical kept apart for defence, ignorance and
/// attack.
/// </summary>
public sealed class StatsPercentage
{
    public int PhysicalPercentageDefenceUp { get; set; }
    public int MagicalPercentageDefenceUp { get; set; }
    public int PhysicalPercentageDefenceIgnorance { get; set; }
    public int MagicalPercentageDefenceIgnorance { get; set; }
    public int PhysicalPercentageAttackUp { get; set; }
    public int MagicalPercentageAttackUp { get; set; }
}
