using ClientDataContainer;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Items;

/// <summary>
/// The items and gold of one unit during a battle. It works on the hero's own <see cref="ItemInfo"/>, so what is bought in
/// one round is still there in the next. The records are shared objects: an item that moves keeps being the same object.
/// </summary>
public sealed partial class ItemInfoForBattle
{
    public const int MaxCriticalRateIncreasable = 100;
    public const int MaxCriticalDamageIncreasableByItem = 350;

    private readonly ItemInfo itemInfo;
    private Unit master = null!; // the unit takes possession while it is built

    /// <param name="check">Refuse a record that wears an item without a template; the unit then starts with nothing.</param>
    public ItemInfoForBattle(ItemInfo? itemInfo, bool check)
    {
        if (check && itemInfo is not null)
        {
            foreach (var item in itemInfo.ItemDatas.GetValues())
            {
                if (!TemplateContainer<ItemsTemplate>.Find(item.TID).IsInvalid())
                    continue;

                Log.AssertAndError($"invalid gear template {item.TID}");
                itemInfo = null;
                break;
            }
        }

        this.itemInfo = itemInfo ?? new ItemInfo();
    }

    public ItemInfo GetItemInfo() => itemInfo;

    public void SetMaster(Unit unit) => master = unit;

    /// <summary>For trial calculations: own containers with copied items, no shop, no gold, the same owner.</summary>
    public ItemInfoForBattle Copy() => new(itemInfo.Copy(), check: false) { master = master };

    /// <summary>The live list, in slot order.</summary>
    public List<ItemData> GetItemDatasInInventory() => itemInfo.ItemDatas.GetValues();

    /// <inheritdoc cref="GetItemDatasInInventory"/>
    public List<ItemData> GetItemDatasInWarehouse() => itemInfo.ItemDatasInWarehouse.GetValues();

    /// <inheritdoc cref="GetItemDatasInInventory"/>
    public List<ItemData> GetItemDatasInShop() => itemInfo.ItemDatasInShop.GetValues();

    public void SetShopItems(List<ItemData> items)
    {
        var shop = itemInfo.ItemDatasInShop;
        shop.Clear();
        foreach (var item in items)
        {
            if (!shop.TryAdd(item, false))
                Log.AssertAndError("what...");
        }
    }

    public void ClearShop() => itemInfo.ItemDatasInShop.Clear();

    /// <summary>Also when the shop is full. Then the item comes into sight as soon as another is bought.</summary>
    public void AddItemToShopByTutorial(ItemData item) => itemInfo.ItemDatasInShop.TryAdd(item, canExceedMax: true);

    public void ClearInventoryAndWarehouse()
    {
        itemInfo.ItemDatas.Clear();
        itemInfo.ItemDatasInWarehouse.Clear();
    }

    private bool InventoryHasRoom => itemInfo.ItemDatas.Count() < Consts.MaxItemSlot;

    private bool WarehouseHasRoom => itemInfo.ItemDatasInWarehouse.Count() < Consts.MaxItemInWarehouse;

    public bool CanAdd(ItemData item) => InventoryHasRoom || WarehouseHasRoom || CanCombine(item, checkJustInventory: false);

    /// <summary>
    /// Puts the item where there is room, the inventory first, and merges it with an equal one. With everything full it is
    /// still taken when it merges at once.
    /// </summary>
    /// <param name="forPrecalculation">A trial on a copy: ids don't count, the inventory may overflow, nobody is told.</param>
    public ItemAddedResult AddItem(ItemData item, bool forPrecalculation)
    {
        if (!forPrecalculation)
        {
            if (itemInfo.ItemDatas.Contains(item.Id))
            {
                Log.Error($"duplicated item! {item.Id}");
                return ItemAddedResult.Failure;
            }

            master.ItemController.NoticeInvenChanged();
        }

        if (InventoryHasRoom)
        {
            itemInfo.ItemDatas.TryAdd(item, forPrecalculation);
            return TryCombineItem(item, forPrecalculation) ? ItemAddedResult.AddAsCombined : ItemAddedResult.ToInventory;
        }

        if (forPrecalculation)
        {
            itemInfo.ItemDatas.TryAdd(item, true);
            return ItemAddedResult.ToInventory;
        }

        if (WarehouseHasRoom)
        {
            itemInfo.ItemDatasInWarehouse.TryAdd(item, false);
            return TryCombineItem(item, forPrecalculation) ? ItemAddedResult.AddAsCombined : ItemAddedResult.ToWarehouse;
        }

        return TryCombineItem(item, forPrecalculation) ? ItemAddedResult.AddAsCombined : ItemAddedResult.Failure;
    }

