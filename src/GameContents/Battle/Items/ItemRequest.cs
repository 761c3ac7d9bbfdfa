using Protocol.GameWebAndClient;

namespace GameContents.Battle.Items;

/// <summary>
/// One change that somebody wants to make to a unit's items: a player, a computer player or the game server.
/// Queued on the unit's item controller and carried out when the battle processes requests.
/// </summary>
public sealed class ItemRequest(int turn, ItemRequestType type, int relatedItem1, int relatedItem2)
{
    public int Turn { get; } = turn;

    public ItemRequestType Type { get; } = type;

    /// <summary>An item id, for a wish the id of an item template, -1 when the type needs none.</summary>
    public int RelatedItem1 { get; } = relatedItem1;

    public int RelatedItem2 { get; } = relatedItem2;

    /// <summary>The shop as the game server dealt it; only <see cref="ItemRequestType.SynchronizedShopItemDataByServer"/> carries it.</summary>
    public List<ItemData>? SynchronizedItemDatas { get; set; }
}
