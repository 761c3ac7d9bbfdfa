using ClientDataContainer;
using GameContents.Battle.Controller;
using GameContents.Battle.Items;
using GameContents.Battle.Units;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.AI;

/// <summary>
/// Shops for a hero that no human plays. Each decision tries possible changes on copies of the hero's items, compares the
/// hero's power before and after, and queues the best change like a player's request. It runs where it is called, on the
/// items as they are at that moment.
/// </summary>
public class AIItemController : IItemController
{
    private const int None = -1;

    /// <summary>Gold that a computer player keeps back when it asks for new offers.</summary>
    private const int GoldReserve = 10;

    private readonly List<ItemRequest> itemRequests = [];
    private int[] playerDesiredItemTemplateIds = [];

    protected Unit Owner { get; private set; } = null!; // the unit takes possession while it is built

    public virtual void SetOwner(Unit owner) => Owner = owner;

    public virtual void NoticeInvenChanged()
    {
    }

    /// <summary>The waiting requests themselves, not a copy.</summary>
    public virtual List<ItemRequest> GetItemRequests()
    {
        itemRequests.AddRange(DesiredItemRequests());
        return itemRequests;
    }

    public virtual void ClearItemRequests() => itemRequests.Clear();

    public virtual void AddItemRequest(ItemRequest request) => itemRequests.Add(request);

    protected virtual IReadOnlyList<ItemRequest> DesiredItemRequests() => [];

    /// <summary>The computer leaves these items in the friend shop: human teammates want them.</summary>
    public void SetPlayerDesiredItemTemplateId(params int[] templateIds) => playerDesiredItemTemplateIds = templateIds;

    public void DecideAIItemRequests()
    {
        if (Owner.IsFightingPlayers() || Owner.IsAutoSetBattle() || Owner.IsNpc)
            return;

        TryItemRequestsByAI(Owner.GetCurrentTotalPower());
    }

    /// <summary>Queues the requests of the first step that finds something to do; true when none does.</summary>
    public bool TryItemRequestsByAI(int currentPower)
    {
        if (itemRequests.Count > 0)
            return false; // the last decision has not been carried out yet

        if (ExchangeItemWithInven(currentPower)
            || SellItemsInWarehouse()
            || BuyItem(currentPower)
            || BuyItemsToKeepInWarehouse()
            || AddRefreshShopItemRequest())
        {
            return false;
        }

        Owner.SetAiFinished(true);
        return true;
    }

    private bool BuyItem(int currentPower) =>
        Owner.ItemInfo.GetItemDatasInInventory().Count >= Consts.MaxItemSlot
            ? GetItemChangeByPrecalculateTotalPowerByRemoval(currentPower)
            : GetItemChangeByPrecalculateTotalPower(currentPower);

    private bool Request(ItemRequestType type, int item1 = None, int item2 = None)
    {
        AddItemRequest(new ItemRequest(Owner.GetCurrentTurn(), type, item1, item2));
        return true;
    }

    /// <summary>Wears a stored item in place of the first worn one that it beats.</summary>
    private bool ExchangeItemWithInven(int currentPower)
    {
        var worn = Owner.ItemInfo.GetItemDatasInInventory();
        var stored = Owner.ItemInfo.GetItemDatasInWarehouse();
        if (stored.Count == 0)
            return false;

        for (var slot = 0; slot < worn.Count; slot++)
        {
            var without = CopyWithoutSlot(slot);
            ItemData? best = null;
            var bestGain = 0;
            foreach (var item in stored)
            {
                var gain = GetPower(without, item, clearWarehouse: true) - currentPower;
                if (gain > bestGain)
                    (best, bestGain) = (item, gain);
            }

            if (best is not null)
                return Request(ItemRequestType.ExchangeItemsOfInvenAndWarehouse, worn[slot].Id, best.Id);
        }

        return false;
    }

    private ItemInfoForBattle CopyWithoutSlot(int slot)
    {
        var copy = Owner.ItemInfo.Copy();
        copy.RemoveItemForPrecalculation(slot);
        return copy;
    }

    private int GetPower(ItemInfoForBattle items, ItemData added, bool clearWarehouse) =>
        Owner.GetPrecalculatedTotalPower(items, added.Copy(), clearWarehouse).Power;

    /// <summary>Sells every stored item that can never merge with a worn one.</summary>
    private bool SellItemsInWarehouse()
    {
        var sold = false;
        foreach (var item in Owner.ItemInfo.GetItemDatasInWarehouse())
        {
            if (!IsWanted(item))
                sold = Request(ItemRequestType.SellItemInWarehouse, item.Id);
        }

        return sold;
    }

    private bool IsWanted(ItemData item)
    {
        foreach (var worn in Owner.ItemInfo.GetItemDatasInInventory())
        {
            if (worn.TID == item.TID && worn.GetLevel() < Consts.MaxItemLevel)
                return true;
        }

        return false;
    }

