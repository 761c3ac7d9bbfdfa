/*
 * Checks what a computer-led hero decides to buy, sell or refresh. A test gives the Buyer gold and
 * offers, and Decide asks its AIItemController for requests without carrying them out, so it can
 * be repeated on the same state. ProcessItemRequests then executes the requests that the last
 * Decide left in the controller.
 */
using ClientDataContainer;
using GameContents.Battle.AI;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;

namespace GameContents.Tests.Battle;

/// <summary>Heroes that the computer leads look after their items themselves.</summary>
public class ShoppingTests
{
    /// <summary>
    /// xUnit creates the class anew for each test, so gold, shops and wishes do not carry over.
    /// </summary>
    private readonly TestBattle test = new(new TestBattle.Settings { Allies = [TestBattle.Fighter, TestBattle.Priest] });

    private Unit Buyer => test.Ally();

    [Fact]
    public void A_companion_buys_what_helps_it_most_and_leaves_a_teammate_its_wish()
    {
        var (strong, weak) = (MakeItem(ItemTier.Four), MakeItem(ItemTier.One));
        Buyer.ItemInfo.IncreaseGold(1000, canIncrease: false);
        Buyer.SetShopItems([]);
        // The weaker item is pushed first, so the choice of the stronger one cannot come from the
        // order in the shop.
        Buyer.GetParty().PushItemToFriendShop(weak);
        Buyer.GetParty().PushItemToFriendShop(strong);

        Assert.Equal([(ItemRequestType.BuyItemInFriendShop, strong.Id)], Decide());
        // A wish names the template (TID), whereas a request names the single item (Id).
        test.Ally(1).DesiredItem(strong.TID);
        Assert.Equal([(ItemRequestType.BuyItemInFriendShop, weak.Id)], Decide());
        test.Ally(1).DesiredItem(Consts.InvalidItemId);
        Assert.Equal([(ItemRequestType.BuyItemInFriendShop, strong.Id)], Decide());
    }

    [Fact]
    public void With_all_slots_taken_a_worse_item_makes_room_for_a_better_one()
    {
        // Filling every slot with items below tier five forces a sale before the purchase; the
        // order of the two requests matters.
        foreach (var template in TemplateContainer<ItemsTemplate>.Values.Where(static template => template.Tier < ItemTier.Five).Take(Consts.MaxItemSlot))
            Buyer.ItemInfo.AddItem(test.Battle.ItemPool.CreateNewItem("", template.Id), forPrecalculation: false);
        var offer = MakeItem(ItemTier.Five);
        Buyer.SetShopItems([offer]);
        Buyer.ItemInfo.IncreaseGold(500, canIncrease: false);
        var power = Buyer.GetCurrentTotalPower();

        Assert.Equal([ItemRequestType.SellItemInInventory, ItemRequestType.BuyItemInShop], Decide().ConvertAll(static request => request.Type));
        Buyer.ProcessItemRequests();

        Assert.Equal(Consts.MaxItemSlot, Buyer.ItemInfo.GetItemDatasInInventory().Count);
        Assert.Contains(offer, Buyer.ItemInfo.GetItemDatasInInventory());
        Assert.True(Buyer.GetCurrentTotalPower() > power);
    }

    [Fact]
    public void Who_has_nothing_to_buy_looks_for_new_offers_while_enough_gold_is_left()
    {
        Buyer.SetShopItems([]);
        // Exactly 10 gold would be left after a refresh, which is not enough. One more coin,
        // leaving 11, brings the request.
        Buyer.ItemInfo.IncreaseGold(Buyer.GetCurrentRefreshPrice() + 10, canIncrease: false);

        Assert.Empty(Decide());
        Assert.True(Buyer.IsAiFinished());

        Buyer.ItemInfo.IncreaseGold(1, canIncrease: false);
        Assert.Equal([(ItemRequestType.RefreshItemShop, -1)], Decide());
    }

    private List<(ItemRequestType Type, int Item)> Decide()
    {
        // The cast holds because TestBattle gives its heroes an AIItemController. Old requests are
        // cleared first, or they would mix with the new ones.
        var shopper = (AIItemController)Buyer.ItemController;
        shopper.ClearItemRequests();
        shopper.DecideAIItemRequests();
        return shopper.GetItemRequests().ConvertAll(static request => (request.Type, request.RelatedItem1));
    }

    /// <summary>A fighter has a use for it.</summary>
    private ItemData MakeItem(ItemTier tier) =>
        test.Battle.ItemPool.CreateNewItem("", ItemListCacher.Instance.ItemToTierMap[tier].First(static template => template.PhysicalAttack > 0).Id);
}
