/*
 * Scores how well an item suits a hero, from the item's tier, stats, race and, if asked, material.
 * The constructor first turns the recommendation records into one set of point maps per hero, then
 * scores all items for each playable hero to store an average. GetRecommendationPoint reads the
 * point maps and GetAverageRecommendationPoint the stored averages. The templates must be loaded
 * before the first use, as both maps are filled only once.
 */
using ClientDataContainer.Interfaces;
using MorvelUtils.Framework;
using MorvelUtils.Log;

namespace ClientDataContainer;

/// <summary>How well items suit heroes.</summary>
public sealed class ItemRecommendationHolder : Singleton<ItemRecommendationHolder>
{
    public const int MinimumRecommendablePoint = 5;

    private readonly Dictionary<int, Points> pointsOfHeroes = [];
    private readonly Dictionary<int, int> averageMap = [];

    public ItemRecommendationHolder()
    {
        foreach (var record in TemplateContainer<CharactersRecommendationTemplate>.Values)
        {
            // TryAdd keeps the first record of a hero and ignores later ones.
            pointsOfHeroes.TryAdd(record.CharacterRef.Id, new Points(
                ToMap(record.Stat, stat => stat.Type, stat => stat.Point),
                ToMap(record.Race, race => race.Type, race => race.Point),
                ToMap(record.Material, material => material.Type, material => material.Point)));
        }

        var items = TemplateContainer<ItemsTemplate>.Values;
        // Has to come after the loop above, because GetRecommendationPoint reads pointsOfHeroes.
        // The average is a whole number, rounded towards zero, and items that fail to score count
        // as 0 in it. Math.Max avoids a division by zero when there are no items.
        foreach (var hero in PlayableCharacterListHolder.Instance.PlayableCharacters)
            averageMap.Add(hero.Id, items.Sum(item => GetRecommendationPoint(hero.Id, item.Id, true)) / Math.Max(items.Count, 1));
    }

    public int GetRecommendationPoint(int characterTemplateId, int itemTemplateId, bool checkMaterial)
    {
        var item = TemplateContainer<ItemsTemplate>.Find(itemTemplateId);
        if (item.IsInvalid())
        {
            Log.AssertAndError($"invalid itemdata! {itemTemplateId}");
            return 0;
        }

        if (!pointsOfHeroes.TryGetValue(characterTemplateId, out var points))
        {
            Log.AssertAndError($"statmap has no template id {characterTemplateId}");
            return 0;
        }

        // For a tier of value 3, one stat worth 4, a race worth 2 and a material worth 1, the
        // score is 2 * 3 + 3 * 4 + 2 + 1 = 21.
        var score = 2 * (int)item.Tier;
        var stats = GetExistingStatsFromUnitBaseStats(item);
        var weight = stats.Count switch // few stats mean high ones
        {
            1 => 3,
            2 => 2,
            _ => 1,
        };
        foreach (var stat in stats)
        {
            // A missing point entry drops the whole score to 0 instead of returning the part
            // summed so far; race and material below follow the same rule.
            if (!points.Stats.TryGetValue(stat, out var statPoint))
            {
                Log.AssertAndError($"stat has no value {stat} {itemTemplateId}");
                return 0;
            }

            score += weight * statPoint;
        }

        if (!points.Races.TryGetValue(item.Race, out var racePoint))
        {
            Log.AssertAndError($"no race {item.Race} - {itemTemplateId}");
            return 0;
        }

        score += racePoint;
        // The stored averages include the material, so a score made without it is on a lower scale
        // wherever materials have positive points.
        if (!checkMaterial)
            return score;

        if (!points.Materials.TryGetValue(item.Material, out var materialPoint))
        {
            Log.AssertAndError($"no material {item.Material} - {itemTemplateId}");
            return 0;
        }

        return score + materialPoint;
    }

    /// <summary>The hero's score over all items: only better ones are worth a hint.</summary>
    public int GetAverageRecommendationPoint(int characterTemplateId)
    {
        if (averageMap.TryGetValue(characterTemplateId, out var average))
            return average;

        Log.AssertAndError($"invalid request! {characterTemplateId}");
        return 0;
    }

    /// <summary>
    /// Lists the stats above zero, in a fixed order; zero and negative values are left out. The
    /// length of the list sets the weight in GetRecommendationPoint, so a stat added here can also
    /// lower the weight of the others.
    /// </summary>
    public List<StatType> GetExistingStatsFromUnitBaseStats(IUnitBaseStats stats)
    {
        var existing = new List<StatType>();
        AddIfAny(stats.Hp, StatType.Hp);
        AddIfAny(stats.PhysicalAttack, StatType.PhysicalAttack);
        AddIfAny(stats.MagicalAttack, StatType.MagicalAttack);
        AddIfAny(stats.PhysicalDefence, StatType.PhysicalDefence);
        AddIfAny(stats.MagicalDefence, StatType.MagicalDefence);
        AddIfAny(stats.Speed, StatType.Speed);
        AddIfAny(stats.CriticalRate, StatType.CriticalRate);
        AddIfAny(stats.CriticalDamage, StatType.CriticalDamage);
        AddIfAny(stats.EffectAccuracy, StatType.EffectAccuracy);
        AddIfAny(stats.EffectResistance, StatType.EffectResistance);
        AddIfAny(stats.PhysicalDefenceIgnorance, StatType.PhysicalDefenceIgnorance);
        AddIfAny(stats.MagicalDefenceIgnorance, StatType.MagicalDefenceIgnorance);
        return existing;

        void AddIfAny(int value, StatType type)
        {
            if (value > 0)
                existing.Add(type);
        }
    }

    /// <summary>
    /// ToDictionary throws on a repeated key, so DistinctBy first keeps only the earliest entry of
    /// each type.
    /// </summary>
    private static Dictionary<TKey, int> ToMap<TEntry, TKey>(List<TEntry> entries, Func<TEntry, TKey> key, Func<TEntry, int> point) where TKey : notnull =>
        entries.DistinctBy(key).ToDictionary(key, point);

    private sealed record Points(Dictionary<StatType, int> Stats, Dictionary<RaceType, int> Races, Dictionary<MaterialType, int> Materials);
}
