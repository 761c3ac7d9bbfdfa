/*
 * Plays the lobby as a user would, by clicks, keys and scrolling on a headless client that talks
 * to local servers. Each test starts in the lobby with the Magician chosen, acts, lets time pass
 * with the Step and Wait methods and then looks at the node tree or the user's data. Tests also
 * write straight into the shared UserInfo.Instance; the lobby shows such changes only after its
 * update methods are called, which SetProgress does for the story. JinterUIManager's popups and
 * loading state are shared in the same way.
 */
using System.Numerics;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI.Style;
using Vorn.Engine.Input;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Tests.Scenes;

public sealed class LobbyTests : IDisposable
{
    private readonly LobbyScreen player = new();

    /// <summary>
    /// xUnit creates a new instance for each test and each theory row, so every one has its own
    /// servers and a fresh player.
    /// </summary>
    public LobbyTests() => player.EnterLobby();

    private static UserInfo User => UserInfo.Instance;

    public void Dispose() => player.Dispose();

    [Fact]
    public void Every_button_answers_and_the_lobby_is_there_again()
    {
        // The lobby is tried with no stage cleared and with stages 1000 to 1006 cleared, since
        // locked and open buttons answer differently.
        foreach (var progress in new[] { 0, 7 })
        {
            SetProgress(progress);
            // The list is fixed before the first click, because Buttons is lazy and the clicks
            // change the tree it walks.
            var buttons = Buttons().ToList();
            // Without a minimum, an empty lobby would pass the loop below.
            Assert.True(buttons.Count > 20);
            foreach (var button in buttons)
            {
                // A copy of the texts, to be compared with those on the screen after the click.
                var before = player.Screen.Texts.ToList();
                player.Screen.Click(button);
                player.Screen.StepUntil(() => !JinterUIManager.IsLoading());
                player.Screen.StepSeconds(0.3);
                // An answer is any change in the visible texts; a disabled button may stay silent.
                Assert.True(!before.SequenceEqual(player.Screen.Texts) || !button.Enabled, $"{button.Parent} {button} {button.Text} does nothing");
                for (var keys = 0; keys < 3 && player.Find<MainSceneUI>() is null; keys++)
                {
                    player.Screen.Press(Key.Escape); // the button led into a scene of its own, which may explain itself first
                    player.Screen.StepSeconds(0.5);
                }

                // Each round closes at most what one Escape can close. After five presses with
                // something still open, the assertion fails instead of looping forever.
                for (var keys = 0; JinterUIManager.PopupCount > 0 || JinterUIManager.IsScreenCovered; keys++)
                {
                    Assert.True(keys < 5, $"There is no way out of what {button.Parent} {button} {button.Text} opens");
                    player.Screen.Press(Key.Escape);
                    player.Screen.StepSeconds(0.4);
                }

                // A button may have turned the lobby to the clan's side, where the remaining
                // buttons of the list could not be clicked as before.
                ReturnToMainView();
            }
        }
    }

    [Fact]
    public void A_chapter_that_this_version_does_not_have_can_be_left()
    {
        // Announced before the chapter is opened. The stage number belongs to chapter index 99
        // below, so the two change together.
        player.ExpectError("cannot find first stage 1495");
        User.SetCurrentChapterIndex(99);
        JinterUIManager.ShowPopup<TestStoryUI>().Setup();
        JinterUIManager.ClosePopup();
        player.Screen.Click("Campaign");
        player.WaitFor<StorySceneUI>();
        player.Screen.Press(Key.Escape);
        player.WaitFor<MainSceneUI>();
    }

    [Fact]
    public void Escape_leads_out_of_the_wait_for_a_game_whose_server_is_gone()
    {
        player.ExpectError("ConnectCallback");
        // A loopback address keeps the attempt to connect on this machine.
        User.GameToReconnectInfo = new GameToReconnectInfo { GameServerIp = "127.0.0.9", GameMode = GameMode.PVP };
        ContentsControl.TryReconnectGame();
        player.Screen.StepSeconds(1);
        player.SavePng("lobby-waiting-for-a-game");
        // Proves that the client is still waiting, so that the Escape below really interrupts
        // something.
        Assert.True(JinterUIManager.IsLoading());

        player.Screen.Press(Key.Escape);
        player.Screen.WaitUntil(static () => JinterSceneManager.CurrentSceneType == SceneType.InitScene, "the title");
        player.WaitFor<MainSceneUI>();
    }

