/*
 * Splits a unit's numbers into layers, so that each can be read on its own: what the owned skins
 * add, what is settled before the battle, and what the levels of this game add. The first two are
 * read straight from skinStats and externalStats, which the constructor fills; externalStats
 * already contains skinStats, so the two must not be summed. The third goes through Grown, which
 * asks GetLevel for the level that the given items produce. Its results are where GetMaxHp,
 * GetSpeed and the other stat methods start, before items, buffs and set bonuses are applied.
 */
using GameContents.Battle.Items;

namespace GameContents.Battle.Units;

// What a hero's numbers are made of, layer by layer.
public partial class Unit
{
    /// <summary>
    /// The constructor adds up the Stat of every entry in skins, so this is the total of all owned
    /// skins and not the share of the one that is worn. GetModifiedHpByExternalLevels includes it
    /// already; adding the two would count the skins twice.
    /// </summary>
    public int GetSkinHp() => skinStats.Hp;

    /// <summary>
    /// The ThreeRound special trades go into externalStats only, after the skins were added, so the
    /// skin numbers stay free of them.
    /// </summary>
    public int GetSkinSpeed() => skinStats.Speed;

    public int GetSkinPhysicalAttack() => skinStats.PhysicalAttack;

    public int GetSkinMagicalAttack() => skinStats.MagicalAttack;

    public int GetSkinPhysicalDefence() => skinStats.PhysicalDefence;

    public int GetSkinMagicalDefence() => skinStats.MagicalDefence;

    /// <summary>
    /// AddSpecialTrades has no entry for the two critical stats, so no special trade is mixed into
    /// their external numbers either.
    /// </summary>
    public int GetSkinCriticalRate() => skinStats.CriticalRate;

    public int GetSkinCriticalDamage() => skinStats.CriticalDamage;

    public int GetSkinEffectAccuracy() => skinStats.EffectAccuracy;

    public int GetSkinEffectResistance() => skinStats.EffectResistance;

    /// <summary>
    /// The two ignorance stats are the amount part only. The percentage part of a DefenceIgnorance
    /// takes nothing from these layers; it comes from buffs and item sets.
    /// </summary>
    public int GetSkinPhysicalDefenceIgnorance() => skinStats.PhysicalDefenceIgnorance;

    public int GetSkinMagicalDefenceIgnorance() => skinStats.MagicalDefenceIgnorance;

    /// <summary>At level 1, with everything that is settled before the battle.</summary>
    public int GetModifiedHpByExternalLevels() => externalStats.Hp;

    /// <inheritdoc cref="GetModifiedHpByExternalLevels"/>
    public int GetModifiedSpeedByExternalLevels() => externalStats.Speed;

    /// <inheritdoc cref="GetModifiedHpByExternalLevels"/>
    public int GetModifiedPhysicalAttackByExternalLevels() => externalStats.PhysicalAttack;

    /// <inheritdoc cref="GetModifiedHpByExternalLevels"/>
    public int GetModifiedMagicalAttackByExternalLevels() => externalStats.MagicalAttack;

    /// <inheritdoc cref="GetModifiedHpByExternalLevels"/>
    public int GetModifiedPhysicalDefenceByExternalLevels() => externalStats.PhysicalDefence;

    /// <inheritdoc cref="GetModifiedHpByExternalLevels"/>
    public int GetModifiedMagicalDefenceByExternalLevels() => externalStats.MagicalDefence;

    /// <inheritdoc cref="GetModifiedHpByExternalLevels"/>
    public int GetModifiedCriticalRateByExternalLevels() => externalStats.CriticalRate;

    /// <inheritdoc cref="GetModifiedHpByExternalLevels"/>
    public int GetModifiedCriticalDamageByExternalLevels() => externalStats.CriticalDamage;

    /// <inheritdoc cref="GetModifiedHpByExternalLevels"/>
    public int GetModifiedEffectAccuracyByExternalLevels() => externalStats.EffectAccuracy;

    /// <inheritdoc cref="GetModifiedHpByExternalLevels"/>
    public int GetModifiedEffectResistanceByExternalLevels() => externalStats.EffectResistance;

