/*
 * Tests the cards of weekly clan goods without a login: the constructor fills the static UserInfo
 * by hand and points the web client at a FakeWebServer, whose prepared answer settles the
 * purchase. Show puts a card on a shelf in the tree; the test buys from it, sells it out and reads
 * the time until the restock.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;
using Vorn.Client.Tests.NetworkModule;
using Vorn.Engine;

namespace Vorn.Client.Tests.Scenes.Shop;

public sealed class ClanGoodTests : IDisposable
{
    private readonly ClientScreen client = new();
    private readonly FakeWebServer server = new();

    public ClanGoodTests()
    {
        WebServerClientModule.Instance.Initialize(new WebServerClientConfig(server.Address));
        User.LocalUserData = new ClientUserData();
        User.ClanData = new ClanData();
        User.ClanMemberInfo = new ClanMemberInfo { ClanPoint = 800 };
        User.ClanGoodsPurchasedInfos = [];
        TimeControl.RemainTimeWeek = 300_000;
        JinterUIManager.IgnoreAlert = true; // without a login, the first grant is a new level
    }

    private static UserInfo User => UserInfo.Instance;

    public void Dispose()
    {
        JinterUIManager.IgnoreAlert = false;
        (User.ClanData, User.ClanMemberInfo) = (null, null);
        server.Dispose();
        client.Dispose();
    }

    [Fact]
    public void Weekly_goods_are_bought_until_there_are_none_left_and_higher_clans_get_more()
    {
        var shelf = new Node();
        client.Screen.Game.Root.Add(shelf);
        var (pieces, skills) = (Show("ClanPieceBox", 40), Show("ClanSkillBox", 320));
        // Prepared before the click, under the name of the request. The amounts are arbitrary on
        // purpose: the client has to take them over, not reckon them from its 800 points.
        server.Answers["PurchaseClanGoods"] = new PurchaseClanGoodsResponse
        {
            Ok = true, UpdatedGold = 5, UpdatedCash = 6, UpdatedClanPoint = 450, LeftSecondsToNextWeekReset = 200_000, Rewards = new Rewards { Gold = 5 },
        };

        client.Screen.StepSeconds(0.2);
        Assert.Contains("Needs clan level 2", client.Screen.Texts);
        client.Screen.Click(skills.Find("Purchase")!);
        // The clan's level is too low for this card, so its button must not even ask.
        Assert.Equal(0, JinterUIManager.PopupCount);

        client.Screen.Click(pieces.Find("Purchase")!);
        client.Screen.StepSeconds(0.4);
        client.Screen.Click("Confirm");
        Assert.True(client.Screen.StepUntil(() => RewardControl.RewardBoxUI.IsOpen));
        Assert.Equal((5, 6, 450), (User.UserResourceData.Gold, User.UserResourceData.Cash, User.ClanMemberInfo!.ClanPoint));
        RewardControl.RewardBoxUI.Close();

        // The purchase made this entry in a list that was empty. A count of 2 sells the card out.
        User.ClanGoodsPurchasedInfos[0].PurchasedCount = 2;
        // Called by hand, so the card is refreshed without waiting for the clock.
        TimeControl.SecondChangeHandler!();
        client.Screen.StepSeconds(0.5);
        client.SavePng("clan-goods");
        // The answer's 200,000 seconds are 2 days and 27,200 seconds, so 7 full hours. The 300,000
        // set at the beginning would read 3 days and 11 hours.
        Assert.Contains(client.Screen.Texts, static text => text.StartsWith("Restock in\n02d 07h", StringComparison.Ordinal));

        ShopUICategoryItem Show(string name, float x)
        {
            var card = JinterObjectPool.Spawn<ShopUICategoryItem>(shelf);
            card.Position = new(x, 140);
            card.Setup(new ClanGood(TemplateContainer<ClanGoodsTemplate>.Find(name)), "Weekly", "Weekly");
            return card;
        }
    }
}
