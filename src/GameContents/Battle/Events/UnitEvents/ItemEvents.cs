/*
 * Describes what happens to a unit's items, gold and shop as plain data, with enums for the way an
 * item came or went. The classes just store their arguments, and the inherited GetSerializedString
 * writes the public properties as JSON. For the types that BattleEvent.IsRecordableEvent accepts,
 * property names and enum numbers are thus part of the text that a recorder compares.
 */
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Events.UnitEvents;

/// <summary>
/// The JSON holds the number, such as 2 for Dropped, so a member put in front of others changes
/// their text. Max is no method: standing last, it equals the count of the real ones, here 4.
/// </summary>
public enum AcquireItemMethod { BoughtInShop, BoughtInFriendShop, Dropped, GivenBySpecialTrade, Max }

public enum EquipItemMethod { ByAcquired, FromWarehouse, Max }

/// <summary>
/// Max again only counts, here 2, and has to stay last.
/// </summary>
public enum UnequipItemMethod { ByGoToWarehouse, BySell, Max }

public sealed class AcquireItemEvent(
    UnitInfo acquirer, ItemData itemData, AcquireItemMethod method, bool isAddAsCombined, int id, int turn)
    : BattleEvent(id, turn)
{
    public AcquireItemMethod Method { get; } = method;
    public ItemData ItemData { get; } = itemData;
    public UnitInfo Acquirer { get; } = acquirer;
    /// <summary>
    /// Goes into the text with the method and the item, so a recorded acquisition matches only if
    /// this flag is the same.
    /// </summary>
    public bool IsAddAsCombined { get; } = isAddAsCombined;
}

public sealed class EquipItemEvent(
    UnitInfo equipper, int raceCalledCount, ItemData itemData, EquipItemMethod method, int id, int turn)
    : BattleEvent(id, turn)
{
    public UnitInfo Equipper { get; } = equipper;
    /// <summary>
    /// Part of the recorded text: a repeated battle has to reach this event with the same count, or
    /// the comparison fails.
    /// </summary>
    public int RaceCalledCount { get; } = raceCalledCount;
    public EquipItemMethod Method { get; } = method;
    public ItemData ItemData { get; } = itemData;
}

/// <summary>
/// Mirrors EquipItemEvent, but IsRecordableEvent does not accept it.
/// </summary>
public sealed class UnequipItemEvent(
    UnitInfo unequipper, int raceCalledCount, ItemData itemData, UnequipItemMethod method, int id, int turn)
    : BattleEvent(id, turn)
{
    public UnitInfo Unequipper { get; } = unequipper;
    public int RaceCalledCount { get; } = raceCalledCount;
    public UnequipItemMethod Method { get; } = method;
    public ItemData ItemData { get; } = itemData;
}

public sealed class SellItemEvent(UnitInfo seller, ItemData itemData, int id, int turn) : BattleEvent(id, turn)
{
    public UnitInfo Seller { get; } = seller;
    public ItemData ItemData { get; } = itemData;
}

/// <summary>
/// Holds the same data as SellItemEvent; the separate type alone tells a listener that the item
/// came from the warehouse.
/// </summary>
public sealed class SellItemInWarehouseEvent(UnitInfo seller, ItemData itemData, int id, int turn) : BattleEvent(id, turn)
{
    public UnitInfo Seller { get; } = seller;
    public ItemData ItemData { get; } = itemData;
}

/// <summary>Two equal items became this one.</summary>
public sealed class CombineItemEvent(ItemData itemData, int id, int turn) : BattleEvent(id, turn)
{
    /// <summary>
    /// No unit is stored with the item, so whoever records the event has to give the owner
    /// separately.
    /// </summary>
    public ItemData ItemData { get; } = itemData;
}

/// <summary>
/// Both items have the same type, so the compiler cannot notice swapped arguments: the inventory's
/// comes first, the warehouse's second.
/// </summary>
public sealed class ExchangeItemEvent(
    UnitInfo exchanger, ItemData itemDataFromInven, ItemData itemDataFromWarehouse, int id, int turn)
    : BattleEvent(id, turn)
{
    public UnitInfo Exchanger { get; } = exchanger;
    public ItemData ItemDataFromInven { get; } = itemDataFromInven;
    public ItemData ItemDataFromWarehouse { get; } = itemDataFromWarehouse;
}

/// <summary>
/// A change of places within the inventory, which IsRecordableEvent does not accept, unlike the
/// exchange with the warehouse above.
/// </summary>
public sealed class ExchangeItemIndexInInventoryEvent(
    UnitInfo exchanger, ItemData itemData, ItemData exchangeItemData, int id, int turn)
    : BattleEvent(id, turn)
{
    public UnitInfo Exchanger { get; } = exchanger;
    public ItemData ItemData { get; } = itemData;
    public ItemData ExchangeItemData { get; } = exchangeItemData;
}

public sealed class ExchangeItemIndexInWarehouseEvent(
    UnitInfo exchanger, ItemData itemData, ItemData exchangeItemData, int id, int turn)
    : BattleEvent(id, turn)
{
    public UnitInfo Exchanger { get; } = exchanger;
    public ItemData ItemData { get; } = itemData;
    public ItemData ExchangeItemData { get; } = exchangeItemData;
}

public sealed class DropItemEvent(UnitInfo acquirer, ItemData itemData, int id, int turn) : BattleEvent(id, turn)
{
    public ItemData ItemData { get; } = itemData;
    public UnitInfo Acquirer { get; } = acquirer;
}

public sealed class DropGoldEvent(UnitInfo acquirer, int diff, int id, int turn) : BattleEvent(id, turn)
{
    public UnitInfo Acquirer { get; } = acquirer;
    /// <summary>
    /// The difference and not the new total. IsRecordableEvent accepts DropItemEvent but not this
    /// event.
    /// </summary>
    public int Diff { get; } = diff;
}

/// <summary>The unit's gold changed.</summary>
public sealed class RefreshGoldEvent(int id, int turn, int increaseGold) : BattleEvent(id, turn)
{
    /// <summary>
    /// Comes after id and turn in the constructor, and all three are whole numbers, so arguments in
    /// the wrong order would still compile.
    /// </summary>
    public int increaseGold { get; } = increaseGold;
}

public sealed class RefreshShopEvent(UnitInfo refresher, int id, int turn) : BattleEvent(id, turn)
{
    public UnitInfo Refresher { get; } = refresher;
}

public sealed class SynchronizeRefreshedShopItemsEvent(UnitInfo acquirer, List<ItemData> shopItemDatas, int id, int turn) : BattleEvent(id, turn)
{
    /// <summary>
    /// The list is stored without copying, so a later change to it by its giver shows in the event
    /// too.
    /// </summary>
    public List<ItemData> ShopItemDatas { get; } = shopItemDatas;
    public UnitInfo Acquirer { get; } = acquirer;
}

public sealed class DesiredItemEvent(UnitInfo wisher, int itemTemplateId, int id, int turn) : BattleEvent(id, turn)
{
    /// <summary>
    /// Just the template's id, where the other item events carry ItemData.
    /// </summary>
    public int ItemTemplateId { get; } = itemTemplateId;
    public UnitInfo Wisher { get; } = wisher;
}

/// <summary>The server heard of the request too late.</summary>
public sealed class ItemRequestFailureEvent(string ownerNickname, int itemId, int id, int turn) : BattleEvent(id, turn)
{
    /// <summary>
    /// A nickname stands here in place of a UnitInfo. The event is recordable, but neither handler
    /// interface has a Process overload for it.
    /// </summary>
    public string OwnerNickname { get; } = ownerNickname;
    public int ItemId { get; } = itemId;
}
