/*
 * Translates battle events into the item requests that would cause them. Select walks the events
 * once, keeps their order and drops those that ToAutoSettingItemEvent answers with null. It holds
 * no state, so the result depends on the given events alone.
 */
using GameContents.Battle.Events;
using GameContents.Battle.Events.BattleEvents;
using GameContents.Battle.Events.UnitEvents;
using Protocol.GameWebAndClient;

namespace Vorn.Client;

/// <summary>What was done with items while a stored deck was set up, so that the server can repeat it.</summary>
public static class AutoSettingItemEvents
{
    public static List<AutoSettingItemEvent> Select(IEnumerable<BattleEvent> events)
    {
        var selected = new List<AutoSettingItemEvent>();
        foreach (var battleEvent in events)
        {
            if (ToAutoSettingItemEvent(battleEvent) is { } itemEvent)
                selected.Add(itemEvent);
        }

        return selected;
    }

    /// <summary>
    /// Equipping counts only from the warehouse, and unequipping only towards it; with another
    /// method these events fall through to null like the unrelated ones.
    /// </summary>
    private static AutoSettingItemEvent? ToAutoSettingItemEvent(BattleEvent battleEvent)
    {
        return battleEvent switch
        {
            RefreshShopEvent e => Make(ItemRequestType.RefreshItemShop, e.Refresher),
            AcquireItemEvent e => Make(ItemRequestType.BuyItemInShop, e.Acquirer, e.ItemData),
            SellItemEvent e => Make(ItemRequestType.SellItemInInventory, e.Seller, e.ItemData),
            SellItemInWarehouseEvent e => Make(ItemRequestType.SellItemInWarehouse, e.Seller, e.ItemData),
            EquipItemEvent { Method: EquipItemMethod.FromWarehouse } e => Make(ItemRequestType.EquipItem, e.Equipper, e.ItemData),
            UnequipItemEvent { Method: UnequipItemMethod.ByGoToWarehouse } e => Make(ItemRequestType.MoveItemToWarehouse, e.Unequipper, e.ItemData),
            ExchangeItemEvent e => Make(ItemRequestType.ExchangeItemsOfInvenAndWarehouse, e.Exchanger, e.ItemDataFromInven, e.ItemDataFromWarehouse),
            ResetAutoSettingEvent => Make(ItemRequestType.DesiredItem, null, isReset: true),
            ExchangeItemIndexInInventoryEvent e => Make(ItemRequestType.ExchangeItemIndexInInventory, e.Exchanger, e.ItemData, e.ExchangeItemData),
            ExchangeItemIndexInWarehouseEvent e => Make(ItemRequestType.ExchangeItemIndexInWarehouse, e.Exchanger, e.ItemData, e.ExchangeItemData),
            _ => null,
        };

        // Fills the gaps with fixed values: no unit gives index 0, a missing item gives
        // InvalidItemId. A refresh of the shop thus carries two invalid ids, a sale one item and
        // one invalid id, and an exchange two items in the order in which they are passed. A reset
        // has neither unit nor items and is marked by isReset.
        AutoSettingItemEvent Make(ItemRequestType type, UnitInfo? unit, ItemData? item1 = null, ItemData? item2 = null, bool isReset = false) => new(
            battleEvent.GetId(), unit?.UnitIndex ?? 0, new AutoSettingItemEvent.EventType(isReset, type), item1?.Id ?? Consts.InvalidItemId, item2?.Id ?? Consts.InvalidItemId);
    }
}