    /// <param name="force">The game server has accepted the purchase already: it holds even when the gold here looks short.</param>
    public (ItemAddedResult Result, ItemData Item)? BuyItemInShop(int itemId, bool force)
    {
        var item = itemInfo.ItemDatasInShop.Find(itemId);
        if (item is null)
            return null;

        var price = ItemDataHelper.Instance.GetItemPrice(item, false, master.GetDiscount());
        if ((!force && !CanDecreaseGold(price)) || !CanAdd(item))
            return null;

        itemInfo.ItemDatasInShop.Remove(item);
        var result = AddItem(item, forPrecalculation: false);
        if (result == ItemAddedResult.Failure)
            return null;

        DecreaseGold(price, force);
        return (result, item);
    }

    public ItemData? MoveItemToWarehouse(int itemId)
    {
        if (!WarehouseHasRoom)
            return null;

        return Move(itemId, itemInfo.ItemDatas, itemInfo.ItemDatasInWarehouse);
    }

    public ItemData? GetItemFromWarehouse(int itemId)
    {
        if (!InventoryHasRoom)
            return null;

        return Move(itemId, itemInfo.ItemDatasInWarehouse, itemInfo.ItemDatas);
    }

    private static ItemData? Move(int itemId, ItemContainer from, ItemContainer to)
    {
        var item = from.Find(itemId);
        if (item is null)
            return null;

        from.Remove(item);
        return to.TryAdd(item, false) ? item : null;
    }

    public bool ExchangeItemsIndexOfInventory(int itemId, int exchangeItemId) =>
        ExchangeSlots(itemInfo.ItemDatas, itemId, exchangeItemId);

    public bool ExchangeItemsIndexOfWarehouse(int itemId, int exchangeItemId) =>
        ExchangeSlots(itemInfo.ItemDatasInWarehouse, itemId, exchangeItemId);

    private static bool ExchangeSlots(ItemContainer container, int itemId, int otherId)
    {
        if (itemId == otherId)
        {
            Log.Error($"It is the same item.! {itemId}");
            return false;
        }

        var item = container.Find(itemId);
        var other = container.Find(otherId);
        if (item is null || other is null)
            return false;

        var items = container.GetValues();
        var slot = items.IndexOf(item);
        var otherSlot = items.IndexOf(other);
        (items[slot], items[otherSlot]) = (other, item);
        return true;
    }

    public bool ExchangeItemsOfInvenAndWarehouse(int itemInInven, int itemInWarehouse)
    {
        var stored = itemInfo.ItemDatasInWarehouse.Find(itemInWarehouse);
        var worn = itemInfo.ItemDatas.Find(itemInInven);
        if (stored is null || worn is null)
            return false;

        GetItemDatasInInventory()[itemInfo.ItemDatas.GetIndex(worn)] = stored;
        GetItemDatasInWarehouse()[itemInfo.ItemDatasInWarehouse.GetIndex(stored)] = worn;
        return true;
    }

    public ItemData? RemoveItem(int itemId)
    {
        var item = itemInfo.ItemDatas.Find(itemId);
        if (item is null)
            return null;

        master.ItemController.NoticeInvenChanged();
        itemInfo.ItemDatas.Remove(item);
        return item;
    }

    public ItemData? RemoveItemInWarehouse(int itemId)
    {
        var item = itemInfo.ItemDatasInWarehouse.Find(itemId);
        if (item is not null)
            itemInfo.ItemDatasInWarehouse.Remove(item);
        return item;
    }

    public void RemoveItemForPrecalculation(int index)
    {
        var items = GetItemDatasInInventory();
        if (index < 0 || index >= items.Count)
        {
            Log.AssertAndError($"invalid request! {index}");
            return;
        }

        items.RemoveAt(index);
    }
}