    [Fact]
    public void Modes_open_with_the_story_and_the_clans_side_turns_in_and_out()
    {
        player.Screen.Click("Clan");
        player.Screen.StepSeconds(0.5);
        Assert.Equal(1, JinterUIManager.PopupCount);
        player.SavePng("lobby-locked");
        player.Screen.Press(Key.Escape);
        player.Screen.StepSeconds(0.5);

        // Set before SetProgress, which redraws the labyrinth from these values.
        User.UserResourceData.PveCards = 5;
        User.UserResourceData.PveCardChance = 0;
        SetProgress(7);
        // Short enough to catch the picture in the middle of the change; the longer step after it
        // shows the result.
        player.Screen.StepSeconds(0.2);
        player.SavePng("lobby-unlocking");
        player.Screen.StepSeconds(0.5);
        player.SavePng("lobby-used-up");

        player.Screen.Click("Clan");
        player.Screen.StepSeconds(0.2);
        player.SavePng("lobby-turning");
        player.Screen.StepSeconds(1);
        player.SavePng("lobby-clan");
        var lobby = player.Find<MainSceneUI>()!;
        Assert.True(lobby.IsClan);
        player.Screen.Press(Key.Escape);
        player.Screen.StepSeconds(1);
        Assert.False(lobby.IsClan);

        // One more press asks whether to leave the game, and another one takes the question back.
        player.Screen.Press(Key.Escape);
        player.Screen.StepSeconds(0.5);
        player.SavePng("lobby-quit");
        Assert.NotNull(player.Find<Confirm>());
        player.Screen.Press(Key.Escape);
        player.Screen.StepSeconds(0.5);
        Assert.Null(player.Find<Confirm>());
        Assert.False(player.Screen.Game.IsQuitting);
    }

    [Fact]
    public void Escape_closes_what_lies_on_top_wherever_it_was_opened()
    {
        player.Screen.Click("Mail");
        player.WaitFor<MailUI>().Descendants().OfType<PropertyUI>().Single().OnClickAddGold();
        player.WaitFor<ShopUI>();
        player.Screen.Press(Key.Escape);
        player.Screen.StepSeconds(0.5);
        // One Escape takes away only the shop on top and leaves the mail beneath it open.
        Assert.Equal((true, false), (player.Find<MailUI>() is not null, player.Find<ShopUI>() is not null));
        player.Screen.Press(Key.Escape);
        player.Screen.StepSeconds(0.5);
        Assert.Null(player.Find<MailUI>());

        player.Screen.Click("Campaign");
        var story = player.WaitFor<StorySceneUI>();
        story.UserInformationUI.OnClickUserInformation();
        player.WaitFor<UserDataUI>();
        player.Screen.Press(Key.Escape);
        player.Screen.StepSeconds(0.5);
        story.PropertyUI.OnClickRewardTrophy();
        player.WaitFor<TrophyUI>();
        player.Screen.Press(Key.Escape);
        player.Screen.StepSeconds(0.5);
        Assert.True(player.Find<StorySceneUI>() is not null && JinterUIManager.TopScreen is null);

        // The first Escape comes in the same moment as the alert and is ignored. Half a second
        // later the second one closes it and runs the callback at once, with no step in between.
        var isTold = false;
        JinterUIManager.ShowAlert("", "The line is gone.", () => isTold = true);
        player.Screen.Press(Key.Escape); // nobody has read that yet
        player.Screen.StepSeconds(0.5);
        Assert.False(isTold);
        player.Screen.Press(Key.Escape);
        Assert.True(isTold);
    }

    [Fact]
    public void The_shops_tabs_follow_the_player_and_lead_back()
    {
        ShopControl.Open(ShopPage.Daily);
        var shop = player.WaitFor<ShopUI>();
        var tabs = shop.Descendants().OfType<Tab>().ToList();
        // Scrolls far past the end, so that the last tab must light up without being clicked.
        player.Screen.Game.Pointer.Scroll(new Vector2(640, 400), -100);
        player.Screen.StepSeconds(1);
        Assert.True(tabs[^1].IsOn);

        player.Screen.Click(tabs[0]);
        player.Screen.StepSeconds(1);
        Assert.Equal((true, 0), (tabs[0].IsOn, shop.Descendants().OfType<ScrollArea>().First().Offset));
    }

