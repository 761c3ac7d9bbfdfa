/*
 * Plays through mail, quests, shop, trophies and the lobby chest by clicking in a real client
 * against its own servers. A typical step clicks, waits in WaitForPresents until the reward window
 * is open, compares both sides in AssertSameAsServers and clears the windows away with
 * CloseReveal. Requests sent through player.Ask change the servers only, so tests that prepare an
 * account that way must copy the answer into UserInfo or log in again before the client knows of
 * it. UserInfo and the UI managers are static, and the tests reach the client's state through
 * them.
 */
using System.Text.Json;
using ClientDataContainer;
using MorvelCore.Network;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Input;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Tests.Scenes;

/// <summary>Everything that a player earns and spends in a day, by mouse. After each step the client knows what the servers know.</summary>
public sealed class DayOfAnAccountTests : IDisposable
{
    private const string NoReturns = "Purchases can't be returned.";

    /// <summary>
    /// An administrator's account, because the tests prepare gems, cards and trophy points with the
    /// ByAdmin requests.
    /// </summary>
    private readonly LobbyScreen player = new(level: AccountAdminLevel.Administrator);

    /// <summary>
    /// xUnit makes a new instance for each test case, so each one starts in the lobby with a
    /// LobbyScreen of its own, and Dispose ends it.
    /// </summary>
    public DayOfAnAccountTests() => player.EnterLobby();

    private static UserInfo User => UserInfo.Instance;

    public void Dispose() => player.Dispose();

    [Fact]
    public void The_mailbox_is_emptied()
    {
        player.ClearStage(1000);
        player.ClearStage(1001);
        player.Screen.Click("Mail");
        player.WaitFor<MailUI>();
        player.Screen.StepSeconds(0.6);
        player.SavePng("mail");
        // Counted before the click, since accepting takes the mail out of this list.
        var mails = User.UserPostData.Count;
        player.Screen.Click(player.Find<MailUIItem>()!.Find("Accept")!);
        WaitForPresents();
        Assert.Equal(mails - 1, User.UserPostData.Count);
        AssertSameAsServers();
        CloseReveal();

        // At least one mail must be left here, both for its contents and for AcceptAll below.
        player.Screen.Click("Information");
        player.Screen.StepSeconds(0.6);
        player.SavePng("mail-contents");
        Assert.DoesNotContain(NoReturns, player.Screen.Texts); // nobody has bought it
        player.Screen.Click("Close");
        player.Screen.StepSeconds(0.6);

        player.Screen.Click("AcceptAll");
        WaitForPresents();
        Assert.Empty(User.UserPostData);
        AssertSameAsServers();
        CloseReveal();
        player.SavePng("mail-empty");
    }

    [Fact]
    public void Gifts_and_finished_quests_are_taken_once()
    {
        // Two story deeds and one goblin are reported without waiting for answers in between.
        for (var i = 0; i < 2; i++)
            QuestControl.QuestRefreshAsync(PeriodicQuestType.DoStory);
        QuestControl.QuestRefreshAsync(PeriodicQuestType.KillGoblin);
        player.Screen.WaitUntil(static () => User.UserQuestData.Exists(static quest => // deeds are told in their order, so this is the last one
            quest.Count > 0 && TemplateContainer<AchievementsTemplate>.Find(quest.TemplateId).Mission.Type == PeriodicQuestType.KillGoblin));
        Assert.True(QuestControl.IsNoticeCompleteQuest() && User.UserQuestData.Exists(QuestControl.CanTake));
        AssertSameAsServers();

        player.Screen.Click("Quests");
        player.WaitFor<QuestUI>();
        player.Screen.StepSeconds(0.6);
        player.SavePng("quests");
        // The same name twice means two different gifts: a taken one is disabled or gets its
        // cover, so the search moves on to the next button that can still be used.
        foreach (var button in new[] { "TakeGift", "TakeGift", "TakeReward" })
        {
            // A reward may be gold or gems, so both are remembered and one of them has to grow.
            var (gold, gems) = (User.UserResourceData.Gold, User.UserResourceData.Cash);
            player.Screen.Click(player.Find<QuestUI>()!.Descendants().OfType<Button>().First(one => one.Name == button && one.Enabled && IsUncovered(one)));
            WaitForPresents();
            Assert.True(User.UserResourceData.Gold > gold || User.UserResourceData.Cash > gems);
            AssertSameAsServers();
            CloseReveal();
        }

        player.Screen.StepSeconds(0.5);
        player.SavePng("quests-taken");
        // The three clicks must have taken whatever the notice was about.
        Assert.False(QuestControl.IsNoticeCompleteQuest());
    }

