/*
 * Checks what a player sees when time passes while they stay in the game. The constructor brings
 * an administrator with a clan into the lobby at one minute past midnight, and the tests then move
 * the clock that they share with the LobbyScreen. Most call PassMidnight and then LogInAgain,
 * which answers the question to log in again and waits until the lobby is back. xUnit makes a new
 * instance for each test, so no test inherits the days another has passed.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.Tests.Scenes;
using Vorn.Client.UI;
using Vorn.Engine.Input;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client.JourneyTests;

/// <summary>The player stays where they are while time passes. What they see next is true.</summary>
public sealed class MidnightTests : IDisposable
{
    private readonly MovedClock clock = new();
    private readonly LobbyScreen player;

    public MidnightTests()
    {
        PassMidnight(); // wars are closed in the last hour before it
        player = new LobbyScreen(level: AccountAdminLevel.Administrator, clock: clock);
        player.EnterLobby();
        player.OpenDoors();
        player.JoinClan();
        player.Start();
        player.WaitFor<MainSceneUI>();
    }

    private static string Question => StringsHelper.GetMessage(Message.Reconnection);

    public void Dispose() => player.Dispose();

    private void PassMidnight()
    {
        // Moves to 00:01 of the next local day, whatever the time is. At 14:30 that is 9 hours and
        // 31 minutes, and at 00:01 it is 24 hours, so every call brings exactly one new day.
        var now = clock.GetLocalNow().DateTime;
        clock.Move(now.Date.AddDays(1).AddMinutes(1) - now);
    }

    /// <summary>As the next day begins, the lobby shows it.</summary>
    private void LogInAgain()
    {
        player.Screen.WaitUntil(() => player.Screen.Texts.Contains(Question), "the question to log in again");
        player.Screen.StepSeconds(0.5);
        player.Screen.Press(Key.Enter);
        // The title has to be seen first. The old lobby is still there until then, and would
        // satisfy the wait for MainSceneUI at once.
        player.Screen.WaitUntil(static () => JinterSceneManager.CurrentSceneType == SceneType.InitScene, "the title");
        player.WaitFor<MainSceneUI>();
        // Shortly after midnight almost a whole day is left. A countdown kept from yesterday would
        // be near its end and fall below half a day.
        Assert.True(TimeControl.GetContentsResetSeconds() > TimeControl.DAY / 2);
    }

    [Fact]
    public void Whatever_is_open_makes_room_for_the_new_day()
    {
        string[] doors = ["Quest", "Mail", "Reward", "Rank", "Shop", "Duel", "Settings", "Campaign"];
        foreach (var door in doors)
        {
            // No real quest has a negative count, so -1 marks the client's present list. If none
            // is left after the login, the list was loaded anew.
            UserInfo.Instance.UserQuestData.ForEach(static quest => quest.Count = -1);
            player.Screen.Click(door);
            player.Screen.StepUntil(static () => !JinterUIManager.IsLoading());
            player.Screen.StepSeconds(0.5);
            PassMidnight();
            // Some doors open a popup and others a whole screen. A popup holds the question back
            // until Enter has closed it, while without one the question may come at once.
            if (JinterUIManager.PopupCount > 0)
            {
                player.Screen.StepSeconds(2);
                Assert.DoesNotContain(Question, player.Screen.Texts); // first the player reads what is there
                player.Screen.Press(Key.Enter);
            }

            LogInAgain();
            Assert.DoesNotContain(UserInfo.Instance.UserQuestData, static quest => quest.Count < 0);
        }
    }

    /// <summary>Although the lobby still shows yesterday's quests then.</summary>
    [Fact]
    public void What_is_done_after_midnight_counts_for_the_new_day()
    {
        QuestControl.QuestRefreshAsync(PeriodicQuestType.DoStory);
        player.Screen.WaitUntil(static () => CountOf(UserInfo.Instance.UserQuestData) == 1, "yesterday's deed");
        PassMidnight();
        // Both deeds happen before the new login, while the client still holds yesterday's count
        // of 1. The right result is 2: a count of 3 would carry yesterday over, and 0 would lose
        // what was done before the login.
        for (var i = 0; i < 2; i++)
            QuestControl.QuestRefreshAsync(PeriodicQuestType.DoStory);
        LogInAgain();
        player.Screen.WaitUntil(static () => CountOf(UserInfo.Instance.UserQuestData) == 2, "the new day's deeds");
        // Asks the server as well, so that the count is not merely right in the client's memory.
        Assert.Equal(2, CountOf(player.Ask(new Login(0)).DailyAchievementDatas));

        // This is the quest in which DoStory is counted. It has to be in the list, or the lookup
        // fails with an exception.
        static int CountOf(List<AchievementData> quests) => quests.Find(static quest => quest.TemplateId == 1012)!.Count;
    }

    [Fact]
    public void A_war_that_is_over_leads_back_to_the_lobby_which_knows_the_next_one()
    {
        // The war is still open on the screen when midnight comes, so the way back starts from
        // there and not from the lobby.
        EnterWar();
        PassMidnight();
        LogInAgain();
        EnterWar();
        Assert.Contains(player.Screen.Texts, static text => text.Contains("23:", StringComparison.Ordinal));
    }

    private void EnterWar()
    {
        player.Screen.Click("Clan");
        player.Screen.StepSeconds(1);
        player.Screen.Click("ClanWar");
        // The lobby of the war counts as entered only when an opponent's deck is on show, which
        // needs a war with its data loaded.
        player.WaitFor<ClanWarLobbyOpponentDeckItem>();
        player.Screen.StepSeconds(1);
    }

    [Fact]
    public void An_entry_into_the_clans_dungeon_comes_back_to_whoever_waits_for_it()
    {
        // Takes the entry away in the server's own records, in one transaction. The start that
        // follows makes the client load this state.
        player.Servers.Players.Transact(() =>
        {
            var account = player.Servers.Players.FindByNickname(UserInfo.Instance.LocalUserData.NickName)!;
            account.Resources.ClanDungeonChance = 0;
            // The wait begins at the time of the moved clock, so moving that clock by the same
            // number of hours ends it exactly.
            account.ClanDungeonWait.Begin(clock.GetUtcNow(), TimeSpan.FromHours(ClanControl.HoursToNextDungeonEntry));
            player.Servers.Players.Save(account);
        });
        player.Start();
        player.WaitFor<MainSceneUI>();
        player.Screen.StepSeconds(1.5);
        Assert.Equal(0, UserInfo.Instance.UserResourceData.ClanDungeonChance);

        clock.Move(TimeSpan.FromHours(ClanControl.HoursToNextDungeonEntry));
        // There is no new login in between, so the client has to notice by itself that the wait is
        // over. Making a party afterwards shows that the server agrees.
        player.Screen.WaitUntil(static () => UserInfo.Instance.UserResourceData.ClanDungeonChance == 1, "an entry");
        player.Screen.Click("Clan");
        player.Screen.StepSeconds(1.5);
        player.Screen.Click("ClanDungeon");
        player.Screen.StepSeconds(0.5);
        player.Screen.Click("Friends");
        player.Screen.StepSeconds(0.5);
        player.Screen.Click("MakeTeam");
        player.Screen.WaitUntil(static () => ContentsControl.Code != 0 && !JinterUIManager.IsLoading(), "a party");
    }

    [Fact]
    public void Mail_that_has_run_out_is_offered_no_longer()
    {
        player.Screen.Click("Mail");
        Assert.NotEmpty(player.WaitFor<MailUI>().Descendants().OfType<MailUIItem>());
        // Moving by the full lifetime makes even mail that was sent just now run out, while the
        // mailbox stays open.
        clock.Move(TimeSpan.FromSeconds(Consts.DefaultPostTimeToLive));
        // Asks for items that are active, since those that have run out may stay in the tree as
        // long as they are not shown.
        player.Screen.WaitUntil(() => !player.Find<MailUI>()!.Descendants().OfType<MailUIItem>().Any(static mail => mail.ActiveInTree), "an empty mailbox");
    }

    [Fact]
    public void A_line_that_is_half_written_is_written_to_its_end()
    {
        ChatControl.Open();
        var line = (TextInput)player.Screen.Find("ChatInput")!;
        line.Text = "Good ni";
        PassMidnight();
        player.Screen.StepSeconds(3);
        // For three seconds no popup may come up and the text must stay as it was. The question
        // appears only after the line has been sent.
        Assert.Equal((0, "Good ni"), (JinterUIManager.PopupCount, line.Text));

        line.Text = "Good night!";
        player.Screen.Press(Key.Enter);
        LogInAgain();
        player.Screen.WaitUntil(() => player.Ask(new GetNewGlobalChats(0, null)).GlobalChats.Exists(static line => line.Content == "Good night!"), "the line"); // others talk, too
    }
}
