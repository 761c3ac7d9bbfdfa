using ClientDataContainer;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Items;

// Wearing different items of one race or one material unlocks that set's bonus, step by step.
public sealed partial class ItemInfoForBattle
{
    /// <summary>Steps by <see cref="RaceType"/>, the highest first. What the values mean is up to the code that reads them.</summary>
    public static readonly ItemSetInfo[][] RaceSetLevelChecker =
    [
        /* Human */  [new(6, 2, 250, 0), new(3, 1, 100, 0)],
        /* Elf */    [new(6, 2, 250, 0), new(3, 1, 100, 0)],
        /* Orc */    [new(6, 2, 12, 0), new(3, 1, 5, 0)],
        /* Undead */ [new(6, 3, 100, 0), new(4, 2, 50, 0), new(2, 1, 20, 0)],
        /* Giant */  [new(6, 3, 70, 160), new(4, 2, 45, 105), new(2, 1, 20, 50)],
        /* Dragon */ [new(6, 3, 50, 0), new(4, 2, 32, 0), new(2, 1, 15, 0)],
        /* Demon */  [new(6, 2, 5, 0), new(3, 1, 2, 0)],
        /* Angel */  [new(6, 2, 1, 0), new(3, 1, 1, 0)],
    ];

    /// <summary>Steps by <see cref="MaterialType"/>, the highest first.</summary>
    public static readonly ItemSetInfo[][] MaterialSetLevelChecker =
    [
        /* Glass */   [new(6, 3, 120, 0), new(4, 2, 70, 0), new(2, 1, 30, 0)],
        /* Wood */    [new(6, 2, 45, 0), new(3, 1, 20, 0)],
        /* Leather */ [new(6, 3, 4, 0), new(4, 2, 2, 0), new(2, 1, 1, 0)],
        /* Iron */    [new(6, 3, 60, 0), new(4, 2, 35, 0), new(2, 1, 15, 0)],
        /* Gold */    [new(6, 3, 60, 0), new(4, 2, 35, 0), new(2, 1, 15, 0)],
        /* Light */   [new(6, 3, 1800, 160), new(4, 2, 1100, 105), new(2, 1, 500, 50)],
        /* Bone */    [new(6, 3, 60, 100), new(4, 2, 40, 60), new(2, 1, 20, 30)],
        /* Mithril */ [new(6, 3, 60, 100), new(4, 2, 40, 60), new(2, 1, 20, 30)],
    ];

    /// <summary>The set as this unit has it: all zero when its player has not unlocked the race yet.</summary>
    public ItemSetInfo GetRaceSetInfo(RaceType race) =>
        Worn.CountOf(race) is > 0 and var count && master.GetRaces().Contains(race) ? Reached(RaceSetLevelChecker[(int)race], count) : default;

    /// <inheritdoc cref="GetRaceSetInfo(RaceType)"/>
    public ItemSetInfo GetMaterialSetInfo(MaterialType material) =>
        Worn.CountOf(material) is > 0 and var count && master.GetMaterials().Contains(material) ? Reached(MaterialSetLevelChecker[(int)material], count) : default;

    public static ItemSetInfo GetRaceSetInfo(List<ItemData> items, RaceType race) =>
        Reached(RaceSetLevelChecker[(int)race], new WornItems().Count(items).CountOf(race));

    public static ItemSetInfo GetMaterialSetInfo(List<ItemData> items, MaterialType material) =>
        Reached(MaterialSetLevelChecker[(int)material], new WornItems().Count(items).CountOf(material));

    private static ItemSetInfo Reached(ItemSetInfo[] steps, int count)
    {
        foreach (var step in steps)
        {
            if (step.MatchCount <= count)
                return step with { MatchCount = count };
        }

        return new ItemSetInfo(count, 0, 0, 0);
    }

    public static int GetCombinationRaceMaxMatchCount(RaceType race) =>
        RaceSetLevelChecker[(int)race].Select(step => step.MatchCount).DefaultIfEmpty().Max();

    public static int GetCombinationMaterialMaxMatchCount(MaterialType material) =>
        MaterialSetLevelChecker[(int)material].Select(step => step.MatchCount).DefaultIfEmpty().Max();

    /// <summary>The largest step that a count reaches.</summary>
    public static (bool Found, int MatchCount) GetActiveMatchLevel(IReadOnlyCollection<ItemSetInfo> steps, int currentMatchCount)
    {
        var reached = steps.Where(step => step.MatchCount <= currentMatchCount).Select(step => step.MatchCount).DefaultIfEmpty().Max();
        return (reached > 0, reached);
    }
}
