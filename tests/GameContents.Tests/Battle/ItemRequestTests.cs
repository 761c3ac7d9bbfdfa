/*
 * Checks what players can do with items and gold: buy, sell, store, swap and refresh the shop.
 * Some tests call the unit directly; others queue requests at its item controller, which take
 * effect only when the battle processes them. A refused action raises no event and leaves
 * everything as it was, so the tests compare both the events and the state. The last test sends
 * thousands of random requests and checks after each that no item or coin has vanished or been
 * made.
 */
using ClientDataContainer;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Items;
using GameContents.Battle.Units;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;

namespace GameContents.Tests.Battle;

public class ItemRequestTests
{
    /// <summary>
    /// Paid before every random request, so that a player who starts with nothing can afford
    /// something now and then.
    /// </summary>
    private const int Income = 15;

    private static readonly TestBattle.Settings TwoPlayers = new() { Allies = [TestBattle.Fighter, TestBattle.Priest], Gold = 1000 };

    [Theory]
    [InlineData(GameMode.PVP, true)]
    [InlineData(GameMode.PVPAutoSetting, false)]
    public void What_one_player_sells_its_ally_can_buy(GameMode mode, bool isOnOffer)
    {
        var test = new TestBattle(TwoPlayers with { Mode = mode });
        var (seller, buyer) = (test.Ally(0), test.Ally(1));
        // One more than the friend shop keeps: after five sales it holds the last four, and
        // items[0] is gone from it.
        var items = Give(test, seller, 5);

        foreach (var item in items)
            Assert.True(seller.SellItemInInventory(item.Id));

        Assert.True(seller.ItemInfo.GetGold() > 1000);
        Assert.Equal(isOnOffer ? items.Skip(1) : [], seller.GetParty().ItemDatasInFriendShop!.GetValues()); // the oldest made room
        test.Log.Take();

        // In the mode without a friend shop offer this finds nothing, so the item stays with its
        // seller's name and no event is raised.
        buyer.BuyItemInFriendShop(items[2].Id);

        Assert.Equal(isOnOffer, buyer.ItemInfo.GetItemDatasInInventory().Contains(items[2]));
        Assert.Equal(isOnOffer ? buyer.Nickname : seller.Nickname, items[2].Owner);
        Assert.Equal(
            isOnOffer ? [typeof(RefreshGoldEvent), typeof(AcquireItemEvent), typeof(EquipItemEvent)] : [],
            test.Log.Take().Select(static e => e.GetType()));
    }

    [Fact]
    public void A_player_without_gold_buys_only_where_the_server_has_checked_it()
    {
        foreach (var isOnline in new[] { false, true })
        {
            var test = new TestBattle(TwoPlayers with { Gold = 0, IsOnline = isOnline });
            var item = MakeItem(test, test.Ally());
            test.Ally().SetShopItems([item]);

            Assert.Equal(isOnline, test.Ally().BuyShopItem(item.Id));
            // Offline the purchase is refused. Online it goes through with an empty purse, and the
            // gold stays at 0 instead of turning negative.
            Assert.Equal(0, test.Ally().ItemInfo.GetGold());
        }
    }

    [Fact]
    public void A_friends_item_costs_gold_and_a_stored_one_needs_a_free_slot()
    {
        var test = new TestBattle(TwoPlayers with { Gold = 0 });
        var (seller, buyer) = (test.Ally(0), test.Ally(1));
        var items = Give(test, seller, Consts.MaxItemSlot);
        // Give has used the indexes below MaxItemSlot, so this one yields a different item that
        // can't merge with those. With every slot taken, it goes to the warehouse.
        var stored = MakeItem(test, seller, Consts.MaxItemSlot);
        Assert.Equal(ItemAddedResult.ToWarehouse, seller.ItemInfo.AddItem(stored, forPrecalculation: false));

        // Nothing happens while the inventory is full; the same call succeeds below, once a sale
        // has freed a slot.
        seller.GetItemFromWarehouse(stored.Id);
        Assert.Equal([stored], seller.ItemInfo.GetItemDatasInWarehouse());

        seller.SellItemInInventory(items[0].Id);
        // The buyer has no gold, so the item stays on offer.
        buyer.BuyItemInFriendShop(items[0].Id);
        Assert.Equal([items[0]], seller.GetParty().ItemDatasInFriendShop!.GetValues());
        seller.GetItemFromWarehouse(stored.Id);
        Assert.Empty(seller.ItemInfo.GetItemDatasInWarehouse());
    }

