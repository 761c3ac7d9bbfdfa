/*
 * Carries out the item requests queued on a unit's ItemController and turns a fallen unit into
 * gold and items for the party that beat it. ProcessItemRequests sends the queue through one
 * switch to the methods here, which work on ItemInfo or the party's shared shop and raise events
 * that tell the handlers what happened. Drops take two stages: DropItems, called on the fallen
 * unit, pays gold at once but only reserves items in the winners' droppedItemDatas.
 * ProcessDroppedItems, called on a winner, hands out those reserved for the current turn, so it
 * has to run before the turn number moves on.
 */
using ClientDataContainer;
using ClientDataContainer.Interfaces;
using GameContents.Battle.AI;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Items;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Units;

// What the player asks for between the steps, and what falls from monsters. A refused request changes nothing.
public partial class Unit
{
    /// <summary>
    /// A percentage: a roll of 29 wins an item, a roll of 30 doesn't. Like the two gold bounds
    /// below, it counts only when the unit has no npcDropInfo.
    /// </summary>
    private const int DefaultDropProb = 30;
    private const int DefaultMaxDropGold = 100;
    private const int DefaultMinDropGold = 50;

    /// <summary>With the turn at whose end the unit gets them.</summary>
    private readonly List<(ItemData Item, int Turn)> droppedItemDatas = [];

    public void ProcessItemRequests()
    {
        // The queue stays with the controller until it is cleared at the end, so a call that stops
        // early leaves the requests there.
        var requests = ItemController.GetItemRequests();
        if (requests.Count == 0)
            return;

        // Once the battle has let go of its resources nothing may be bought or moved, so the
        // requests are logged as an error and left undone.
        if (battle.ReleasedBattleResources)
        {
            Log.AssertAndError("invalid request! too late.");
            return;
        }

        ProcessItemRequests(requests);
        // Without this the next call would carry out the same requests again.
        ItemController.ClearItemRequests();
    }

    public void ProcessItemRequests(List<ItemRequest> requests)
    {
        foreach (var request in requests)
            ProcessItemRequest(request);
    }

    /// <summary>
    /// The bool that some of these methods return is dropped here; a refusal shows only in the
    /// event that isn't raised. RelatedItem1 is an item id, except for DesiredItem, where it is a
    /// template id.
    /// </summary>
    public void ProcessItemRequest(ItemRequest request)
    {
        switch (request.Type)
        {
            case ItemRequestType.RefreshItemShop:
                RefreshShopItems();
                break;
            case ItemRequestType.BuyItemInShop:
                BuyShopItem(request.RelatedItem1);
                break;
            case ItemRequestType.SellItemInInventory:
                SellItemInInventory(request.RelatedItem1);
                break;
            case ItemRequestType.SellItemInWarehouse:
                SellItemInWarehouse(request.RelatedItem1);
                break;
            case ItemRequestType.BuyItemInFriendShop:
                BuyItemInFriendShop(request.RelatedItem1);
                break;
            case ItemRequestType.EquipItem:
                GetItemFromWarehouse(request.RelatedItem1);
                break;
            case ItemRequestType.MoveItemToWarehouse:
                MoveItemToWarehouse(request.RelatedItem1);
                break;
            case ItemRequestType.ExchangeItemsOfInvenAndWarehouse:
                ExchangeItemsOfInvenAndWarehouse(request.RelatedItem1, request.RelatedItem2);
                break;
            case ItemRequestType.DesiredItem:
                DesiredItem(request.RelatedItem1);
                break;
            case ItemRequestType.ExchangeItemIndexInInventory:
                ExchangeItemIndexInInventory(request.RelatedItem1, request.RelatedItem2);
                break;
            case ItemRequestType.ExchangeItemIndexInWarehouse:
                ExchangeItemIndexInWarehouse(request.RelatedItem1, request.RelatedItem2);
                break;
            // The second half of a refresh in an online battle: RefreshShopItems has only taken
            // the gold, and this fills the shop. A missing list is taken as an empty one.
            case ItemRequestType.SynchronizedShopItemDataByServer:
                SetShopItems(request.SynchronizedItemDatas ?? []);
                break;
        }
    }