    [Fact]
    public void Free_offers_are_taken_and_others_bought_as_long_as_there_is_money()
    {
        player.Screen.Click("Shop");
        player.WaitFor<ShopUI>();
        player.Screen.StepSeconds(0.8);
        player.SavePng("shop");
        // The first three daily products are free and the fourth costs gold. The end of the
        // question tells which is which, and Buy checks it.
        for (var i = 0; i < 4; i++)
            Buy(ProductsOn("Daily")[i], i < 3 ? "for free?" : " gold");
        Assert.False(ShopControl.HasDailyGift());
        Assert.Equal(1, User.UserQuestData.Find(static quest => quest.TemplateId == 1014)!.Count);

        var chest = ProductsOn("Box")[0];
        player.Screen.Click(chest.Find("Information")!);
        player.Screen.StepSeconds(0.5);
        Assert.Equal(2, player.Screen.Texts.Count(static text => text == NoReturns)); // the shop says it, too
        RewardControl.RewardBoxInformationUI.Close();
        player.Screen.StepSeconds(0.5);
        // One gem is too little for the chest, so the purchase has to end in a message and leave
        // both sides as they were.
        SetGems(1);
        player.Screen.Click(chest.Find("Purchase")!);
        player.Screen.StepSeconds(0.5);
        Assert.Contains("Not enough gems.", player.Screen.Texts);
        JinterUIManager.ClosePopup();
        player.Screen.StepSeconds(0.5);
        AssertSameAsServers();

        // Exactly the price of the four purchases that follow: chest, gold, premium pass and skin.
        // A wrong price anywhere shows up as a balance other than 0 below.
        SetGems(((string[])["ChestIron", "Gold_1", "PremiumPass", "Fighter.alt"]).Sum(static goods => TemplateContainer<GoodsTemplate>.Find(goods).Asset.Value));
        Buy(chest);
        Buy(ProductsOn("Gold")[0]);
        Buy(ProductsOn("Money")[1]);
        Assert.True(User.IsPremiumUser());
        Buy(ProductsOn("Skin")[0]);
        player.SavePng("shop-bought");
        Assert.Equal(0, User.UserResourceData.Cash);

        // The offer paid by an advertisement gives at once, without a question. The balance was 0,
        // so afterwards it is the reward and nothing else.
        Buy(ProductsOn("Money")[0], question: null);
        player.Screen.StepSeconds(1.2);
        player.SavePng("shop-waiting");
        Assert.Equal(Consts.AdvertisementReward, User.UserResourceData.Cash);
        // Looked up anew after the purchase; the offer can't be taken a second time right away.
        Assert.False(((Button)ProductsOn("Money")[0].Find("Purchase")!).Enabled);
    }

