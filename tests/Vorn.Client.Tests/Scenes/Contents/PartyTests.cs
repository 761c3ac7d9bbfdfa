/*
 * Walks through the ways into a party and out of it: making one, joining by code, inviting through
 * the chat, waiting as a guest, adding a helper and leaving a search. Each test gets its own
 * player from Enter, with the stages cleared and the main scene open. Where friends are needed,
 * the tests call NetworkClientModule.Instance directly with a list of names, as if the news had
 * come from the server. Press goes one step back with Escape, and Look pauses and takes a picture.
 */
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Tests.Scenes.Contents;

public sealed class PartyTests
{
    /// <summary>From the lobby to the table of the party, and back step by step.</summary>
    [Fact]
    public void Friends_meet_around_a_code()
    {
        using var player = Enter();
        player.Screen.Click("Arena");
        player.WaitFor<ContentsUI>();
        Look(player, "mode");
        var friends = player.Screen.Find("Friends")!;
        // The middle of the button is worked out before the first click, because the second one
        // must hit the same spot on the screen, whatever is shown there by then.
        var place = friends.ToWorld(friends.Size / 2);
        player.Screen.Click(place);
        player.Screen.StepSeconds(0.35);
        player.Screen.Click(place); // a slow double click makes no party
        // Had the second click reached a button that makes a party, a request would be under way
        // and the loading sign up.
        Assert.False(JinterUIManager.IsLoading());
        Look(player, "mode-party");
        player.Screen.Click("ByCode");
        player.Screen.Type("12345");
        Look(player, "mode-code");
        player.Screen.Click("Join");
        player.Screen.WaitUntil(static () => JinterUIManager.CurrentPopup is Alert, "no such party");
        player.Screen.StepSeconds(0.5);
        player.Screen.Press(Engine.Input.Key.Enter);
        player.Screen.StepSeconds(0.5);
        Press(player);
        player.Screen.Click("MakeTeam");
        // Code stays 0 until the party exists, and the board is ready only when loading has ended
        // as well.
        player.Screen.WaitUntil(static () => ContentsControl.Code != 0, "a code");
        player.Screen.WaitUntil(static () => !JinterUIManager.IsLoading(), "the board");
        Look(player, "mode-board");
        Assert.Contains(ContentsControl.Code.ToString(), player.Screen.Texts);
        Assert.Contains(UserInfo.Instance.LocalUserData.NickName, player.Screen.Texts);

        player.Screen.Click("QuickChat");
        Look(player, "mode-share");
        player.Screen.Click("ShareWithAll");
        player.Screen.WaitUntil(() => player.Screen.Find("ShareWithAll") is null, "the end of the list");
        player.Screen.WaitUntil(() => player.Screen.Texts.Contains("Join my arena party! Click here."), "the invitation");
        // Sharing again right after the first time must bring an alert about the wait instead of a
        // second invitation.
        player.Screen.Click("QuickChat");
        player.Screen.Click("ShareWithAll");
        player.Screen.WaitUntil(static () => JinterUIManager.CurrentPopup is Alert, "the seconds to wait");
        player.Screen.StepSeconds(0.5);
        player.Screen.Press(Engine.Input.Key.Enter);
        player.Screen.StepSeconds(0.5);

        // Two steps back still leave the contents window open; only the third one closes it.
        Press(player);
        Press(player);
        Assert.True(ContentsControl.ContentsUI.IsOpen);
        Press(player);
        player.Screen.StepSeconds(0.5);
        Assert.False(ContentsControl.ContentsUI.IsOpen);
        Look(player, "lobby-dungeon");
    }