    /// <summary>Pays for a new shop. In an online battle its contents arrive later, from the server.</summary>
    public bool RefreshShopItems()
    {
        // Read before the refresh count goes down, so the amount checked and the amount paid are
        // the same.
        var price = GetCurrentRefreshPrice();
        if (!ItemInfo.CanDecreaseGold(price))
            return false;

        ItemInfo.DecreaseRefreshSpecificCount();
        ItemInfo.DecreaseGold(price, force: false);
        // Gold and count are already taken at this point. Neither refresh event is raised on this
        // path, as the new items aren't known yet.
        if (battle.ReceiveItemJobsByPacket())
            return true;

        var items = battle.GetNewItemsUnassigned(Nickname, ItemInfo.GetItemTierProbsForAutoSetting());
        SetShopItems(items);
        // Carries the items themselves, while the event after it only says that the shop was
        // refreshed. The shop is filled before either goes out, so a handler that looks at it
        // finds the new contents.
        Raise(
            new SynchronizeRefreshedShopItemsEvent(GetUnitInfo(), items, battle.GetBattleEventIndex(), battle.CurrentTurn),
            static (e, handler) => handler.Process(e));
        AnnounceRefreshedShop();
        return true;
    }

    public void AnnounceRefreshedShop() => Raise(
        new RefreshShopEvent(GetUnitInfo(), battle.GetBattleEventIndex(), battle.CurrentTurn), static (e, handler) => handler.Process(e));

    public bool BuyShopItem(int itemId)
    {
        // The pattern fails on null, which means that nothing was bought; otherwise it unpacks the
        // result and the item in one go.
        if (ItemInfo.BuyItemInShop(itemId, battle.ReceiveItemJobsByPacket()) is not var (result, item))
            return false;

        AnnounceAcquired(item, AcquireItemMethod.BoughtInShop, result);
        return true;
    }

    public void BuyItemInFriendShop(int itemId)
    {
        // Two ways to fail: null, or a result of Failure. Both end without an event.
        if (party.BuyItemInFriendShop(this, itemId) is not var (result, item) || result == ItemAddedResult.Failure)
            return;

        AnnounceAcquired(item, AcquireItemMethod.BoughtInFriendShop, result);
        // Only an item that went straight into the inventory is also worn, so only then does a
        // second event follow. One that merged with another or was stored is just announced as
        // acquired.
        if (result == ItemAddedResult.ToInventory)
            AnnounceEquipped(item, EquipItemMethod.ByAcquired);
    }

    /// <summary>
    /// Of the result, handlers learn only whether the item merged with one the unit already had.
    /// </summary>
    private void AnnounceAcquired(ItemData item, AcquireItemMethod method, ItemAddedResult result) => Raise(
        new AcquireItemEvent(
            GetUnitInfo(), item, method, result == ItemAddedResult.AddAsCombined, battle.GetBattleEventIndex(), battle.CurrentTurn),
        static (e, handler) => handler.Process(e));

    private void AnnounceEquipped(ItemData item, EquipItemMethod method) => Raise(
        new EquipItemEvent(GetUnitInfo(), battle.RaceCalledCount, item, method, battle.GetBattleEventIndex(), battle.CurrentTurn),
        static (e, handler) => handler.Process(e));

    public bool SellItemInInventory(int itemId)
    {
        // Taking the item out comes first and doubles as the check: null means it isn't in the
        // inventory, and then nothing is sold or paid.
        if (ItemInfo.RemoveItem(itemId) is not { } item)
            return false;

        // A sold item isn't destroyed: it goes to the shop of the party.
        party.SellItemToFriendShop(this, item);
        Raise(
            new SellItemEvent(GetUnitInfo(), item, battle.GetBattleEventIndex(), battle.CurrentTurn), static (e, handler) => handler.Process(e));
        return true;
    }

    /// <summary>Here the sale is announced before its gold; in the inventory it is the other way round.</summary>
    public bool SellItemInWarehouse(int itemId)
    {
        if (ItemInfo.RemoveItemInWarehouse(itemId) is not { } item)
            return false;

        Raise(
            new SellItemInWarehouseEvent(GetUnitInfo(), item, battle.GetBattleEventIndex(), battle.CurrentTurn),
            static (e, handler) => handler.Process(e));
        party.SellItemToFriendShop(this, item);
        return true;
    }

    public void GetItemFromWarehouse(int itemId)
    {
        // An id that isn't found in the warehouse, or an item that can't be taken out, gives null
        // and passes without event or log.
        if (ItemInfo.GetItemFromWarehouse(itemId) is { } item)
            AnnounceEquipped(item, EquipItemMethod.FromWarehouse);
    }

