/*
 * Clicks twice or more on shop buttons and the panel's arrow, with a gap long enough for the
 * screen to change in between, and checks that the later click does not hit what has come up under
 * the pointer. Click does the work for all tests: it fixes the place once and presses there each
 * time, whatever lies there by then. The tests then compare the hero's gold and offers or look for
 * open popups.
 */
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Engine;
using ItemContainerType = Vorn.Client.Constants.ItemContainerType;

namespace Vorn.Client.Tests.BattleHud;

/// <summary>Somebody who double-clicks everything, and slowly. What one click has done is there before the second one.</summary>
public sealed class SlowClicksTests : IDisposable
{
    private readonly ArenaGame game = new();

    /// <summary>
    /// Field initialisers run before this body, so the game is up when the controller is asked for.
    /// </summary>
    public SlowClicksTests() => ArenaGame.Session.SkillLevelUpController!.SetAskedPopup(true); // nothing else opens

    public void Dispose() => game.Dispose();

    public static TheoryData<double> Gaps => [0.35, 0.45];

    [Theory]
    [MemberData(nameof(Gaps))]
    public void One_offer_is_bought_and_not_its_neighbour(double seconds)
    {
        game.Hud.GetInventoryManager().ChangeShopMode(true); // a button below each offer
        game.Hud.RefreshMyShop();
        game.Screen.StepUnseen(40);
        var offers = ArenaGame.Hero.ItemInfo.GetItemDatasInShop().ToArray();

        DoubleClick(game.Screen.Game.Root.Descendants().OfType<BuyButton>().First(static button => button.ActiveInTree), seconds);

        // Exactly the first offer is gone and the others keep their order. A second purchase would
        // leave offers[2..] already here.
        Assert.Equal(offers[1..], ArenaGame.Hero.ItemInfo.GetItemDatasInShop());
        game.Screen.StepUnseen(40);
        // Searched for again, since the first active button now belongs to another offer.
        DoubleClick(game.Screen.Game.Root.Descendants().OfType<BuyButton>().First(static button => button.ActiveInTree), seconds);
        Assert.Equal(offers[2..], ArenaGame.Hero.ItemInfo.GetItemDatasInShop());
    }

    /// <summary>Its button lies over other offers.</summary>
    [Theory]
    [MemberData(nameof(Gaps))]
    public void What_lies_below_a_popup_is_not_clicked_with_it(double seconds)
    {
        game.Screen.Click(game.SlotsOf(ItemContainerType.Shop)[3].GetItemIcon()!);
        game.Screen.StepUnseen(40);

        DoubleClick(game.Screen.Find("buy")!, seconds);

        // A click that fell through could show either as a changed number of offers or as another
        // popup, so both are checked.
        Assert.Equal(3, ArenaGame.Hero.ItemInfo.GetItemDatasInShop().Count);
        Assert.False(UIManager.HasAnyPopup());
    }

    [Theory]
    [MemberData(nameof(Gaps))]
    public void Free_offers_are_seen_before_others_are_paid(double seconds)
    {
        ArenaGame.Hero.ItemInfo.SetCurrentRefreshPriceFree(1);
        // The free refresh was set directly on the hero, so the button has to be told.
        game.Hud.RefreshRefreshButton();
        game.Screen.StepUnseen(40);
        var gold = ArenaGame.Hero.ItemInfo.GetGold();
        var offers = ArenaGame.Hero.ItemInfo.GetItemDatasInShop().ToArray();

        DoubleClick(game.Screen.Find("refresh")!, seconds);

        Assert.Equal(gold, ArenaGame.Hero.ItemInfo.GetGold());
        // Together with the unchanged gold this shows that the first click did refresh and the
        // second one did not pay.
        Assert.NotEqual(offers, ArenaGame.Hero.ItemInfo.GetItemDatasInShop());
    }

    /// <summary>The first ones between two rounds cost nothing, and then the next round begins under the pointer.</summary>
    [Fact]
    public void Nobody_pays_who_still_means_the_offers_of_the_break()
    {
        JinterSceneManager.LoadScene(SceneType.BattleScene);
        game.Screen.StepUnseen(20);
        var gold = ArenaGame.Hero.ItemInfo.GetGold();

        // A single click needs no gap, hence 0. These are two separate calls: the first must cost
        // nothing, the second exactly one refresh.
        Click(game.Screen.Find("refresh")!, 0, times: 1);
        Assert.Equal(gold, ArenaGame.Hero.ItemInfo.GetGold());
        Click(game.Screen.Find("refresh")!, 0, times: 1);
        Assert.Equal(gold - ArenaGame.Hero.GetCurrentRefreshPrice(), ArenaGame.Hero.ItemInfo.GetGold());
    }

    /// <summary>Three cost nothing, then four are paid.</summary>
    [Theory]
    [MemberData(nameof(Gaps))]
    public void Whoever_goes_on_asking_for_offers_loses_only_the_click_after_the_last_free_ones(double seconds)
    {
        ArenaGame.Hero.ItemInfo.SetCurrentRefreshPriceFree(3);
        game.Hud.RefreshRefreshButton();
        game.Screen.StepUnseen(40);
        var gold = ArenaGame.Hero.ItemInfo.GetGold();

        // Of eight clicks, 1 to 3 are free, 4 does nothing and 5 to 8 pay. The sum below takes one
        // price for all four, so it must not change from one refresh to the next.
        Click(game.Screen.Find("refresh")!, seconds, times: 3 + 1 + 4);

        Assert.Equal(gold - 4 * ArenaGame.Hero.GetCurrentRefreshPrice(), ArenaGame.Hero.ItemInfo.GetGold());
    }

    /// <summary>The panel comes up below the pointer, with the wish where the arrow was.</summary>
    [Theory]
    [MemberData(nameof(Gaps))]
    public void The_panel_comes_back_and_nothing_on_it_is_clicked(double seconds)
    {
        // Sends the panel away first, so that the double click can bring it back. Height 0 at the
        // end means that it stayed.
        game.Screen.Click("arrow-down");
        game.Screen.StepUnseen(60);

        DoubleClick(game.Screen.Find("arrow-down")!, seconds);

        Assert.False(UIManager.HasAnyPopup());
        Assert.Equal(0, game.Hud.GetInventoryManager().ToWorld(default).Y);
    }

    private void DoubleClick(Node node, double seconds) => Click(node, seconds, times: 2);

    /// <param name="seconds">Between two clicks.</param>
    private void Click(Node node, double seconds, int times)
    {
        // Taken before the first press and kept, even if the node moves or disappears after it.
        var place = node.ToWorld(node.Size / 2);
        for (var i = 0; i < times; i++)
        {
            // The gap runs from release to press: 0.35 seconds are 21 frames, and with the 5
            // frames held down 26 lie between two presses. The first press does not wait.
            game.Screen.StepUnseen(i == 0 ? 0 : (int)Math.Round(seconds * 60));
            game.Screen.Game.Pointer.Press(place);
            game.Screen.StepUnseen(5);
            game.Screen.Game.Pointer.Release(place);
        }

        // Gives the last click time to take effect before the caller checks.
        game.Screen.StepUnseen(20);
    }
}