    [Fact]
    public void A_trophy_road_is_walked_first_without_and_then_with_a_pass()
    {
        // With 460 points the steps from 100 to 400 are reached and 500 is not.
        player.Ask(new ModifyTrophyPointByAdmin(460));
        // Changes the stored account directly on the servers. The client learns of it only through
        // the login below, whose answer is put into UserInfo.
        player.Servers.Players.Transact(() =>
        {
            var account = player.Servers.Players.FindByNickname(User.LocalUserData.NickName)!;
            account.MarkedRoads.Add(BattlePassTypeForTrophyReward.Pvp);
            player.Servers.Players.Save(account);
        });
        User.SetUser(player.Ask(new Login(0)));
        MainControl.UpdateRewardNotice();

        player.Screen.Click("Rewards");
        player.WaitFor<TrophyUI>();
        player.Screen.StepSeconds(1);
        player.SavePng("trophies");
        player.Screen.Click("Pve");
        player.Screen.StepUntil(() => !JinterUIManager.IsLoading());
        player.Screen.StepSeconds(1);
        player.SavePng("trophies-labyrinth");
        player.Screen.Click("Pvp");
        player.Screen.StepUntil(() => !JinterUIManager.IsLoading());
        player.Screen.StepSeconds(1);
        // Step 100 is left out, so that the notice must remain.
        foreach (var point in new[] { "400", "300", "200" })
            Take(point, isPremium: false);
        Assert.True(TrophyControl.HasNotice(TrophyRoad.All[0])); // one is left

        SetGems(600);
        // Without a pass this click may give nothing and must not open a popup either.
        player.Screen.Click(Step("400").Find("TakePremium")!);
        player.Screen.StepSeconds(0.4);
        Assert.False(JinterUIManager.PopupCount > 0 || RewardControl.RewardBoxUI.IsOpen);
        // The pass is bought in the shop while the trophies stay open behind it, so the way back
        // has to show them with the pass.
        ShopControl.Open(ShopPage.Cash);
        player.WaitFor<ShopUI>();
        player.Screen.StepSeconds(0.5);
        Buy(ProductsOn("Money")[1]);
        player.Screen.Click(player.Find<ShopUI>()!.Find("Back")!);
        player.Screen.StepSeconds(1);
        player.SavePng("trophies-pass");
        Take("400", isPremium: true);
        Take("300", isPremium: true);
        Take("200", isPremium: true);
        // Back to the start of the road, so that the step for 100 can be clicked.
        player.Find<ScrollList<TrophyUIStep>>()!.Offset = 0;
        player.Screen.Step(2);
        Take("100", isPremium: true);
        Take("100", isPremium: false);
        player.Screen.StepUntil(() => !TrophyControl.HasNotice(TrophyRoad.All[0]));
        // Asks the servers themselves, as the client's notice alone would not prove that they have
        // nothing left to give.
        Assert.DoesNotContain(player.Ask(new Login(0)).TrophyRewardUpdateds, static road => road.Updated != 0);

        // Nothing is to be had twice, and what lies ahead not at all.
        var known = User.UserResourceData.Gold;
        // Step 100 has been taken and step 500 lies above the 460 points. Neither click may open
        // the reward window or change the gold.
        player.Screen.Click(Step("100").Find("Take")!);
        player.Screen.Click(Step("500").Find("Take")!);
        player.Screen.StepSeconds(0.5);
        Assert.False(RewardControl.RewardBoxUI.IsOpen);
        Assert.Equal(known, User.UserResourceData.Gold);
        player.SavePng("trophies-taken");
    }

    /// <summary>
    /// A step is known by a label with exactly this text, so "100" doesn't find "1000". Steps that
    /// aren't active in the tree are passed over, because the test has also opened the other road.
    /// </summary>
    private TrophyUIStep Step(string point) =>
        player.Find<TrophyUI>()!.Descendants().OfType<TrophyUIStep>().First(step => step.ActiveInTree && step.Descendants().OfType<Label>().Any(label => label.Text == point));

    /// <summary>
    /// Takes one reward of a step and returns with the windows closed, so that calls can follow one
    /// another directly.
    /// </summary>
    private void Take(string point, bool isPremium)
    {
        player.Screen.Click(Step(point).Find(isPremium ? "TakePremium" : "Take")!);
        WaitForPresents();
        AssertSameAsServers();
        CloseReveal();
    }

    [Fact]
    public void Servers_that_die_under_a_click_give_once_and_so_do_two_windows()
    {
        player.Screen.Click("Quests");
        player.WaitFor<QuestUI>();
        player.Screen.StepSeconds(0.5);
        // The servers are gone before the click, so its request can't be answered until they run
        // again. The presents must then come without a second click.
        player.StopServers();
        player.Screen.Click(player.Find<QuestRewardBox>()!.Find("TakeGift")!);
        player.Screen.StepSeconds(0.5);
        player.StartServers();
        WaitForPresents();
        AssertSameAsServers();
        CloseReveal();
        player.Screen.Click(player.Find<QuestUI>()!.Find("Back")!);
        player.Screen.StepSeconds(0.5);

        // The other window takes a mail that this one still shows.
        player.ClearStage(1000);
        player.Screen.Click("Mail");
        player.WaitFor<MailUI>();
        player.Screen.StepSeconds(0.5);
        // The newest mail has the highest id. The click below goes to the first item of the list,
        // so that item has to be the same mail.
        var mail = User.UserPostData.MaxBy(static mail => mail.Id)!;
        // Sent past the client's own state: the servers have handed the mail out, but UserInfo and
        // the open mailbox still hold it.
        player.Ask(new ReceivePost(mail.Id));
        player.Screen.Click(player.Find<MailUIItem>()!.Find("Accept")!);
        player.Screen.StepUntil(() => JinterUIManager.PopupCount > 0);
        player.Screen.StepSeconds(0.5);
        player.SavePng("mail-taken-elsewhere");
        // The refused mail must leave the list, and no reward may be shown for it.
        Assert.DoesNotContain(mail, User.UserPostData);
        Assert.False(RewardControl.RewardBoxUI.IsOpen);

        // Read from the servers before the restart. The new start has to load the same amount,
        // which shows that the mail was paid out only once.
        var owned = player.Ask(new Login(0)).UserData.Gold;
        player.Start();
        player.WaitFor<MainSceneUI>();
        Assert.Equal(owned, User.UserResourceData.Gold);
        AssertSameAsServers();
    }