    [Fact]
    public void A_guest_reads_who_starts_and_why_there_is_no_way_in()
    {
        using var player = Enter();
        player.Servers.Players.Transact(() =>
        {
            var account = player.Servers.Players.FindByNickname(UserInfo.Instance.LocalUserData.NickName)!;
            // Takes the player's last dungeon entries away in the server's store, which gives the
            // second invitation below its own reason to be refused.
            account.Resources.PveDungeonCardChance = 0;
            player.Servers.Players.Save(account);
        });
        // The same code is tried twice: as an arena invitation it fails because there is no such
        // party, as a dungeon invitation because no entries are left.
        foreach (var (invitation, reason) in ((ChatType, string)[])[
            (ChatType.PvpCode, StringsHelper.GetMessage(StringsHelper.Message.CannotFindTeamByCode)), (ChatType.DungeonCode, "No entries left. New ones come with time.")])
        {
            ContentsControl.SetJoinTheGame(invitation, 123456);
            player.Screen.WaitUntil(static () => JinterUIManager.CurrentPopup is Alert, "the refusal");
            player.Screen.StepSeconds(0.5);
            Assert.Contains(reason, player.Screen.Texts);
            player.SavePng("chat-refused-" + invitation);
            player.Screen.Press(Engine.Input.Key.Enter);
            player.Screen.StepSeconds(0.5);
        }

        // The party takes the place of the chat, but not of what is being written there.
        foreach (var line in new[] { "", "See you there" })
        {
            ChatControl.Open();
            player.WaitFor<ChatUI>();
            player.Screen.StepSeconds(0.5);
            player.Find<TextInput>()!.Text = line;
            NetworkClientModule.Instance.OnMemberJoined(["Bea", UserInfo.Instance.LocalUserData.NickName], stage: 0);
            player.Screen.StepSeconds(0.5);
            // The party's window opens both times. With an empty line the chat closes, giving
            // (true, false); with "See you there", 13 characters long, it stays open, giving
            // (true, true).
            Assert.Equal((true, line.Length > 0), (ContentsControl.ContentsUI.IsOpen, ChatControl.ChatUI.IsOpen));
            ContentsControl.ContentsUI.Close();
        }

        ChatControl.ChatUI.Close();
        ContentsControl.Arena();
        // Bea stands first and the player second, which makes the player the one who waits for the
        // leader. With only the player in the list that text must go again.
        NetworkClientModule.Instance.UpdateTeam(["Bea", UserInfo.Instance.LocalUserData.NickName]);
        Look(player, "mode-guest");
        Assert.Contains(StringsHelper.GetMessage(StringsHelper.Message.WaitingForLeader), player.Screen.Texts);
        NetworkClientModule.Instance.UpdateTeam([UserInfo.Instance.LocalUserData.NickName]);
        player.Screen.StepSeconds(0.5);
        Assert.DoesNotContain(StringsHelper.GetMessage(StringsHelper.Message.WaitingForLeader), player.Screen.Texts);

        // A friend leaves the search, while the player thinks about it, too.
        NetworkClientModule.Instance.OnTeamStarted(ok: true);
        player.Screen.StepSeconds(0.5);
        Press(player);
        Assert.IsType<Confirm>(JinterUIManager.CurrentPopup);
        // The player is alone in the party again, so the search is over and the question whether
        // to leave it has lost its point. Both must disappear, and Start must be offered again.
        NetworkClientModule.Instance.OnMemberJoined([UserInfo.Instance.LocalUserData.NickName], stage: 0);
        Look(player, "mode-friend-left");
        Assert.False(JinterUIManager.IsLoading());
        Assert.Equal(0, JinterUIManager.PopupCount);
        Assert.Contains(StringsHelper.GetMessage(StringsHelper.Message.Start), player.Screen.Texts);
    }

    /// <summary>With the second one the party would be full, and on its way.</summary>
    [Fact]
    public void A_slow_double_click_asks_for_one_helper()
    {
        using var player = Enter();
        player.JoinClan();
        // Starting over after joining lets the client load the clan before its dungeon is opened.
        player.Start();
        player.WaitFor<MainSceneUI>();
        ContentsControl.ClanDungeon();
        player.Screen.StepSeconds(0.5);
        player.Screen.Click("Friends");
        player.Screen.StepSeconds(0.5);
        player.Screen.Click("MakeTeam");
        player.Screen.WaitUntil(() => player.Screen.Find("AddHelper") is { ActiveInTree: true } && !JinterUIManager.IsLoading(), "the board");
        player.Screen.StepSeconds(0.6);

        var helpers = 0;
        // The player counts as part of the team, so a team of two means one helper.
        NetworkClientModule.Instance.OnUpdateMatchServerTeam += team => helpers = team.Count - 1;
        var button = player.Screen.Find("AddHelper")!;
        var place = button.ToWorld(button.Size / 2);
        using (var log = LogCapture.Start())
        {
            player.Screen.Click(place);
            player.Screen.StepSeconds(0.35);
            player.Screen.Click(place);
            // Counts the calls in the log rather than the helpers, since a second request might be
            // answered only later. The second click, 0.35 seconds after the first, must not lead
            // to another call.
            Assert.Single(log.Lines, static line => line.Line.Contains("OnClickAddAI()", StringComparison.Ordinal));
        }

        player.Screen.WaitUntil(() => helpers == 1, "the helper");
    }

    private static void Press(LobbyScreen player)
    {
        player.Screen.Press(Engine.Input.Key.Escape);
        player.Screen.StepSeconds(0.3);
    }

    /// <summary>The search ends in a game, or when the player has had enough.</summary>
    [Fact]
    public void A_search_can_be_left()
    {
        // A wait of 60 seconds keeps the search from ending in a game before the player has left
        // it.
        using var player = Enter(matchWait: 60);
        player.Screen.Click("Arena");
        player.WaitFor<ContentsUI>();
        player.Screen.Click("QuickMatch");
        player.Screen.StepSeconds(2.2);
        Look(player, "search");
        Press(player);
        player.Screen.StepSeconds(0.5);
        Assert.IsType<Confirm>(JinterUIManager.CurrentPopup);
        Look(player, "search-leave");
        // Agrees to leaving the search; afterwards the main scene must be there with no popup left
        // over.
        player.Screen.Press(Engine.Input.Key.Enter);
        player.Screen.StepSeconds(1);
        player.WaitFor<MainSceneUI>();
        Assert.Equal(0, JinterUIManager.PopupCount);
    }

    private static void Look(LobbyScreen player, string name)
    {
        player.Screen.StepSeconds(0.6);
        player.SavePng(name);
    }

    private static LobbyScreen Enter(int matchWait = 0)
    {
        var player = new LobbyScreen(level: AccountAdminLevel.Administrator, matchWait: TimeSpan.FromSeconds(matchWait));
        player.EnterLobby();
        // Clears the seven stages 1000 to 1006. Start comes after that, so the client loads an
        // account that already has this progress.
        for (var stage = 1000; stage < 1007; stage++)
            player.ClearStage(stage);
        player.Start();
        player.WaitFor<MainSceneUI>();
        player.Screen.StepSeconds(1);
        return player;
    }
}
