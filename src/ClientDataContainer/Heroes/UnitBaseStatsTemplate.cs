/*
 * Puts the twelve stats directly on a table record, so that items and hero upgrades can be read
 * through IUnitBaseStats like any other set of stats. CharactersTemplate instead keeps its stats
 * in nested objects.
 */
using ClientDataContainer.Interfaces;

namespace ClientDataContainer;

/// <summary>A record that is itself a set of stats.</summary>
public abstract class UnitBaseStatsTemplate : TemplateBase, IUnitBaseStats
{
    public int Hp { get; set; }

    public int PhysicalAttack { get; set; }

    public int MagicalAttack { get; set; }

    public int PhysicalDefence { get; set; }

    public int MagicalDefence { get; set; }

    public int Speed { get; set; }

    public int CriticalRate { get; set; }

    public int CriticalDamage { get; set; }

    public int EffectAccuracy { get; set; }

    public int EffectResistance { get; set; }

    public int PhysicalDefenceIgnorance { get; set; }

    public int MagicalDefenceIgnorance { get; set; }
}
