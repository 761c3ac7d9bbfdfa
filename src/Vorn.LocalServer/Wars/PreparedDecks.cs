using ClientDataContainer;
using GameContents.StoredDecks;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Residents;

namespace Vorn.LocalServer.Wars;

/// <summary>The two decks that fight without their player: one attacks, the other is attacked.</summary>
internal static class PreparedDecks
{
    // What a refresh of the shop leaves over when it was free.
    private const int SmallChange = 10;

    /// <summary>Empty when the player has too few heroes.</summary>
    public static List<AutoSettingCharacterData> AttackOf(Player player) => DeckOf(player, Consts.AutoSettingOffenceDeckIndex);

    /// <inheritdoc cref="AttackOf"/>
    public static List<AutoSettingCharacterData> DefenceOf(Player player) => DeckOf(player, Consts.AutoSettingDefenceDeckIndex);

    /// <summary>False when the heroes are not those of the deck, or cost more than there was.</summary>
    /// <param name="isOffense">Null when the client didn't say which deck it is: then its heroes do.</param>
    public static bool TryPrepare(Player player, IReadOnlyList<AutoSettingCharacterData> heroes, bool? isOffense)
    {
        int[] pages = isOffense switch
        {
            true => [Consts.AutoSettingOffenceDeckIndex],
            false => [Consts.AutoSettingDefenceDeckIndex],
            null => [Consts.AutoSettingOffenceDeckIndex, Consts.AutoSettingDefenceDeckIndex],
        };
        foreach (var page in pages)
        {
            if (!DeckOf(player, page).Select(hero => hero.TemplateId).SequenceEqual(heroes.Select(hero => hero.TemplateId)))
                continue;
            if (!heroes.All(IsAffordable))
                return false;

            player.PreparedHeroes[page] = [.. heroes.Select(hero => new PreparedHero(hero.TemplateId, hero.Gold, hero.ItemDatas, hero.ItemDatasInWarehouse))];
            return true;
        }

        return false;
    }

    private static List<AutoSettingCharacterData> DeckOf(Player player, int page)
    {
        var chosen = player.Decks.Find(deck => deck.Index == page)?.Characters ?? player.Decks[0].Characters;
        var strongest = player.Heroes.OrderByDescending(hero => hero.IncreasedExp).Select(hero => hero.TemplateId);
        var heroes = chosen.Where(id => id != -1).Concat(strongest).Distinct().Take(StoredDeck.Heroes).Select(player.FindHero).OfType<CharacterUpgradedData>().ToList();
        if (heroes.Count < StoredDeck.Heroes)
            return [];

        var prepared = player.IsComputer ? heroes.ConvertAll(Equipment.Of) : player.PreparedHeroes.GetValueOrDefault(page);
        return heroes.ConvertAll(hero => Show(hero, prepared));
    }

    private static AutoSettingCharacterData Show(CharacterUpgradedData hero, List<PreparedHero>? prepared)
    {
        var equipment = prepared?.Find(known => known.TemplateId == hero.TemplateId);
        if (equipment?.Items.Concat(equipment.ItemsInWarehouse).All(item => IsItem(item.ItemData)) == false)
            equipment = null; // forged, when nobody looked so closely yet
        return new AutoSettingCharacterData
        {
            TemplateId = hero.TemplateId,
            Skins = hero.Skins,
            Skills = SkillsInOrder(hero),
            IncreasedExp = hero.IncreasedExp,
            Gold = equipment?.Gold ?? Consts.AutoSettingStartingGold,
            ItemDatas = equipment?.Items ?? [],
            ItemDatasInWarehouse = equipment?.ItemsInWarehouse ?? [],
        };
    }

    // A battle takes the skills in this order, and only those that the hero carries.
    private static List<CharacterSkill> SkillsInOrder(CharacterUpgradedData hero) =>
        [.. hero.SkillAlignmentInfo.SkillTemplateIds.Where(id => id != -1).Select(id => new CharacterSkill(id, true))];

    private static bool IsAffordable(AutoSettingCharacterData hero)
    {
        var items = hero.ItemDatas.Concat(hero.ItemDatasInWarehouse).Select(item => item.ItemData).ToList();
        return hero.Gold >= 0
            && hero.ItemDatas.Count <= Consts.MaxItemSlot && hero.ItemDatasInWarehouse.Count <= Consts.MaxItemInWarehouse
            && items.TrueForAll(IsItem)
            && hero.Gold + items.Sum(item => (long)ItemDataHelper.Instance.GetItemPrice(item, isInFriendShop: false, 1)) <= Consts.AutoSettingStartingGold + SmallChange;
    }

    /// <summary>As bought, or combined: two equal items become one, which takes in another of their own tier. That can be done twice.</summary>
    private static bool IsItem(ItemData item)
    {
        var template = TemplateContainer<ItemsTemplate>.Find(item.TID);
        return !template.IsInvalid() && item switch
        {
            { TID2: -1 } => item is { TID3: -1, TID32: -1 },
            { TID3: -1 } => item.TID32 == -1 && IsOfTier(item.TID2),
            _ => IsOfTier(item.TID2) && IsOfTier(item.TID3) && IsOfTier(item.TID32),
        };

        bool IsOfTier(int part) => ItemListCacher.Instance.ItemToTierMap[template.Tier].Exists(known => known.Id == part);
    }
}