    [Theory]
    [InlineData("LabyrinthRefill", Consts.PveCardRefillCost)]
    [InlineData("DungeonRefill", Consts.PveDungeonCardRefillCost)]
    public void One_more_entry_costs_gems(string button, int price)
    {
        SetProgress(7);
        // Read before the purchase, since the price is checked as a difference.
        var gems = User.UserResourceData.Cash;
        // Both counters start at zero, so the last assertion can tell which one was refilled. For
        // LabyrinthRefill it expects true and false.
        User.UserResourceData.PveCardChance = User.UserResourceData.PveDungeonCardChance = 0;
        player.Find<MainSceneUI>()!.UpdateLabyrinth();
        player.Find<MainSceneUI>()!.UpdateDungeon();
        player.Screen.StepSeconds(0.5);
        player.Screen.Click(button);
        player.Screen.StepSeconds(0.5);
        player.SavePng("refill");
        player.Screen.Click("Confirm");
        // The gems change only once the server has answered, so this waits for the exact sum.
        player.Screen.WaitUntil(() => User.UserResourceData.Cash == gems - price);
        Assert.Equal((button == "LabyrinthRefill", button == "DungeonRefill"), (User.UserResourceData.PveCardChance > 0, User.UserResourceData.PveDungeonCardChance > 0));
    }

    [Fact]
    public void The_finger_points_at_the_buttons_it_means()
    {
        // Opens the modes, as the finger is checked against their buttons.
        SetProgress(7);
        User.TournamentMatch = new TournamentMatch { State = TournamentStateType.Ready, LeftSeconds = 3600 };
        player.Find<TournamentUI>()!.Refresh();
        player.Screen.StepSeconds(1);
        Assert.All(
            [
                (PointIndicationStaticTransform.MainCampaign, "Campaign"), (PointIndicationStaticTransform.MainUserData, "UserInformationUI"),
                (PointIndicationStaticTransform.MainDeckSetting, "EditDeck"), (PointIndicationStaticTransform.MainArena, "Arena"),
                (PointIndicationStaticTransform.MainLabyrinth, "Labyrinth"), (PointIndicationStaticTransform.MainTournament, "Participate"),
                (PointIndicationStaticTransform.MainClan, "Clan"),
            ],
            PointsAt);

        player.Find<MainSceneUI>()!.SetClan();
        player.Screen.StepSeconds(1);
        PointsAt((PointIndicationStaticTransform.ClanMainClanList, "ClanList"));

        // Hits the screen where the finger points and climbs from the node found there to its
        // parents, because the hit may land on a child of the button. Null means that nothing was
        // hit or that the root was passed without meeting the name.
        void PointsAt((PointIndicationStaticTransform Place, string Button) wanted)
        {
            var node = player.Screen.Game.Pointer.HitTest(ZandorArenaFigerPoint.Positions[(int)wanted.Place]);
            while (node is not null && node.Name != wanted.Button)
                node = node.Parent;
            Assert.True(node is not null, $"There is no {wanted.Button} under the finger");
        }
    }

    private IEnumerable<Button> Buttons() => player.Find<MainSceneUI>()!.Descendants().OfType<Button>().Where(static button => button.ActiveInTree);

    /// <summary>
    /// Replaces the cleared stages in the client only, without telling the server as
    /// LobbyScreen.ClearStage does. Stages count up from 1000 with three stars each, so 7 gives
    /// 1000 to 1006 and 0 an empty list. The lobby must be on the screen, since it is redrawn at
    /// the end.
    /// </summary>
    private void SetProgress(int progress)
    {
        User.StageStars = [.. Enumerable.Range(1000, progress).Select(static stage => new StageStars { TemplateId = stage, Stars = [new(), new(), new()] })];
        var lobby = player.Find<MainSceneUI>()!;
        lobby.RefreshLockedStates();
        lobby.UpdateLabyrinth();
        lobby.UpdateDungeonReward();
    }

    /// <summary>
    /// Does nothing on the main side. Otherwise it waits a second for the turn to end, so that the
    /// next click meets a lobby at rest.
    /// </summary>
    private void ReturnToMainView()
    {
        var lobby = player.Find<MainSceneUI>()!;
        if (!lobby.IsClan)
            return;

        lobby.SetMain();
        player.Screen.StepSeconds(1);
    }
}
