using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Residents;

/// <summary>The items of the residents' stored decks. They follow from the hero, so that nothing of them needs to be stored.</summary>
internal static class Equipment
{
    private const int LeftOut = 3; // one of so many items, another one at each level: two equal heroes are rarely equipped alike

    /// <summary>What suits the hero, for as much gold as somebody is good at spending who has led it so far.</summary>
    public static PreparedHero Of(CharacterUpgradedData hero)
    {
        var level = CharacterStatHelper.Instance.GetExternalLevel(hero);
        var gold = Consts.AutoSettingStartingGold;
        var items = new List<AutoSettingItemData>();
        var wanted = TemplateContainer<ItemsTemplate>.Values
            .Where(item => (item.Id + level) % LeftOut != 0 && item.Tier <= ItemTier.Two + ((int)ItemTier.Four * (level - 1) / (Consts.MaxCurrentExternalLevel - 1)))
            .OrderByDescending(item => ItemRecommendationHolder.Instance.GetRecommendationPoint(hero.TemplateId, item.Id, checkMaterial: true));
        foreach (var item in wanted)
        {
            var data = new ItemData(Consts.InvalidItemId, item.Id);
            var price = ItemDataHelper.Instance.GetItemPrice(data, isInFriendShop: false, 1);
            if (items.Count == Consts.MaxItemSlot || price > gold)
                continue;

            gold -= price;
            items.Add(new AutoSettingItemData { Index = items.Count, ItemData = data });
        }

        return new PreparedHero(hero.TemplateId, gold, items, []);
    }
}
