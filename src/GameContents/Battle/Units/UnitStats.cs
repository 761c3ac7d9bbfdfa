using GameContents.Battle.Stats;

namespace GameContents.Battle.Units;

/// <summary>What changes from blow to blow: hit points, the action gauge and the shield.</summary>
public sealed class UnitStats(int currentHp, double attackGaugeMax, Func<int> getMaxHp)
{
    private int shield;

    public enum ShieldDamagedResult { NoShield, DamageReduced, DamageReducedAndBroken, Max }

    public Stat Hp { get; } = new(currentHp, canExceedMax: false, getMaxHp);

    /// <summary>May run past its maximum while others act first.</summary>
    public StatDouble ActionGauge { get; } = new(attackGaugeMax, 0, canExceedMax: true);

    /// <param name="value">Percent of the maximum hit points. What was left of an earlier shield is gone.</param>
    public void SetShield(int value) => shield = (int)((double)value * Hp.Max() / 100.0);

    public int GetShield() => shield;

    public CheckShieldResult CheckShield(int damage)
    {
        if (damage < 0 || shield < 1)
            return new CheckShieldResult(ShieldDamagedResult.NoShield, 0, damage);

        if (damage >= shield)
        {
            var broken = shield;
            shield = 0;
            return new CheckShieldResult(ShieldDamagedResult.DamageReducedAndBroken, broken, damage - broken);
        }

        shield -= damage;
        return new CheckShieldResult(ShieldDamagedResult.DamageReduced, damage, 0);
    }

    public readonly record struct CheckShieldResult(ShieldDamagedResult ShieldDamagedResult, int ReducedDamage, int LeftDamage);
}