    /// <inheritdoc cref="GetModifiedHpByExternalLevels"/>
    public int GetModifiedPhysicalDefenceIgnoranceByExternalLevels() => externalStats.PhysicalDefenceIgnorance;

    /// <inheritdoc cref="GetModifiedHpByExternalLevels"/>
    public int GetModifiedMagicalDefenceIgnoranceByExternalLevels() => externalStats.MagicalDefenceIgnorance;

    /// <summary>With the levels of this game, also those that the given items bring.</summary>
    public int GetModifiedHpByLevel(ItemInfoForBattle itemInfo) => Grown(externalStats.Hp, levelUpStats.Hp, itemInfo);

    /// <inheritdoc cref="GetModifiedHpByLevel"/>
    public int GetModifiedSpeedByLevel(ItemInfoForBattle itemInfo) => Grown(externalStats.Speed, levelUpStats.Speed, itemInfo);

    /// <inheritdoc cref="GetModifiedHpByLevel"/>
    public int GetModifiedPhysicalAttackByLevel(ItemInfoForBattle itemInfo) => Grown(externalStats.PhysicalAttack, levelUpStats.PhysicalAttack, itemInfo);

    /// <inheritdoc cref="GetModifiedHpByLevel"/>
    public int GetModifiedMagicalAttackByLevel(ItemInfoForBattle itemInfo) => Grown(externalStats.MagicalAttack, levelUpStats.MagicalAttack, itemInfo);

    /// <inheritdoc cref="GetModifiedHpByLevel"/>
    public int GetModifiedPhysicalDefenceByLevel(ItemInfoForBattle itemInfo) => Grown(externalStats.PhysicalDefence, levelUpStats.PhysicalDefence, itemInfo);

    /// <inheritdoc cref="GetModifiedHpByLevel"/>
    public int GetModifiedMagicalDefenceByLevel(ItemInfoForBattle itemInfo) => Grown(externalStats.MagicalDefence, levelUpStats.MagicalDefence, itemInfo);

    /// <inheritdoc cref="GetModifiedHpByLevel"/>
    public int GetModifiedCriticalRateByLevel(ItemInfoForBattle itemInfo) => Grown(externalStats.CriticalRate, levelUpStats.CriticalRate, itemInfo);

    /// <inheritdoc cref="GetModifiedHpByLevel"/>
    public int GetModifiedCriticalDamageByLevel(ItemInfoForBattle itemInfo) => Grown(externalStats.CriticalDamage, levelUpStats.CriticalDamage, itemInfo);

    /// <inheritdoc cref="GetModifiedHpByLevel"/>
    public int GetModifiedEffectAccuracyByLevel(ItemInfoForBattle itemInfo) => Grown(externalStats.EffectAccuracy, levelUpStats.EffectAccuracy, itemInfo);

    /// <inheritdoc cref="GetModifiedHpByLevel"/>
    public int GetModifiedEffectResistanceByLevel(ItemInfoForBattle itemInfo) => Grown(externalStats.EffectResistance, levelUpStats.EffectResistance, itemInfo);

    /// <inheritdoc cref="GetModifiedHpByLevel"/>
    public int GetModifiedPhysicalDefenceIgnoranceByLevel(ItemInfoForBattle itemInfo) => Grown(externalStats.PhysicalDefenceIgnorance, levelUpStats.PhysicalDefenceIgnorance, itemInfo);

    /// <inheritdoc cref="GetModifiedHpByLevel"/>
    public int GetModifiedMagicalDefenceIgnoranceByLevel(ItemInfoForBattle itemInfo) => Grown(externalStats.MagicalDefenceIgnorance, levelUpStats.MagicalDefenceIgnorance, itemInfo);

    /// <summary>
    /// One level is taken off before multiplying, so level 1 gives the external number unchanged:
    /// 500 with 40 per level is 500 at level 1 and 500 + 40 * 5 = 700 at level 6. The level depends
    /// on the given items, so a Leather set in them raises every stat that passes through here,
    /// also when the items are only being tried on.
    /// </summary>
    private int Grown(int external, int perLevel, ItemInfoForBattle itemInfo) => external + perLevel * (GetLevel(itemInfo) - 1);
}
