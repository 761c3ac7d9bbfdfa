/*
 * Computes the unit's stats on demand; nothing is cached, so a change of items, level or buffs
 * shows in the next call. Most stats come in a pair: one method without arguments that uses the
 * unit's own ItemInfo, and one that takes an ItemInfoForBattle, with which other items can be
 * tried. The usual path is the level layer, then stat events where they count, then the items,
 * then buffHolder, then set bonuses and abnormal states. Some set bonuses enter before the buffs
 * and some after, and this must be kept per stat.
 */
using ClientDataContainer;
using GameContents.Battle.Items;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Units;

// How strong the unit is at this moment. Every client has to get the same numbers, so the order of the steps, and where a
// result is cut to a whole number, is part of the rules.
public partial class Unit
{
    /// <summary>What an attack ignores of the target's defence: an amount and a percentage.</summary>
    public readonly record struct DefenceIgnorance(int Dec, int Percentage);

    /// <summary>
    /// The table holds total experience, in rising order, and the first entry above exp decides.
    /// With entries 10 and 30 and a cap of 3, exp 9 gives level 1, 10 gives 2, and 30 passes both
    /// entries and gives 3. A cap of 1 skips the loop.
    /// </summary>
    public int CalculateLevelByExp(int exp)
    {
        // A unit can be built without a battle; the story's highest level is the limit then.
        var cap = battle?.MaxUnitLevel ?? Consts.MaxLevelInStory;
        for (var i = 0; i <= cap - 2; i++)
        {
            if (exp < Consts.ExpPerLevel[i])
                return i + 1;
        }

        return cap;
    }

    /// <summary>
    /// A monster's level is fixed when it is built; its exp plays no part.
    /// </summary>
    public int GetLevelExceptSet() => IsNpc ? npcLevel : CalculateLevelByExp(exp);

    public int GetLevel() => GetLevel(ItemInfo);

    /// <summary>The set bonus may carry a unit past the highest level.</summary>
    public int GetLevel(ItemInfoForBattle itemInfo) => GetLevelExceptSet() + FirstValue(itemInfo.GetMaterialSetInfo(MaterialType.Leather));

    /// <summary>
    /// An inactive set gives 0, so callers can add the result without a check of their own.
    /// </summary>
    private static int FirstValue(ItemSetInfo set) => set.Level >= 1 ? set.Value1 : 0;

    private static int SecondValue(ItemSetInfo set) => set.Level >= 1 ? set.Value2 : 0;

    /// <summary>
    /// Adds the stat of one event times the number of events, for each type that has a stat: 500
    /// with 20 HP per event and 3 events gives 560. A type that was never counted adds 0.
    /// SetStatEventStat keeps one entry per type, so none is counted twice.
    /// </summary>
    public int GetModifiedHpByStatEvent(int value)
    {
        foreach (var (type, perEvent) in statEventBaseStats)
            value += perEvent.Hp * GetStatEventCount(type);
        return value;
    }

    public int GetModifiedMagicalAttackByStatEvent(int value)
    {
        foreach (var (type, perEvent) in statEventBaseStats)
            value += perEvent.MagicalAttack * GetStatEventCount(type);
        return value;
    }

    public int GetMaxHp() => GetMaxHp(ItemInfo);

    /// <summary>
    /// The Light set's first value is added after the buffs, so they do not act on it. Its second
    /// value is a percentage for magical defence.
    /// </summary>
    public int GetMaxHp(ItemInfoForBattle itemInfo)
    {
        var hp = itemInfo.GetHp(GetModifiedHpByStatEvent(GetModifiedHpByLevel(itemInfo)));
        return buffHolder.AdjustBuff(BuffStatType.Hp, hp) + FirstValue(itemInfo.GetMaterialSetInfo(MaterialType.Light));
    }

    public int GetCurrentHp() => stats.Hp.GetCurrent();

    /// <summary>
    /// The cast keeps the division from being cut to a whole number: 50 of 200 gives 0.25 and not
    /// 0.
    /// </summary>
    public double GetCurrentHpRate() => (double)GetCurrentHp() / GetMaxHp();

    public int GetPhysicalAttack() => GetPhysicalAttack(ItemInfo);

    public int GetPhysicalAttack(ItemInfoForBattle itemInfo) => buffHolder.AdjustBuff(
        BuffStatType.PhysicalAttack, itemInfo.GetPhysicalAttack(GetModifiedPhysicalAttackByLevel(itemInfo)));

    public int GetMagicalAttack() => GetMagicalAttack(ItemInfo);

