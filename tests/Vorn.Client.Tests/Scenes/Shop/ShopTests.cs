/*
 * Buys the premium pass and checks when it is for sale again. The constructor gives an
 * administrator's account the cash and starts once more, so the client logs in with the new
 * balance. The test then clicks the same card in three states: without a pass, with a fresh one
 * and with one about to end.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;

namespace Vorn.Client.Tests.Scenes.Shop;

public sealed class ShopTests : IDisposable
{
    private readonly LobbyScreen player = new(level: AccountAdminLevel.Administrator);

    public ShopTests()
    {
        player.EnterLobby();
        player.Ask(new CreateCashByAdmin(2000));
        player.Start();
        player.WaitFor<MainSceneUI>();
    }

    private static UserInfo User => UserInfo.Instance;

    public void Dispose() => player.Dispose();

    [Fact]
    public void The_pass_is_sold_again_in_its_last_days()
    {
        ShopControl.Open(ShopPage.Cash);
        player.Screen.StepSeconds(0.5);
        var pass = player.Screen.Game.Root.Descendants().OfType<ProductItem>().Single(IsPass);
        player.Screen.Click(pass.Find("Purchase")!);
        player.Screen.StepSeconds(0.5);
        player.SavePng("shop-question");
        player.Screen.Click("Confirm");
        player.Screen.WaitUntil(static () => RewardControl.RewardBoxUI.IsOpen, "the pass");
        RewardControl.RewardBoxUI.Close();
        player.Screen.StepSeconds(1.5);
        player.SavePng("shop-pass");
        player.Screen.Click(pass.Find("Purchase")!);
        // A fresh pass has too long to run, so the click must not bring up the question.
        Assert.Equal(0, JinterUIManager.PopupCount);

        // Set on the client alone, at the limit itself. The next 1.1 seconds let a full second go
        // by, so that the card can notice.
        User.LeftPremiumSeconds = Consts.PremiumRebuyableSeconds;
        player.Screen.StepSeconds(1.1);
        player.Screen.Click(pass.Find("Purchase")!);
        Assert.Equal(1, JinterUIManager.PopupCount);

        // The card is found by the pass's name in the current language, taken from the template
        // rather than written here.
        static bool IsPass(ProductItem item) =>
            item.Descendants().OfType<Vorn.Engine.Widgets.Label>().Any(static label => label.Text == TemplateContainer<GoodsTemplate>.Find("PremiumPass").NameConditionalRef.Get());
    }
}