    public void MoveItemToWarehouse(int itemId)
    {
        if (ItemInfo.MoveItemToWarehouse(itemId) is not { } item)
            return;

        Raise(
            new UnequipItemEvent(
                GetUnitInfo(), battle.RaceCalledCount, item, UnequipItemMethod.ByGoToWarehouse, battle.GetBattleEventIndex(), battle.CurrentTurn),
            static (e, handler) => handler.Process(e));
    }

    public bool ExchangeItemsOfInvenAndWarehouse(int itemInInven, int itemInWarehouse)
    {
        if (!ItemInfo.ExchangeItemsOfInvenAndWarehouse(itemInInven, itemInWarehouse))
            return false;

        // The swap is done by now, so each item is looked for on the other side: the one that was
        // worn is in the warehouse, the one that was stored is in the inventory. Looking before
        // the swap would need the lists the other way round.
        var stored = Find(ItemInfo.GetItemDatasInWarehouse(), itemInInven);
        var worn = Find(ItemInfo.GetItemDatasInInventory(), itemInWarehouse);
        Raise(
            new ExchangeItemEvent(GetUnitInfo(), stored, worn, battle.GetBattleEventIndex(), battle.CurrentTurn),
            static (e, handler) => handler.Process(e));
        return true;
    }

    public bool ExchangeItemIndexInInventory(int itemId, int otherItemId)
    {
        if (!ItemInfo.ExchangeItemsIndexOfInventory(itemId, otherItemId))
            return false;

        // Only the order has changed, so both ids are still in this one list.
        var items = ItemInfo.GetItemDatasInInventory();
        Raise(
            new ExchangeItemIndexInInventoryEvent(
                GetUnitInfo(), Find(items, itemId), Find(items, otherItemId), battle.GetBattleEventIndex(), battle.CurrentTurn),
            static (e, handler) => handler.Process(e));
        return true;
    }

    public bool ExchangeItemIndexInWarehouse(int itemId, int otherItemId)
    {
        if (!ItemInfo.ExchangeItemsIndexOfWarehouse(itemId, otherItemId))
            return false;

        var items = ItemInfo.GetItemDatasInWarehouse();
        Raise(
            new ExchangeItemIndexInWarehouseEvent(
                GetUnitInfo(), Find(items, itemId), Find(items, otherItemId), battle.GetBattleEventIndex(), battle.CurrentTurn),
            static (e, handler) => handler.Process(e));
        return true;
    }

    /// <summary>
    /// List.Find gives null for an unknown id, and the "!" only silences the compiler. Call it only
    /// after an exchange has succeeded, when the id is known to be in the list.
    /// </summary>
    private static ItemData Find(List<ItemData> items, int id) => items.Find(item => item.Id == id)!;

    /// <summary>Grants the unit's wish if it still has one. Teammates whom the computer leads leave the item to it.</summary>
    /// <param name="itemTemplateId">-1 when the wish is taken back.</param>
    public void DesiredItem(int itemTemplateId)
    {
        // Computer-led teammates hear of the wish even when the unit has none left to be granted.
        TellCompanions(itemTemplateId);
        var count = GetStatEventCount(StatEventType.WishItemGiven);
        // The stat holds how many items the wish is worth. Zero means no wish to grant, and
        // FirstWishGivenMeaningCount or more means it has been used. The template must exist too,
        // so a bad id doesn't use up the wish.
        if (count is >= 1 and < FirstWishGivenMeaningCount && !TemplateContainer<ItemsTemplate>.Find(itemTemplateId).IsInvalid())
        {
            GiveDesiredItem(itemTemplateId, count);
            // Lifts the stat out of the range checked above. With a count of 2 the unit gets two
            // items now, and its next wish is only announced.
            SetStatEventCount(StatEventType.WishItemGiven, FirstWishGivenMeaningCount);
        }

        AnnounceDesiredItem(itemTemplateId);
    }

    public void AnnounceDesiredItem(int itemTemplateId) => Raise(
        new DesiredItemEvent(GetUnitInfo(), itemTemplateId, battle.GetBattleEventIndex(), battle.CurrentTurn),
        static (e, handler) => handler.Process(e));

