/*
 * Merges equal items and answers questions about it. AddItem calls TryCombineItem, which looks for
 * a partner, lets CombineItem raise one of the two and remove the other, and repeats this with the
 * result. Items are changed in place, and the new templates come from seeded random streams, so
 * the number and order of draws decide what a player gets.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Items;

// Two equal items of one level become one of the next.
public sealed partial class ItemInfoForBattle
{
    /// <summary>
    /// Meant for an item not yet held, such as an offer: HoldsEqual doesn't compare references, so
    /// a held item would match itself.
    /// </summary>
    public bool CanCombine(ItemData item, bool checkJustInventory)
    {
        if (item.GetLevel() >= Consts.MaxItemLevel)
            return false;

        return HoldsEqual(GetItemDatasInInventory(), item)
            || (!checkJustInventory && HoldsEqual(GetItemDatasInWarehouse(), item));
    }

    private static bool HoldsEqual(List<ItemData> items, ItemData item)
    {
        foreach (var held in items)
        {
            if (AreEqual(held, item))
                return true;
        }

        return false;
    }

    /// <summary>
    /// Only the base template and the level count. Two level 2 items with different TID2 are still
    /// equal.
    /// </summary>
    private static bool AreEqual(ItemData one, ItemData other) => one.TID == other.TID && one.GetLevel() == other.GetLevel();

    /// <summary>Merges the item with an equal one, and the result with its equal, as long as there is one.</summary>
    public bool TryCombineItem(ItemData item, bool forPrecalculation)
    {
        if (item.GetLevel() >= Consts.MaxItemLevel)
            return false;

        // The inventory is searched before the warehouse, so a worn partner is used up or raised
        // first.
        var partner = FindPartner(GetItemDatasInInventory(), item) ?? FindPartner(GetItemDatasInWarehouse(), item);
        if (partner is null || CombineItem(item, partner, forPrecalculation) is not { } combined)
            return false;

        // The result of the repeat is dropped, since one merge is enough for true. It ends because
        // the level rises each time: with a level 1 and a level 2 item held, a new level 1 item
        // makes a 2, and the two 2s make a 3.
        TryCombineItem(combined, forPrecalculation);
        return true;
    }

    private static ItemData? FindPartner(List<ItemData> items, ItemData item)
    {
        // The item may already be in the list, as AddItem stores it before merging, so it must not
        // be its own partner.
        foreach (var held in items)
        {
            if (!ReferenceEquals(held, item) && AreEqual(held, item))
                return held;
        }

        return null;
    }

    /// <summary>One of the two grows, the other is used up.</summary>
    public ItemData? CombineItem(ItemData item1, ItemData item2, bool forPrecalculation)
    {
        if (ChooseSurvivor(item1, item2) is not { } survivor)
        {
            Log.AssertAndError($"invalid case! 존재하지 않는 아이템을 결합하려 함 {item1.Id} {item2.Id}");
            return null;
        }

        // Trials draw from a stream of their own, or looking at an offer would change what a purchase brings.
        var random = forPrecalculation ? master.GetRandomGeneratorForPrecalcuation() : master.GetRandomGeneratorForCombine();
        var consumed = ReferenceEquals(survivor, item1) ? item2 : item1;
        // Has to come before the other item is touched, because it reads that item's level and
        // TID2. On null nothing has been removed or announced.
        if (GetLevelUpItemByCombination(survivor, consumed, random) is null)
            return null;

        if (!forPrecalculation)
            master.ProcessItemCombinedEvent(survivor);

        consumed.RemoveByCombination();
        // An item taken in while everything was full is in neither container; the choice then
        // falls to the warehouse.
        var container = itemInfo.ItemDatas.Contains(consumed.Id) ? itemInfo.ItemDatas : itemInfo.ItemDatasInWarehouse;
        container.Remove(consumed);
        return survivor;
    }

    /// <summary>A worn item stays before a stored one, an earlier slot before a later one: what the player sees keeps its place.</summary>
    private ItemData? ChooseSurvivor(ItemData item1, ItemData item2)
    {
        // Slots are found by id, and -1 means not there. Worn slots 4 and 1 keep item2; slot 2
        // against -1 keeps item1. Two items with one id give the same slot, and then item2 stays.
        var worn1 = GetInventoryIndex(item1);
        var worn2 = GetInventoryIndex(item2);
        if (worn1 >= 0)
            return worn2 < 0 || worn1 < worn2 ? item1 : item2;
        if (worn2 >= 0)
            return item2;

        var stored1 = GetWarehouseIndex(item1);
        var stored2 = GetWarehouseIndex(item2);
        if (stored1 >= 0)
            return stored2 < 0 || stored1 < stored2 ? item1 : item2;
        return stored2 >= 0 ? item2 : null;
    }

    public int GetInventoryIndex(ItemData item) => IndexOfId(GetItemDatasInInventory(), item.Id);

    public int GetWarehouseIndex(ItemData item) => IndexOfId(GetItemDatasInWarehouse(), item.Id);

    private static int IndexOfId(List<ItemData> items, int id)
    {
        for (var slot = 0; slot < items.Count; slot++)
        {
            if (items[slot].Id == id)
                return slot;
        }

        return -1;
    }

    /// <summary>Raises the first item by one level, with new templates of its own tier. One draw.</summary>
    public static ItemData? GetLevelUpItemByCombination(
        ItemData itemToLevelUp, ItemData itemToRemoved, RandomGeneratorByFixedSeed random)
    {
        var level = itemToLevelUp.GetLevel();
        // Refused before any draw, so the random stream doesn't move.
        if (level != itemToRemoved.GetLevel())
        {
            Log.AssertAndError("invalid level!");
            return null;
        }

        var tier = TemplateContainer<ItemsTemplate>.Find(itemToLevelUp.TID).Tier;
        switch (level)
        {
            case 1:
                itemToLevelUp.TID2 = GetRandomItemsTemplateByTier(tier, random).Id;
                return itemToLevelUp;
            case 2:
                // A level 3 item keeps its own TID and TID2, takes over the TID2 of the used-up
                // item and draws only TID32.
                itemToLevelUp.TID3 = itemToRemoved.TID2;
                itemToLevelUp.TID32 = GetRandomItemsTemplateByTier(tier, random).Id;
                return itemToLevelUp;
            default:
                Log.AssertAndError("do not enter here!");
                return null;
        }
    }

    public static ItemsTemplate GetRandomItemsTemplateByTier(ItemTier tier, RandomGeneratorByFixedSeed random)
    {
        var templates = ItemListCacher.Instance.ItemToTierMap[tier];
        // The same seed gives the same item only while the templates of a tier keep their number
        // and order.
        return templates[random.GetRandom(templates.Count)];
    }

    public bool HaveThreeLevelItem(int templateId) =>
        HoldsThreeLevelItem(GetItemDatasInInventory(), templateId) || HoldsThreeLevelItem(GetItemDatasInWarehouse(), templateId);

    private static bool HoldsThreeLevelItem(List<ItemData> items, int templateId)
    {
        foreach (var item in items)
        {
            // Looks at the base template only; templates gained by combining don't count.
            if (item.TID == templateId && item.GetLevel() == Consts.MaxItemLevel)
                return true;
        }

        return false;
    }
}