    /// <summary>
    /// Physical attack stops after the buffs; magical attack also takes stat events before the
    /// items and, last, the bonus for absent enemies.
    /// </summary>
    public int GetMagicalAttack(ItemInfoForBattle itemInfo)
    {
        var grown = GetModifiedMagicalAttackByStatEvent(GetModifiedMagicalAttackByLevel(itemInfo));
        var attack = buffHolder.AdjustBuff(BuffStatType.MagicalAttack, itemInfo.GetMagicalAttack(grown));
        var perMissingEnemy = abnormalStateHolder.GetIncreasedMagicAttackForLessEnemies();
        if (perMissingEnemy < 1)
            return attack;

        // Dead enemies and those on another cell count as missing too, because only living ones on
        // the unit's own cell are subtracted.
        var missing = Battle.MaxUnitsInParty - GetEnemyCountOnVorn();
        if (missing < 0)
            Log.AssertAndError($"invalid factor! {missing}");
        // With 10 percent per missing enemy, 2 missing and an attack of 255, this is 120 * 255 /
        // 100 = 306. The fraction is dropped only here, at the end.
        return (int)((100.0 + perMissingEnemy * missing) * attack / 100.0);
    }

    public int GetPhysicalDefence() => GetPhysicalDefence(ItemInfo);

    public int GetPhysicalDefence(ItemInfoForBattle itemInfo)
    {
        var defence = buffHolder.AdjustBuff(
            BuffStatType.PhysicalDefence, itemInfo.GetPhysicalDefence(GetModifiedPhysicalDefenceByLevel(itemInfo)));
        return AdjustDefence(defence, itemInfo.GetRaceSetInfo(RaceType.Giant));
    }

    public int GetMagicalDefence() => GetMagicalDefence(ItemInfo);

    /// <summary>
    /// Giant strengthens physical defence and Light magical defence; the rest of the path is
    /// shared.
    /// </summary>
    public int GetMagicalDefence(ItemInfoForBattle itemInfo) =>
        AdjustDefence(GetBuffedMagicalDefence(itemInfo), itemInfo.GetMaterialSetInfo(MaterialType.Light));

    private int GetBuffedMagicalDefence(ItemInfoForBattle itemInfo) => buffHolder.AdjustBuff(
        BuffStatType.MagicalDefence, itemInfo.GetMagicalDefence(GetModifiedMagicalDefenceByLevel(itemInfo)));

    /// <summary>
    /// Each percentage is cut before the next one starts. A defence of 105 with a set value of 10
    /// becomes 115.5, cut to 115; two enemies at 5 percent each make 126.5, cut to 126. One
    /// combined step would give 127. The gold bonus comes last, so neither percentage raises it.
    /// </summary>
    private int AdjustDefence(int defence, ItemSetInfo set)
    {
        if (set.Level >= 1)
            defence = (int)(((double)set.Value2 + 100.0) * defence / 100.0);
        return AdjustDefenceByEnemies(defence) + GetIncreasedDefenceByGold();
    }

    private int AdjustDefenceByEnemies(int defence)
    {
        var perEnemy = abnormalStateHolder.GetIncreasedDefenceForMoreEnemies();
        return perEnemy > 0 ? (int)(((double)(perEnemy * GetEnemyCountOnVorn()) + 100.0) * defence / 100.0) : defence;
    }

    /// <summary>The unit's own gold, also when its stats are tried with other items.</summary>
    public int GetIncreasedDefenceByGold() => (int)((double)(defenceBonusPercentageFromGold * ItemInfo.GetGold()) / 100.0);

    public int GetCriticalRate() => GetCriticalRate(ItemInfo);

    /// <summary>
    /// The Iron bonus goes in before the buffs, so they act on it as well. Critical damage does the
    /// same with Glass.
    /// </summary>
    public int GetCriticalRate(ItemInfoForBattle itemInfo) => buffHolder.AdjustBuff(
        BuffStatType.CriticalRate,
        itemInfo.GetCriticalRate(GetModifiedCriticalRateByLevel(itemInfo))
        + FirstValue(itemInfo.GetMaterialSetInfo(MaterialType.Iron)));

    public int GetCriticalDamage() => GetCriticalDamage(ItemInfo);

    public int GetCriticalDamage(ItemInfoForBattle itemInfo) => buffHolder.AdjustBuff(
        BuffStatType.CriticalDamage,
        itemInfo.GetCriticalDamage(GetModifiedCriticalDamageByLevel(itemInfo))
        + FirstValue(itemInfo.GetMaterialSetInfo(MaterialType.Glass)));