    [Fact]
    public void Labyrinth_cards_open_the_chest_in_the_lobby()
    {
        // Two more cards than one chest costs, so that opening it leaves 2. The answer is written
        // into UserInfo by hand, and the lobby has to be told to draw the new count.
        User.UserResourceData.PveCards = player.Ask(new CreatePveCardByAdmin(Consts.PveCardOpenCost + 2)).UpdatedPveCard;
        player.Find<MainSceneUI>()!.UpdateDungeonReward();
        player.Screen.Click("Chest");
        WaitForPresents();
        Assert.Contains($"2/{Consts.PveCardOpenCost}", player.Screen.Texts);
        AssertSameAsServers();
        CloseReveal();

        // The 2 cards left don't pay for another chest, so a popup comes in place of the reward.
        player.Screen.Click("Chest");
        player.Screen.StepSeconds(0.5);
        Assert.False(RewardControl.RewardBoxUI.IsOpen);
        Assert.Equal(1, JinterUIManager.PopupCount);
    }

    /// <summary>Many buttons, quickly, and at the wrong moment.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Restless_hands_break_nothing(int seed)
    {
        // Gives the random clicks mails, gems, cards and trophies to spend. The login and the mail
        // refresh then bring the client up to date before it starts.
        player.ClearStage(1000);
        player.Ask(new CreateCashByAdmin(3000));
        player.Ask(new CreatePveCardByAdmin(12));
        player.Ask(new ModifyTrophyPointByAdmin(1500));
        User.SetUser(player.Ask(new Login(0)));
        MailControl.RefreshDataAsync();

        // The seed repeats the same draws, so a failing case can be run again. Adding or moving a
        // call to random changes what the seeds test.
        var random = new Random(seed);
        Action[] doors = [MailControl.Open, QuestControl.Open, TrophyControl.Open, RewardControl.OpenRewardBoxAsync, static () => ShopControl.Open(ShopPage.Box)];
        for (var i = 0; i < 300; i++)
        {
            // On average one round in twelve opens a window directly, whatever is open at the
            // time.
            if (random.Next(12) == 0)
                doors[random.Next(doors.Length)]();
            if (random.Next(15) == 0)
                player.Screen.Press(Key.Escape);
            // Collected anew in each round, because windows open and close in between. Buttons of
            // the lobby and those that log out are left alone.
            var buttons = player.Screen.Game.Root.Descendants().OfType<Button>().Where(static button => button.ActiveInTree && !IsOfLobby(button) && !LogsOut(button)).ToList();
            // With no button there is nothing to choose from, and the index would be out of range.
            if (buttons.Count > 0)
                player.Screen.Click(buttons[random.Next(buttons.Count)]);
            // Waits 0 to 24 steps, so that some clicks fall into a running request or transition.
            player.Screen.StepUnseen(random.Next(25));
        }

        for (var i = 0; i < 2; i++) // what a click has begun may ask the servers later
        {
            player.Screen.StepSeconds(1);
            Assert.True(player.Screen.StepUntil(() => !JinterUIManager.IsLoading()));
        }

        AssertSameAsServers();

        // A click through a screen that closes can lead into the settings.
        static bool LogsOut(Button button) => button.Name.StartsWith("Logout", StringComparison.Ordinal);

        // Climbs from the button to its parents. It ends with true at the lobby's screen and with
        // false above the root.
        static bool IsOfLobby(Node? node) => node is MainSceneUI || (node is not null && IsOfLobby(node.Parent));
    }

    /// <summary>
    /// Opens a page of the shop and finds its products by position: the number of tabs before the
    /// named one is the index of the list. For the third tab two are counted, and ElementAt(2) is
    /// the third list. Tabs and lists must therefore stand in the same order.
    /// </summary>
    private List<ProductItem> ProductsOn(string page)
    {
        player.Screen.Click(page);
        player.Screen.StepSeconds(0.8);
        var parts = player.Find<ShopUI>()!.Descendants().ToList();
        var shelf = parts.OfType<Tab>().TakeWhile(tab => tab.Name != page).Count();
        return [.. parts.OfType<ShopUICategoryList>().ElementAt(shelf).Children.OfType<ProductItem>()];
    }