    [Fact]
    public void A_free_refresh_is_free_once()
    {
        var unit = new TestBattle(TwoPlayers).Ally();
        unit.ItemInfo.SetCurrentRefreshPriceFree(1);

        unit.RefreshShopItems();
        Assert.Equal(1000, unit.ItemInfo.GetGold());
        unit.RefreshShopItems();
        // The free refresh doesn't count as a step on the price list: the first paid one still
        // costs the first entry.
        Assert.Equal(1000 - Consts.RefreshShopPrice[0], unit.ItemInfo.GetGold());
    }

    [Fact]
    public void A_refresh_takes_its_price_and_online_the_offers_come_later()
    {
        foreach (var isOnline in new[] { false, true })
        {
            var test = new TestBattle(TwoPlayers with { IsOnline = isOnline });
            var unit = test.Ally();
            // Copied before the refresh, because the list is compared with the offers afterwards.
            var before = unit.ItemInfo.GetItemDatasInShop().ToList();
            var price = unit.GetCurrentRefreshPrice();

            Assert.True(unit.RefreshShopItems());

            Assert.Equal(1000 - price, unit.ItemInfo.GetGold());
            // Offline the offers change at once and one event tells of it. Online they stay as
            // they were, without that event.
            Assert.Equal(isOnline, before.SequenceEqual(unit.ItemInfo.GetItemDatasInShop()));
            Assert.Equal(isOnline ? 0 : 1, test.Log.Take().OfType<SynchronizeRefreshedShopItemsEvent>().Count());
        }
    }

    [Fact]
    public void Requests_move_items_and_refused_ones_change_nothing()
    {
        var test = new TestBattle(TwoPlayers);
        var unit = test.Ally();
        var items = Give(test, unit, 3);
        test.Log.Take();

        // Traced from an inventory of 0, 1, 2: storing 0 leaves 1, 2; exchanging 1 for the stored
        // 0 gives 0, 2 with 1 stored; swapping the places gives 2, 0. The last two requests are
        // refused, as no item has id 999 and item 0 is no longer in the warehouse.
        Request(ItemRequestType.MoveItemToWarehouse, items[0].Id);
        Request(ItemRequestType.ExchangeItemsOfInvenAndWarehouse, items[1].Id, items[0].Id);
        Request(ItemRequestType.ExchangeItemIndexInInventory, items[0].Id, items[2].Id);
        Request(ItemRequestType.EquipItem, 999);
        Request(ItemRequestType.SellItemInWarehouse, items[0].Id);
        test.Battle.ProcessUserRequests();

        Assert.Equal([items[2], items[0]], unit.ItemInfo.GetItemDatasInInventory());
        Assert.Equal([items[1]], unit.ItemInfo.GetItemDatasInWarehouse());
        Assert.Equal(
            [typeof(UnequipItemEvent), typeof(ExchangeItemEvent), typeof(ExchangeItemIndexInInventoryEvent)],
            test.Log.Take().Select(static e => e.GetType()));
        // Refused requests leave the queue as well, so they aren't tried again.
        Assert.Empty(unit.ItemController.GetItemRequests());

        // Once the battle has stopped and its results have been fetched, a sale that would
        // otherwise succeed has no effect.
        test.Battle.Stop();
        test.Battle.GetEndedBattleInfos();
        Request(ItemRequestType.SellItemInInventory, items[0].Id);
        test.Battle.ProcessUserRequests();
        Assert.Contains(items[0], unit.ItemInfo.GetItemDatasInInventory());

        void Request(ItemRequestType type, int item, int other = -1) =>
            unit.ItemController.AddItemRequest(new ItemRequest(test.Battle.CurrentTurn, type, item, other));
    }