    /// <param name="wishedItemTemplateId">-1 when nothing is wished for any more.</param>
    public void TellCompanions(int wishedItemTemplateId)
    {
        foreach (var teammate in party.Units)
        {
            // Skips the unit itself and those whose controller isn't an AIItemController, so
            // teammates led by players are told nothing here.
            if (teammate != this && teammate.ItemController is AIItemController companion)
                companion.SetPlayerDesiredItemTemplateId(wishedItemTemplateId);
        }
    }

    public void GiveDesiredItem(int itemTemplateId, int count)
    {
        for (var i = 0; i < count; i++)
        {
            // The id comes from the nickname and the index, so the index has to differ for each
            // item of one wish.
            var item = new ItemData(battle.ItemPool.GetWishedItemId(Nickname, i), itemTemplateId) { Owner = Nickname };
            // Room is checked anew for each item: of two, the first may be kept and the second
            // sold because the first took the last place.
            ReceiveGift(item);
        }
    }

    /// <summary>What finds no room goes to the team's shop, and the unit is paid for it.</summary>
    public void ReceiveGift(ItemData item)
    {
        if (ItemInfo.CanAdd(item))
            GameManager.ProcessAddItemEvent(this, item, ItemInfo.AddItem(item, forPrecalculation: false), battle);
        else
            party.SellItemToFriendShop(this, item);
    }

    public void SetShopItems(List<ItemData> items) => ItemInfo.SetShopItems(items);

    public void ReleaseShopItems()
    {
        // The owner has to be taken off while the shop still lists the items; after ClearShop they
        // can't be reached from here.
        foreach (var item in ItemInfo.GetItemDatasInShop())
            item.Owner = "";
        ItemInfo.ClearShop();
    }

    public void AddItemToFriendShopByTutorial(ItemData item) => party.PushItemToFriendShop(item);

    /// <summary>The unit gets the item at the end of that turn. A turn that is over never comes again.</summary>
    public void ReserveDroppedItem(ItemData item, int turn) => droppedItemDatas.Add((item, turn));

    public void ProcessDroppedItems()
    {
        if (droppedItemDatas.Count > 0)
            ProcessDroppedItems(battle.CurrentTurn);
    }

    private void ProcessDroppedItems(int turn)
    {
        // FindAll makes a list of its own, so an item reserved while events are handled can't
        // upset this loop. Entries for other turns stay where they are.
        foreach (var (item, _) in droppedItemDatas.FindAll(drop => drop.Turn == turn))
        {
            if (IsNpc)
            {
                Log.Trace($"npc cannot have item {item.Id}"); // what falls to a copy of a hero is lost
            }
            else
            {
                // Copied before AcquireItem, so the record holds the item as it fell, whatever a
                // merge does to it afterwards. Without Spoils nothing is recorded.
                battle.Spoils?.Items.Add((this, item.DeepCopy()));
                AcquireItem(item);
            }

            // Raised for every drop of this turn, also when an NPC lost it or it was sold for lack
            // of room.
            Raise(new DropItemEvent(GetUnitInfo(), item, battle.GetBattleEventIndex(), turn), static (e, handler) => handler.Process(e));
        }

        droppedItemDatas.RemoveAll(drop => drop.Turn == turn);
    }

    /// <summary>
    /// True only when the unit keeps the item. False also covers an item sold to the party's shop,
    /// so it doesn't mean that nothing was gained.
    /// </summary>
    public bool AcquireItem(ItemData item)
    {
        // ProcessDroppedItems has already sorted out NPCs, so getting here with one is logged as
        // an error.
        if (IsNpc)
        {
            Log.AssertAndError($"npc cannot have item {item.Id}");
            return false;
        }

        if (!ItemInfo.CanAdd(item))
        {
            party.SellItemToFriendShop(this, item);
            return false;
        }

        var result = ItemInfo.AddItem(item, forPrecalculation: false);
        // CanAdd has just said yes, so a failure here means that the two disagree.
        if (result == ItemAddedResult.Failure)
        {
            Log.AssertAndError("what case?");
            return false;
        }

        AnnounceAcquired(item, AcquireItemMethod.Dropped, result);
        if (result == ItemAddedResult.ToInventory)
            AnnounceEquipped(item, EquipItemMethod.ByAcquired);
        return true;
    }