    /// <param name="question">How it ends. Null when nothing is asked.</param>
    private void Buy(ProductItem product, string? question = " gems")
    {
        // A product can hold more than one button of this name, and only the active one counts.
        player.Screen.Click(product.Descendants().OfType<Button>().First(static button => button is { Name: "Purchase", ActiveInTree: true }));
        player.Screen.StepSeconds(0.3);
        if (question is not null)
        {
            // The same text must contain a question mark and end as given: "for free?" satisfies
            // both at once, while " gems" needs the mark earlier in the text.
            Assert.Contains(player.Screen.Texts, text => text.Contains('?') && text.EndsWith(question, StringComparison.Ordinal));
            player.Screen.Click("Confirm");
        }

        WaitForPresents();
        AssertSameAsServers();
        CloseReveal();
    }

    /// <summary>
    /// Sets the gems on both sides to an exact number. The servers are sent a difference, which may
    /// be negative: from 500 down to 1 it is -499.
    /// </summary>
    private void SetGems(int gems)
    {
        User.UserResourceData.Cash = player.Ask(new CreateCashByAdmin(gems - User.UserResourceData.Cash)).Cash;
        // Assigning the number draws nothing, so the header and the shop are refreshed by hand.
        // The shop may be closed, as on the trophy road.
        MainControl.RefreshProperty();
        player.Find<ShopUI>()?.Refresh();
    }

    /// <summary>
    /// A gift that has been taken is covered by a sibling of the button. Without such covers the
    /// button counts as free.
    /// </summary>
    private static bool IsUncovered(Button button) => button.Parent!.Children.OfType<DoneCover>().All(static cover => !cover.Active);

    /// <summary>The player may have to read something before.</summary>
    private void WaitForPresents() => player.Screen.WaitUntil(static () => RewardControl.RewardBoxUI.IsOpen && !JinterUIManager.IsLoading(), "the presents");

    /// <summary>
    /// Returns only when nothing lies over the screen, since a window left open would catch the
    /// next click.
    /// </summary>
    private void CloseReveal()
    {
        player.Screen.StepSeconds(0.3);
        // Current is read anew after going back, because another reveal may have followed. Popups
        // lie above it and are closed first.
        while (RewardControl.RewardBoxUI.Current is { } reveal)
        {
            for (; JinterUIManager.PopupCount > 0; player.Screen.StepSeconds(0.3))
                JinterUIManager.ClosePopup(); // the account may have risen
            reveal.GoBack();
            player.Screen.StepSeconds(0.3);
        }

        // Clicks away one tutorial notice after another until none is found.
        while (player.Find<TutorialNotice>() is { } notice)
            player.Screen.Click(notice);
    }

    /// <summary>
    /// Compares the client's account with a fresh login as serialized text. It waits for equality
    /// first and asserts only then, so a difference that lasts is reported with both texts.
    /// </summary>
    private void AssertSameAsServers()
    {
        // Deeds for quests are reported by the way, and their answers may still be coming.
        var tries = 100;
        // Counts down before each wait, so there are at most 99 waits of 10 steps. Each comparison
        // logs in again.
        while (!Pairs().All(static pair => pair.Server == pair.Client) && --tries > 0)
            player.Screen.StepUnseen(10);
        Assert.All(Pairs(), static pair => Assert.Equal(pair.Server, pair.Client));

        (string Server, string Client)[] Pairs()
        {
            // Mails are compared by sorted ids, so neither their order nor their contents matter.
            // The other lists must agree in their order, too.
            var server = player.Ask(new Login(0));
            return
            [
                (Text(server.UserData), Text(User.UserResourceData)),
                (Text(server.CharacterUpgradedDatas), Text(User.CharacterUpgradedDatas)),
                (Text(server.PostDatas.Select(static mail => mail.Id).Order()), Text(User.UserPostData.Select(static mail => mail.Id).Order())),
                (Text(server.DailyAchievementDatas), Text(User.UserQuestData)),
                (Text(server.DailyGoodDatas), Text(User.ProductData)),
            ];
        }

        // Both sides go through the same serializer options, so equal data gives equal text and
        // the types need no equality of their own.
        static string Text<T>(T value) => JsonSerializer.Serialize(value, WireJson.Messages);
    }
}