    /// <summary>Every item counts as the plain ones that were merged into it, so that merging loses nothing.</summary>
    [Fact]
    public void No_request_ever_loses_an_item_or_a_coin()
    {
        var test = new TestBattle(TwoPlayers with { Gold = 0 }); // so that they often can't pay
        var units = new[] { test.Ally(0), test.Ally(1) };
        var friendShop = units[0].GetParty().ItemDatasInFriendShop!;
        // The fixed seed repeats the same requests in every run, so the step number in a failure
        // message leads back to the same case.
        var random = new RandomGeneratorByFixedSeed(20);
        var (bought, sold, refused) = (0, 0, 0);
        for (var i = 0; i < 5000; i++)
        {
            var (unit, other) = i % 2 == 0 ? (units[0], units[1]) : (units[1], units[0]);
            // Mixes items the request may touch with ones it may not, such as those of the other
            // player. The made-up id -7 belongs to no item and also keeps the list from being
            // empty.
            List<ItemData> named = [.. Owned(unit), .. unit.ItemInfo.GetItemDatasInShop(), .. friendShop.GetValues(), .. Owned(other), new(-7, 1)];
            var (item, second) = (named[random.GetRandom(named.Count)], named[random.GetRandom(named.Count)]);
            var type = (ItemRequestType)random.GetRandom((int)ItemRequestType.SynchronizedShopItemDataByServer);
            var worth = WorthOf([item]);
            unit.ItemInfo.IncreaseGold(Income, canIncrease: false);
            // Taken after the income was paid, so that it doesn't count as gold moved by the
            // request. The states are strings and can't change along with the items.
            var before = (Gold: unit.ItemInfo.GetGold(), Worth: WorthOf(Owned(unit)), Other: StateOf(other), All: StateOf(unit), Friends: NamesOf(friendShop.GetValues()));
            test.Log.Take();

            unit.ItemController.AddItemRequest(new ItemRequest(test.Battle.CurrentTurn, type, item.Id, second.Id));
            test.Battle.ProcessUserRequests();

            var gold = unit.ItemInfo.GetGold() - before.Gold;
            // The change in worth tells what happened. A gain must be a purchase of just this item
            // that cost gold, a loss a sale of just this item that brought gold, and with no
            // change only a shop refresh may cost anything.
            switch (WorthOf(Owned(unit)) - before.Worth)
            {
                case > 0 and var gained:
                    Assert.True(type is ItemRequestType.BuyItemInShop or ItemRequestType.BuyItemInFriendShop && gained == worth && gold < 0, $"{i}: {type}");
                    bought++;
                    break;
                case < 0 and var lost:
                    Assert.True(type is ItemRequestType.SellItemInInventory or ItemRequestType.SellItemInWarehouse && -lost == worth && gold > 0, $"{i}: {type}");
                    sold++;
                    break;
                default:
                    Assert.True(gold == 0 || (type == ItemRequestType.RefreshItemShop && gold < 0), $"{i}: {type} moved {gold} gold");
                    break;
            }

            Assert.Equal(before.Other, StateOf(other));
            // No event means the request was refused, so the gold, all items, the shop offers and
            // the friend shop must be just as before.
            if (test.Log.Take().Count == 0)
            {
                Assert.Equal((before.All, before.Friends), (StateOf(unit), NamesOf(friendShop.GetValues())));
                refused++;
            }

            // An item has one place only, so an id found twice among both players and the friend
            // shop would mean that it was copied.
            var ids = units.SelectMany(Owned).Concat(friendShop.GetValues()).Select(static owned => owned.Id).ToList();
            Assert.Equal(ids.Count, ids.Distinct().Count());
        }

        // Guards against a run in which nearly everything was refused, which would pass the checks
        // above without testing much.
        Assert.True(bought > 50 && sold > 50 && refused > 500, $"{bought} bought, {sold} sold, {refused} refused");

        static IEnumerable<ItemData> Owned(Unit unit) => unit.ItemInfo.GetItemDatasInInventory().Concat(unit.ItemInfo.GetItemDatasInWarehouse());
        // The worth doubles with each level: 1, 2, 4. Two items of level 1 merged into one of
        // level 2 are still worth 2.
        static int WorthOf(IEnumerable<ItemData> items) => items.Sum(static item => 1 << (item.GetLevel() - 1));
        static string NamesOf(IEnumerable<ItemData> items) => string.Join(' ', items.Select(static item => $"{item.Id}:{item.TID}:{item.TID2}:{item.TID3}:{item.TID32}"));
        static string StateOf(Unit unit) =>
            $"{unit.ItemInfo.GetGold()} {NamesOf(unit.ItemInfo.GetItemDatasInInventory())}/{NamesOf(unit.ItemInfo.GetItemDatasInWarehouse())}/{NamesOf(unit.ItemInfo.GetItemDatasInShop())}";
    }

    /// <summary>Of different races and materials, so that none merge.</summary>
    private static List<ItemData> Give(TestBattle test, Unit unit, int count)
    {
        // The list must be built at once: a lazy sequence would create new items each time it was
        // read, and the caller would get others than those added.
        var items = Enumerable.Range(0, count).Select(index => MakeItem(test, unit, index)).ToList();
        // Fails as soon as an item lands elsewhere, so the count must fit into the free slots.
        foreach (var item in items)
            Assert.Equal(ItemAddedResult.ToInventory, unit.ItemInfo.AddItem(item, forPrecalculation: false));
        return items;
    }

    /// <summary>
    /// Only creates the item, under the unit's nickname; adding it to the inventory or the shop is
    /// left to the caller. The index picks a row of the item table.
    /// </summary>
    private static ItemData MakeItem(TestBattle test, Unit unit, int index = 0) =>
        test.Battle.ItemPool.CreateNewItem(unit.Nickname, TemplateContainer<ItemsTemplate>.Values[index].Id);
}