    public void DropItems(Unit attacker)
    {
        // When item jobs come by packet nothing may be drawn here as well, and summoned units
        // leave nothing behind.
        if (battle.ReceiveItemJobsByPacket() || isSummonUnit)
            return;

        AttributeGoldToAttackerParty(attacker, npcDropInfo?.MaxDropGold ?? DefaultMaxDropGold, npcDropInfo?.MinDropGold ?? DefaultMinDropGold);
        DropItemToAttackerParty(attacker, npcDropInfo?.DropProb ?? DefaultDropProb);
    }

    public void AttributeGoldToAttackerParty(Unit attacker, int maxGold, int minGold)
    {
        // In a story battle a fallen playable character pays at least 80% of the maximum: with 100
        // the draw runs from 80 instead of the lower bound passed in.
        if (battle.IsStory() && template.IsPlayableCharacter)
            minGold = (int)(maxGold * 0.8);

        // One draw for the whole party, from the item pool's generator. Its place among the other
        // draws matters wherever a battle has to come out the same again.
        var gold = battle.ItemPool.GetRandomGenerator().GetRandom(minGold, maxGold);
        if (gold < 1)
            return;

        // The rate is looked up for the side of the fallen unit, not of the attacker. Fractions
        // are cut: 75 gold at a rate of 1.5 gives 112.
        var amount = (int)(gold * battle.GetDropGoldUpRate(IsAlly));
        // The amount isn't shared out; each member gets all of it.
        foreach (var unit in attacker.party.Members)
            unit.GainGold(amount);
    }

    public void DropItemToAttackerParty(Unit attacker, int dropProb)
    {
        // Zero is treated as missing data: it is logged, and no percentage is drawn for anyone.
        if (dropProb == 0)
        {
            Log.Warn($"cannot find drop prob {dropProb}");
            return;
        }

        var pool = battle.ItemPool;
        // Members roll one by one, so several may win an item from the same kill, or none.
        foreach (var unit in attacker.party.Members)
        {
            if (pool.GetRandomGenerator().GetRandomPercentage() >= dropProb)
                continue;

            // A copy of a hero that fell in a story battle has no odds to make an item from; the draw counts all the same.
            var probs = GetItemDropTierProbs();
            var item = probs is null ? null : pool.GetNewItemUnassigned(probs, unit.Nickname);
            if (item is not null)
                unit.ReserveDroppedItem(item, battle.CurrentTurn);

            // A doubled drop needs a first item to repeat, so without one there is no second.
            if (!battle.GetDropDoubled() || item is null)
                continue;

            // The pool is given only the item here, not the nickname, so the owner is set by hand.
            // Both items are handed out at the end of the same turn.
            var second = pool.CreateNewItemOfSameTID(item);
            second.Owner = unit.Nickname;
            unit.ReserveDroppedItem(second, battle.CurrentTurn);
        }
    }

    /// <summary>
    /// Odds from the story win over those of the battle. Null when neither has them, and then no
    /// item can be made.
    /// </summary>
    public IItemDropTierProbs? GetItemDropTierProbs() => storyDropInfo?.DropTierProb ?? battle.ItemDropTierProbs;

    /// <summary>Two items became one.</summary>
    public void ProcessItemCombinedEvent(ItemData combined) => Raise(
        new CombineItemEvent(combined, battle.GetBattleEventIndex(), battle.CurrentTurn), static (e, handler) => handler.Process(e));

    public void ProcessRefreshGoldEvent(int increaseGold) => Raise(
        new RefreshGoldEvent(battle.GetBattleEventIndex(), battle.CurrentTurn, increaseGold), static (e, handler) => handler.Process(e));

    /// <summary>
    /// The price depends on the round, so ask again rather than keep it from one round to the next.
    /// </summary>
    public int GetCurrentRefreshPrice() => ItemInfo.GetCurrentRefreshPrice(battle.Round);

    public bool IsRefreshFree() => battle.IsRefreshFree();

    public double GetRefreshDiscount() => battle.GetRefreshDiscount(IsAlly);

    public int GetRefreshCostReducedPercentage() => refreshCostReducedPercentage;

    public void SetRefreshCostReducedPercentage(int percentage) => refreshCostReducedPercentage = percentage;

    public double GetDiscount() => battle.GetDiscount();

    public double GetGoldIncreaseRate() => battle.GetGoldIncreaseRate();
}
