/*
 * Maps a pair of source and target containers to the request that a drag between them stands for.
 * Both lookups go through Find, which scans Rows in order and returns the first row with that
 * pair. A pair without a row, or a row without that kind of request, gives null, which means that
 * there is nothing to ask for. A row holds either a trade or moves, so for a given pair at most
 * one of FindTrade and FindMove has an answer.
 */
using Protocol.GameWebAndClient;
using static Protocol.GameWebAndClient.ItemRequestType;
using ItemContainerType = Vorn.Client.Constants.ItemContainerType;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>What a player asks for by dragging an item from one container to another.</summary>
public static class DropTable
{
    /// <summary>
    /// A pair belongs here once, since a second row for it would never be reached. Inside one
    /// container only OnItem is set: Inventory to Inventory gives ExchangeItemIndexInInventory on a
    /// taken place and null on a free one.
    /// </summary>
    private static readonly Row[] Rows =
    [
        new(ItemContainerType.Inventory, ItemContainerType.Warehouse, OnFreeSlot: MoveItemToWarehouse, OnItem: ExchangeItemsOfInvenAndWarehouse),
        new(ItemContainerType.Warehouse, ItemContainerType.Inventory, OnFreeSlot: EquipItem, OnItem: ExchangeItemsOfInvenAndWarehouse),
        new(ItemContainerType.Inventory, ItemContainerType.Inventory, OnItem: ExchangeItemIndexInInventory),
        new(ItemContainerType.Warehouse, ItemContainerType.Warehouse, OnItem: ExchangeItemIndexInWarehouse),
        new(ItemContainerType.Inventory, ItemContainerType.Shop, Trade: SellItemInInventory),
        new(ItemContainerType.Inventory, ItemContainerType.FriendShop, Trade: SellItemInInventory),
        new(ItemContainerType.Warehouse, ItemContainerType.Shop, Trade: SellItemInWarehouse),
        new(ItemContainerType.Warehouse, ItemContainerType.FriendShop, Trade: SellItemInWarehouse),
        new(ItemContainerType.Shop, ItemContainerType.Inventory, Trade: BuyItemInShop),
        new(ItemContainerType.Shop, ItemContainerType.Warehouse, Trade: BuyItemInShop),
        new(ItemContainerType.FriendShop, ItemContainerType.Inventory, Trade: BuyItemInFriendShop),
        new(ItemContainerType.FriendShop, ItemContainerType.Warehouse, Trade: BuyItemInFriendShop),
    ];

    /// <summary>For a trade it makes no difference where over the target the item is let go.</summary>
    public static ItemRequestType? FindTrade(ItemContainerType source, ItemContainerType target) => Find(source, target)?.Trade;

    /// <summary>From one place to another, which another item may hold already.</summary>
    public static ItemRequestType? FindMove(ItemContainerType source, ItemContainerType target, bool isTaken) =>
        isTaken ? Find(source, target)?.OnItem : Find(source, target)?.OnFreeSlot;

    private static Row? Find(ItemContainerType source, ItemContainerType target) => Array.Find(Rows, row => row.Source == source && row.Target == target);

    /// <summary>
    /// Requests default to null, so a row names only what it supports and an unset one can't be
    /// mistaken for the enum's zero value.
    /// </summary>
    private sealed record Row(
        ItemContainerType Source, ItemContainerType Target, ItemRequestType? Trade = null, ItemRequestType? OnFreeSlot = null, ItemRequestType? OnItem = null);
}
