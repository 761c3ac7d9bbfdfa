using GameContents.Battle.Controller;
using GameContents.Battle.Items;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.UI;

namespace Vorn.Client;

/// <summary>
/// What the player wants to do with items. In a local battle the hero takes the requests from here; in a live game they go
/// to the game server, and only its answer changes anything.
/// </summary>
public sealed class ItemController : IItemController
{
    private readonly List<ItemRequest> reservedRequests = [];
    private Func<bool>? isManangedByAiOnAutoSetting;

    public void SetOwner(Unit owner)
    {
    }

    public void NoticeInvenChanged()
    {
    }

    public void DecideAIItemRequests()
    {
    }

    public List<ItemRequest> GetItemRequests() => reservedRequests;

    public void ClearItemRequests() => reservedRequests.Clear();

    public void AddItemRequest(ItemRequest request) => reservedRequests.Add(request);

    /// <param name="isManaged">Whether the computer shops for the chosen hero of an item set-up.</param>
    public void SetIsManagedByAIFunction(Func<bool>? isManaged) => isManangedByAiOnAutoSetting = isManaged;

    public static int GetCurrentTurn() => BattleManager.Instance.Battle?.CurrentTurn ?? 0;

    public void RequestRefreshShop() => Request(ItemRequestType.RefreshItemShop);

    public void RequestBuyItem(ItemData item) => Request(ItemRequestType.BuyItemInShop, item);

    public void RequestBuyItemInFriendShop(ItemData item) => Request(ItemRequestType.BuyItemInFriendShop, item);

    public void RequestEquipItemInInventory(ItemData item) => Request(ItemRequestType.EquipItem, item);

    public void RequestExchangeItemInventoryAndWarehouse(ItemData itemDataInInventory, ItemData itemDataInWarehouse) =>
        Request(ItemRequestType.ExchangeItemsOfInvenAndWarehouse, itemDataInInventory, itemDataInWarehouse);

    public void RequestExchangeItemIndexInInventory(ItemData itemData, ItemData exchangeItemData) =>
        Request(ItemRequestType.ExchangeItemIndexInInventory, itemData, exchangeItemData);

    public void RequestExchangeItemIndexInWarehouse(ItemData itemData, ItemData exchangeItemData) =>
        Request(ItemRequestType.ExchangeItemIndexInWarehouse, itemData, exchangeItemData);

    /// <returns>False when it was refused.</returns>
    public bool RequestSellItemInInventory(ItemData item) => Request(ItemRequestType.SellItemInInventory, item);

    /// <returns>False when it was refused.</returns>
    public bool RequestSellItemInWarehouse(ItemData item) => Request(ItemRequestType.SellItemInWarehouse, item);

    public void RequestMoveItemToWarehouse(ItemData item) => Request(ItemRequestType.MoveItemToWarehouse, item);

    public void DesiredItemRequest(ItemRequest request) => Request(ItemRequestType.DesiredItem, request.RelatedItem1, request.RelatedItem2);

    /// <summary>The computer shops for this hero: the player is told so.</summary>
    public bool PopupCannotSetupDuringAI()
    {
        if (BattleManager.Instance.GameManager?.GameMode != GameMode.PVPAutoSetting || isManangedByAiOnAutoSetting?.Invoke() != true)
            return false;

        JinterUIManager.ShowAlert(StringsHelper.GetMessage(StringsHelper.Message.Notice), StringsHelper.GetMessage(StringsHelper.Message.CannotSetUpDuringAI));
        return true;
    }

    private bool Request(ItemRequestType type, ItemData? item1 = null, ItemData? item2 = null) =>
        Request(type, item1?.Id ?? Consts.InvalidItemId, item2?.Id ?? Consts.InvalidItemId);

    private bool Request(ItemRequestType type, int item1, int item2)
    {
        if (PopupCannotSetupDuringAI())
            return false;

        AddItemRequest(new ItemRequest(GetCurrentTurn(), type, item1, item2));
        return true;
    }
}

/// <summary>Shops for the heroes that the computer plays on this machine.</summary>
public sealed class AIItemController : GameContents.Battle.AI.AIItemController;