    public int GetEffectAccuracy() => GetEffectAccuracy(ItemInfo);

    /// <summary>
    /// Both set bonuses stay outside the buffs, and they add up if both sets are active.
    /// </summary>
    public int GetEffectAccuracy(ItemInfoForBattle itemInfo) =>
        buffHolder.AdjustBuff(
            BuffStatType.EffectAccuracy, itemInfo.GetEffectAccuracy(GetModifiedEffectAccuracyByLevel(itemInfo)))
        + FirstValue(itemInfo.GetMaterialSetInfo(MaterialType.Bone))
        + FirstValue(itemInfo.GetMaterialSetInfo(MaterialType.Mithril));

    public int GetEffectResistance() => GetEffectResistance(ItemInfo);

    public int GetEffectResistance(ItemInfoForBattle itemInfo) =>
        buffHolder.AdjustBuff(
            BuffStatType.EffectResistance,
            itemInfo.GetEffectResistance(GetModifiedEffectResistanceByLevel(itemInfo)))
        + FirstValue(itemInfo.GetRaceSetInfo(RaceType.Giant));

    public int GetSpeed() => GetSpeed(ItemInfo);

    public int GetSpeed(ItemInfoForBattle itemInfo)
    {
        var speed = GetBuffedSpeed(itemInfo);
        var gold = itemInfo.GetMaterialSetInfo(MaterialType.Gold);
        // Only the bonus is cut, not the sum: speed 105 with a value of 10 gains 10.5, cut to 10,
        // and gives 115.
        return gold.Level >= 1 ? speed + (int)((double)speed * gold.Value1 / 100.0) : speed;
    }

    private int GetBuffedSpeed(ItemInfoForBattle itemInfo) =>
        buffHolder.AdjustBuff(BuffStatType.Speed, itemInfo.GetSpeed(GetModifiedSpeedByLevel(itemInfo)));

    public DefenceIgnorance GetPhysicalDefenceIgnorance() => GetPhysicalDefenceIgnorance(ItemInfo);

    /// <summary>
    /// The amount takes the usual path through level, items and buffs. The percentage is read from
    /// the buffs directly and joined by the second value of Bone, whose first value raises effect
    /// accuracy; Mithril plays the same double role for magical ignorance.
    /// </summary>
    public DefenceIgnorance GetPhysicalDefenceIgnorance(ItemInfoForBattle itemInfo) => new(
        buffHolder.AdjustBuff(
            BuffStatType.PhysicalDefenceIgnorance,
            itemInfo.GetPhysicalDefenceIgnorance(GetModifiedPhysicalDefenceIgnoranceByLevel(itemInfo))),
        buffHolder.GetBuffPercentageStat(BuffStatType.PhysicalDefenceIgnorance) + SecondValue(itemInfo.GetMaterialSetInfo(MaterialType.Bone)));

    public DefenceIgnorance GetMagicalDefenceIgnorance() => GetMagicalDefenceIgnorance(ItemInfo);

    public DefenceIgnorance GetMagicalDefenceIgnorance(ItemInfoForBattle itemInfo) => new(
        buffHolder.AdjustBuff(
            BuffStatType.MagicalDefenceIgnorance,
            itemInfo.GetMagicalDefenceIgnorance(GetModifiedMagicalDefenceIgnoranceByLevel(itemInfo))),
        buffHolder.GetBuffPercentageStat(BuffStatType.MagicalDefenceIgnorance) + SecondValue(itemInfo.GetMaterialSetInfo(MaterialType.Mithril)));

    /// <summary>Living units of the other party on the unit's own cell.</summary>
    public int GetEnemyCountOnVorn()
    {
        var count = 0;
        foreach (var enemy in GetEnemyParty().Units)
        {
            if (!enemy.IsDead() && enemy.Position.GetX() == Position.GetX())
                count++;
        }

        return count;
    }

    /// <summary>Without the set bonus that the detail popup shows apart.</summary>
    public int GetSpeedWithoutItemSetinfo() => GetBuffedSpeed(ItemInfo);

    /// <summary>Magical defence without what the detail popup shows apart: the set bonus and the gold.</summary>
    public int GetBaseUnitStatDefence() => AdjustDefenceByEnemies(GetBuffedMagicalDefence(ItemInfo));

    /// <summary>
    /// The first active skill with an initial cooldown of at least 1 decides, even if a later one
    /// has a longer one; 0 means that there is none.
    /// </summary>
    public int GetInitialCool() => characterSkillSet.AllActiveSkills.Find(static skill => skill.initialCool >= 1)?.initialCool ?? 0;
}
