using MorvelUtils.Framework;

namespace ClientDataContainer;

/// <summary>The items by race, material and tier, always in the order of the table: battles draw from these lists.</summary>
public sealed class ItemListCacher : Singleton<ItemListCacher>
{
    public Dictionary<RaceType, List<ItemsTemplate>> ItemToRaceMap { get; } = GroupBy(item => item.Race);

    public Dictionary<MaterialType, List<ItemsTemplate>> ItemToMaterialMap { get; } = GroupBy(item => item.Material);

    public Dictionary<ItemTier, List<ItemsTemplate>> ItemToTierMap { get; } = GroupBy(item => item.Tier);

    private static Dictionary<TKey, List<ItemsTemplate>> GroupBy<TKey>(Func<ItemsTemplate, TKey> key) where TKey : notnull =>
        TemplateContainer<ItemsTemplate>.Values.GroupBy(key).ToDictionary(group => group.Key, group => group.ToList());
}
