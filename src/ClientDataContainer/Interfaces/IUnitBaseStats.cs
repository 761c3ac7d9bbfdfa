namespace ClientDataContainer.Interfaces;

/// <summary>The twelve stats of a unit, or what something adds to them.</summary>
public interface IUnitBaseStats
{
    int Hp { get; set; }

    int PhysicalAttack { get; set; }

    int MagicalAttack { get; set; }

    int PhysicalDefence { get; set; }

    int MagicalDefence { get; set; }

    int Speed { get; set; }

    int CriticalRate { get; set; }

    int CriticalDamage { get; set; }

    int EffectAccuracy { get; set; }

    int EffectResistance { get; set; }

    int PhysicalDefenceIgnorance { get; set; }

    int MagicalDefenceIgnorance { get; set; }
}