    /// <summary>With a free slot: buys what makes the hero stronger by most.</summary>
    private bool GetItemChangeByPrecalculateTotalPower(int currentPower)
    {
        ItemData? best = null;
        var bestGain = 0;
        var bestRequest = ItemRequestType.BuyItemInShop;

        foreach (var item in Owner.ItemInfo.GetItemDatasInShop())
            Consider(item, isInFriendShop: false, ItemRequestType.BuyItemInShop);
        foreach (var item in GetFriendShopItems())
        {
            if (!playerDesiredItemTemplateIds.Contains(item.TID))
                Consider(item, isInFriendShop: true, ItemRequestType.BuyItemInFriendShop);
        }

        return best is not null && Request(bestRequest, best.Id);

        void Consider(ItemData item, bool isInFriendShop, ItemRequestType request)
        {
            if (GetItemPrice(item, isInFriendShop) > Owner.ItemInfo.GetGold())
                return;

            var gain = GetPower(Owner.ItemInfo, item, clearWarehouse: true) - currentPower;
            if (gain > bestGain)
                (best, bestGain, bestRequest) = (item, gain, request);
        }
    }

    /// <summary>With all slots taken: buys what merges at once, else sells a worn item for the one that gains most.</summary>
    private bool GetItemChangeByPrecalculateTotalPowerByRemoval(int currentPower)
    {
        var shop = Owner.ItemInfo.GetItemDatasInShop();
        var friendShop = GetFriendShopItems();
        var gold = Owner.ItemInfo.GetGold();

        if (shop.Find(item => Merges(item, isInFriendShop: false)) is { } merging)
            return Request(ItemRequestType.BuyItemInShop, merging.Id);
        if (friendShop.Find(item => Merges(item, isInFriendShop: true)) is { } friendMerging)
            return Request(ItemRequestType.BuyItemInFriendShop, friendMerging.Id);

        var bestGain = 0;
        ItemData? sold = null;
        ItemData? bought = null;
        var purchase = ItemRequestType.BuyItemInShop;

        var worn = Owner.ItemInfo.GetItemDatasInInventory();
        for (var slot = 0; slot < worn.Count; slot++)
        {
            ItemInfoForBattle? without = null;
            var budget = gold + GetItemPrice(worn[slot], isInFriendShop: true);
            foreach (var item in shop)
                Consider(item, isInFriendShop: false, ItemRequestType.BuyItemInShop);
            if (playerDesiredItemTemplateIds.Contains(worn[slot].TID))
                continue;
            foreach (var item in friendShop)
                Consider(item, isInFriendShop: true, ItemRequestType.BuyItemInFriendShop);

            void Consider(ItemData item, bool isInFriendShop, ItemRequestType request)
            {
                if (GetItemPrice(item, isInFriendShop) > budget)
                    return;

                without ??= CopyWithoutSlot(slot);
                var gain = GetPower(without, item, clearWarehouse: false) - currentPower;
                if (gain > bestGain)
                    (bestGain, sold, bought, purchase) = (gain, worn[slot], item, request);
            }
        }

        return sold is not null && bought is not null
            && Request(ItemRequestType.SellItemInInventory, sold.Id)
            && Request(purchase, bought.Id);

        bool Merges(ItemData item, bool isInFriendShop) =>
            GetItemPrice(item, isInFriendShop) <= gold && Owner.ItemInfo.CanCombine(item, checkJustInventory: false);
    }

    /// <summary>Buys a partner for a worn item: it merges at once or waits in the warehouse.</summary>
    private bool BuyItemsToKeepInWarehouse()
    {
        if (Owner.ItemInfo.GetItemDatasInWarehouse().Count >= Consts.MaxItemInWarehouse)
            return false;
        if (FindKeepableItem(Owner.ItemInfo.GetItemDatasInShop(), isInFriendShop: false) is { } offer)
            return Request(ItemRequestType.BuyItemInShop, offer.Id);
        if (FindKeepableItem(GetFriendShopItems(), isInFriendShop: true) is { } friendOffer)
            return Request(ItemRequestType.BuyItemInFriendShop, friendOffer.Id);
        return false;
    }

    private ItemData? FindKeepableItem(List<ItemData> offers, bool isInFriendShop) =>
        offers.Find(offer => GetItemPrice(offer, isInFriendShop) <= Owner.ItemInfo.GetGold() && IsWanted(offer));

    private bool AddRefreshShopItemRequest() =>
        Owner.ItemInfo.GetGold() > Owner.GetCurrentRefreshPrice() + GoldReserve && Request(ItemRequestType.RefreshItemShop);

    private List<ItemData> GetFriendShopItems() => Owner.GetParty().ItemDatasInFriendShop?.GetValues() ?? [];

    private int GetItemPrice(ItemData item, bool isInFriendShop) =>
        ItemDataHelper.Instance.GetItemPrice(item, isInFriendShop, Owner.GetDiscount());

    /// <summary>A small gift of luck; stronger heroes get it more often.</summary>
    public void IncreaseAiUserSpec()
    {
        const int chances = 20;
        var random = new RandomGenerator();
        if (Owner.GetExternalLevel() >= random.GetRandom(chances))
            Owner.ItemInfo.SetCurrentRefreshPriceFree(1);
        if (Owner.GetExternalLevel() >= random.GetRandom(chances))
            Owner.ItemInfo.IncreaseGold(10, canIncrease: false);
    }
}
