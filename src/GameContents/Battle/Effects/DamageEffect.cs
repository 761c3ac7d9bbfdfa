using ClientDataContainer;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Effects;

/// <summary>
/// Deals the damage of a skill to each target. Every client computes it for itself, so the order of the steps, of the draws
/// and of the double operations is fixed.
/// </summary>
public sealed class DamageEffect(Unit master, List<Unit> targets, SkillsTemplate skillTemplate, SkillsEffectsDamageTemplate damageTemplate)
    : EffectBase(master, targets)
{
    /// <summary>How an extra hit, granted by a race set of the master's items, is worked out.</summary>
    public enum AdditionalHitType
    {
        None = 0,
        PhysicalAttackCalculatedWithMagicalAttack = 1,
        MagicalAttackCalucaltedWithPhysicalAttack = 2,
        PhysicalAttackCalculatedWithHp = 3,
        Max = 4,
    }

    public SkillsTemplate SkillTemplate { get; } = skillTemplate;

    public override string GetTemplateName() => damageTemplate.StringId;

    public override void Invoke()
    {
        foreach (var target in targets)
        {
            master.InvokePassiveSkills(master, target, PassiveActionType.BeforeAttack);
            target.ClearLastBeatenSkillHitType();
            ProcessDamages(CalculateDamage(target, AdditionalHitType.None, damageTemplate.BaseDamage, 0), target, checkConsumeHp: true);
            master.RemoveHide();
            master.InvokePassiveSkills(master, target, PassiveActionType.Attack);
            master.InvokeMyTeamPassiveSkills(master, target, PassiveActionType.AllyAttack);
            CheckAdditionalAttackFromItemSet(target);
        }
    }

    /// <param name="additionalHitPercentage">The part of the attack or hit points that makes up an extra hit.</param>
    public DamageSet CalculateDamage(Unit target, AdditionalHitType hitType, int baseDamage, int additionalHitPercentage)
    {
        var damage = GetAdjustedRandomBaseDamage(hitType, baseDamage, additionalHitPercentage);
        damage = GetPassiveAbnormalStateAdjusted(damage, target);
        damage = GetPassiveMyAbnormalStateAdjusted(damage);
        damage = GetAdjustedCriticalDamage(damage, out var isCritical);

        var undefended = damage;
        damage = GetReducedDamageByDefence(damage, target, hitType);
        var reducedDamage = undefended - damage;

        damage = GetIncreasedDamageByItemSet(damage, target);
        damage = GetDecreasedByCriticalDefence(damage, isCritical, target);
        damage = GetDamageIncreasedByTurnExpired(damage);
        SetHitBeatType(target, isCritical, damageTemplate.Type);

        return new DamageSet(damage, reducedDamage, SkillDamageType.ActiveAttackSkill, damageTemplate.Type, SkillTemplate, isCritical, hitType);
    }

    /// <summary>The full damage less a few percent by chance.</summary>
    public double GetAdjustedRandomBaseDamage(AdditionalHitType additionalHitType, int baseDamage, int percentage)
    {
        var highest = GetFactorAdjustedDamage(GetBaseAttackValue(additionalHitType, percentage)) + baseDamage;
        var lowest = GetMinDamage(highest);
        return lowest + master.GetRandom((int)(highest - lowest), RandomGeneratorUsedReason.BaseDamage);
    }

    public double GetBaseAttackValue(AdditionalHitType type, int percentage) => type switch
    {
        AdditionalHitType.None => damageTemplate.Type == DamageType.Magical ? GetMasterMagicalAttack() : GetMasterPhysicalAttack(),
        AdditionalHitType.PhysicalAttackCalculatedWithMagicalAttack => (double)percentage * GetMasterMagicalAttack() / 100,
        AdditionalHitType.MagicalAttackCalucaltedWithPhysicalAttack => (double)percentage * GetMasterPhysicalAttack() / 100,
        AdditionalHitType.PhysicalAttackCalculatedWithHp => (double)percentage * GetMasterMaxHp() / 100,
        _ => 0,
    };

    /// <summary>The attack and the master's other stats, each with its share. Stats are costly to work out, and most shares are 0.</summary>
    public double GetFactorAdjustedDamage(double attack)
    {
        var damage = damageTemplate.HitFactor * attack / 100;
        if (damageTemplate.HpFactor != 0)
            damage += (double)GetMasterMaxHp() * damageTemplate.HpFactor / 100;
        if (damageTemplate.SpdFactor != 0)
            damage += (double)master.GetSpeed() * damageTemplate.SpdFactor / 100;
        if (damageTemplate.PDFactor != 0)
            damage += (double)master.GetPhysicalDefence() * damageTemplate.PDFactor / 100;
        if (damageTemplate.MDFactor != 0)
            damage += (double)master.GetMagicalDefence() * damageTemplate.MDFactor / 100;
        if (damageTemplate.GoldFactor != 0)
            damage += (double)master.ItemInfo.GetGold() * damageTemplate.GoldFactor / 100;
        return damage;
    }

    /// <summary>Grows by what the master's passive skills say about each temporary state of the target: two poisons count twice.</summary>
    public double GetPassiveAbnormalStateAdjusted(double damage, Unit target)
    {
        foreach (var state in target.GetAbnormalStates())
        {
            var increase = master.GetPassiveSkillDamageUpByAbnormalStates(state.Type());
            if (increase > 0)
                damage = damage * (increase + 100) / 100;
        }

        return damage;
    }

    /// <summary>The same for the master's own temporary states.</summary>
    public double GetPassiveMyAbnormalStateAdjusted(double damage)
    {
        foreach (var state in master.GetAbnormalStates())
        {
            var increase = master.GetPassiveSkillDamageUpByMyAbnormalStates(state.Type());
            if (increase > 0)
                damage = damage * (increase + 100) / 100;
        }

        return damage;
    }

    public double GetAdjustedCriticalDamage(double damage, out bool criticalAdjusted)
    {
        criticalAdjusted = !damageTemplate.NoCritical
            && master.GetRandomPercentage(RandomGeneratorUsedReason.CriticalDamage) < master.GetCriticalRate();
        return criticalAdjusted ? master.GetCriticalDamage() / 100.0 * damage : damage;
    }

    public double GetReducedDamageByDefence(double damage, Unit target, AdditionalHitType additionalHitType)
    {
        if (damageTemplate.DefenceIgnorance)
            return damage;

        var (defence, ignorance) = IsAgainstMagicalDefence(additionalHitType)
            ? (target.GetMagicalDefence(), master.GetMagicalDefenceIgnorance())
            : (target.GetPhysicalDefence(), master.GetPhysicalDefenceIgnorance());

        double left = Math.Max(0, defence - ignorance.Dec);
        if (ignorance.Percentage > 99)
            left = 0;
        else if (ignorance.Percentage > 0)
            left = (100 - ignorance.Percentage) * left / 100;

        return (100 - ReducedRateByDefence(left)) / 100 * damage;
    }

    /// <summary>An extra hit meets the defence of its own kind, whatever kind the skill is.</summary>
    private bool IsAgainstMagicalDefence(AdditionalHitType additionalHitType)
    {
        switch (additionalHitType)
        {
            case AdditionalHitType.None:
                return damageTemplate.Type == DamageType.Magical;
            case AdditionalHitType.MagicalAttackCalucaltedWithPhysicalAttack:
                return true;
            case AdditionalHitType.PhysicalAttackCalculatedWithMagicalAttack:
            case AdditionalHitType.PhysicalAttackCalculatedWithHp:
                return false;
            default:
                Log.AssertAndError($"invalid type {additionalHitType}");
                return false;
        }
    }

    /// <summary>The Dragon set hits heroes harder.</summary>
    public double GetIncreasedDamageByItemSet(double damage, Unit target)
    {
        var dragons = master.ItemInfo.GetRaceSetInfo(RaceType.Dragon);
        return dragons.Level > 0 && target.GetCharactersTemplate().IsPlayableCharacter ? (dragons.Value1 * damage / 100) + damage : damage;
    }

    public static double GetDecreasedByCriticalDefence(double damage, bool isCritical, Unit target) =>
        isCritical && target.IsOnAbnormalState(AbnormalStateType.CriticalDefence) ? damage * 0.5 : damage;

    /// <summary>Long battles must end: from certain turns on everybody hits harder.</summary>
    public double GetDamageIncreasedByTurnExpired(double damage)
    {
        var rate = 0;
        for (var i = 0; i < Consts.DamageUpTurnCount && master.GetCurrentTurn() >= Consts.DamageUpTurn[i]; i++)
            rate = Consts.DamageIncreaseRatePerUpTurn[i];

        return rate == 0 ? damage : (rate + 100) * damage * 0.01; // a division by 100 can differ in the last bit
    }

    private void SetHitBeatType(Unit target, bool isCritical, DamageType type)
    {
        var hitType = type == DamageType.Magical
            ? isCritical ? HitType.MagicalCritical : HitType.MagicalNormal
            : isCritical ? HitType.PhysicalCritical : HitType.PhysicalNormal;

        master.SetLastSkillHitType(hitType);
        target.SetLastBeatenSkillHitType(hitType);
    }

    /// <summary>Delivers one hit with all that follows from it.</summary>
    public void ProcessDamages(DamageSet damageSet, Unit target, bool checkConsumeHp)
    {
        target.Damage(master, damageSet);
        if (checkConsumeHp)
            ConsumeHp(master);
        SuckBlood(damageSet.GetTotalDamage());
        target.RemoveHide();
        target.InvokePassiveSkills(master, target, PassiveActionType.Attacked);
        target.InvokeMyTeamPassiveSkills(master, target, PassiveActionType.AllyAttacked);
    }

    /// <summary>The hit points that the skill costs its user, who keeps one when they don't suffice.</summary>
    public void ConsumeHp(Unit unit)
    {
        if (damageTemplate.HpConsume < 1)
            return;

        var cost = (double)unit.GetMaxHp() * damageTemplate.HpConsume / 100;
        if (cost > unit.GetCurrentHp())
            cost = unit.GetCurrentHp() - 1;

        if (cost > 0)
            unit.Damage(unit, new DamageSet(cost, 0, SkillDamageType.Consumed, DamageType.Physical, SkillTemplate, false, AdditionalHitType.None));
    }

    /// <summary>A blood-sucking master heals by a part of the hit, counted before the target's shield.</summary>
    public void SuckBlood(int damage)
    {
        if (!master.IsOnAbnormalState(AbnormalStateType.BloodSuckingHit))
            return;

        var percentage = ConstantHelper.GetBloodSuckingFactor();
        if (percentage > 0)
            master.Heal(master, (int)(percentage / 100.0 * damage));
    }

    /// <summary>
    /// The extra hits of the Human, Elf and Orc sets. They are worked out, with their draws, even when the target has fallen.
    /// </summary>
    public void CheckAdditionalAttackFromItemSet(Unit target)
    {
        var humans = master.ItemInfo.GetRaceSetInfo(RaceType.Human);
        var elves = master.ItemInfo.GetRaceSetInfo(RaceType.Elf);
        var orcs = master.ItemInfo.GetRaceSetInfo(RaceType.Orc);

        if (humans.Level > 0 && damageTemplate.Type == DamageType.Physical)
            HitAgain(target, AdditionalHitType.MagicalAttackCalucaltedWithPhysicalAttack, humans.Value1);
        if (elves.Level > 0 && damageTemplate.Type == DamageType.Magical)
            HitAgain(target, AdditionalHitType.PhysicalAttackCalculatedWithMagicalAttack, elves.Value1);
        if (orcs.Level > 0)
            HitAgain(target, AdditionalHitType.PhysicalAttackCalculatedWithHp, orcs.Value1);
    }

    private void HitAgain(Unit target, AdditionalHitType type, int percentage) =>
        ProcessDamages(CalculateDamage(target, type, 0, percentage), target, checkConsumeHp: false);

    public static double GetMinDamage(double damage) => (100 - ConstantHelper.GetRandomAttackFactor()) * damage / 100;

    public static double GetMaxDamage(double damage) => damage;

    /// <summary>The percentage of a hit that a defence takes away.</summary>
    public static double ReducedRateByDefence(double defence) => defence / (ConstantHelper.GetDefenceFactor() + defence) * 100;

    public int GetMasterPhysicalAttack() => master.GetPhysicalAttack();

    public int GetMasterMagicalAttack() => master.GetMagicalAttack();

    public int GetMasterMaxHp() => master.GetMaxHp();
}
