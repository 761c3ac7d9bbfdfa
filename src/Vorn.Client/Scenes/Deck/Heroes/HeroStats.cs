/*
 * Works out the values that the hero screens list, each for now and for the next grade. Of walks
 * through All, asks CharacterStatHelper for the hero's own value by Type, and adds the same value,
 * taken by Read, from each source of additions. The result has the order of All.
 */
using ClientDataContainer;
using ClientDataContainer.Interfaces;
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;
using static ClientDataContainer.CharacterStatHelper;
using static Vorn.Client.UI.StringsHelper;

namespace Vorn.Client;

/// <summary>One value of a hero, and what the next grade makes of it.</summary>
public readonly record struct HeroStat(StatLabelType Label, int Value, int Next)
{
    /// <summary>
    /// Also false at the last grade, where Of sets Next to the present value.
    /// </summary>
    public bool Grows => Next != Value;

    public string Name => GetStatLabel(Label);
}

/// <summary>The twelve values of a hero, with all that skins and the account's level add.</summary>
public static class HeroStats
{
    /// <summary>In the order in which every screen lists them.</summary>
    public static readonly Kind[] All =
    [
        new(StatLabelType.HP, StatisticsType.HealthPoint, static stats => stats.Hp),
        new(StatLabelType.SPD, StatisticsType.Speed, static stats => stats.Speed),
        new(StatLabelType.PAK, StatisticsType.PhysicalAttack, static stats => stats.PhysicalAttack),
        new(StatLabelType.MAK, StatisticsType.MagicAttack, static stats => stats.MagicalAttack),
        new(StatLabelType.PDEF, StatisticsType.PhysicalDefense, static stats => stats.PhysicalDefence),
        new(StatLabelType.MDEF, StatisticsType.MagicDefense, static stats => stats.MagicalDefence),
        new(StatLabelType.PDI, StatisticsType.PhysicalPenetration, static stats => stats.PhysicalDefenceIgnorance),
        new(StatLabelType.MDI, StatisticsType.MagicPenetration, static stats => stats.MagicalDefenceIgnorance),
        new(StatLabelType.CRIR, StatisticsType.CriticalRate, static stats => stats.CriticalRate),
        new(StatLabelType.CRID, StatisticsType.CriticalDamage, static stats => stats.CriticalDamage),
        new(StatLabelType.CCA, StatisticsType.CrowdControlHit, static stats => stats.EffectAccuracy),
        new(StatLabelType.CCR, StatisticsType.CrowdControlResistance, static stats => stats.EffectResistance),
    ];

    public static HeroStat[] Of(CharacterUpgradedData hero)
    {
        var (values, levels) = (CharacterStatHelper.Instance, AccountLevelHelper.Instance);
        var accountLevel = levels.GetAccountLevel(UserInfo.Instance.CharacterUpgradedDatas);
        // Gathered once for all kinds. The account's level comes from all the player's heroes, so
        // raising another hero can change this one's values.
        List<IUnitBaseStats> additions = [.. values.GetAdditionalStats(hero), levels.GetStatByAccountLevel(accountLevel)];
        return Array.ConvertAll(All, kind =>
        {
            // The additions count on both sides, so the difference is the grade's alone: 100 now,
            // 120 next and 15 added give 115 and 135. With a next of 0 both are 115.
            var (value, next, addition) = (values.GetCurrentStatistics(kind.Type, hero), values.GetNextStatistics(kind.Type, hero), additions.Sum(kind.Read));
            return new HeroStat(kind.Label, value + addition, (next == 0 ? value : next) + addition); // 0: there is no next grade
        });
    }

    /// <summary>
    /// Type and Read must mean the same value, as their results are added together under Label.
    /// </summary>
    public sealed record Kind(StatLabelType Label, StatisticsType Type, Func<IUnitBaseStats, int> Read);
}
