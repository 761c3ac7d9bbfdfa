/*
 * Drives a whole client against its own servers through the ways a start can go: a new player, a
 * second window, a lost server, a lost account and servers that move. Each test makes a
 * LobbyScreen, brings the client or the servers into the wanted state, calls Start or clicks, and
 * then waits for the screen that must follow. UserInfo, InitControl and the scene and popup
 * managers are static, so the tests read the outcome there.
 */
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Engine.Input;

namespace Vorn.Client.Tests.Scenes;

public sealed class RoadToTheLobbyTests
{
    [Theory]
    [ClassData(typeof(Languages))]
    public void A_new_player_reads_the_terms_picks_a_hero_and_is_in_the_lobby(string language)
    {
        using var player = new LobbyScreen(language);
        player.Start();
        player.WaitFor<ServiceAgreementUI>();
        player.Screen.StepSeconds(0.5);
        player.SavePng(language + "-1-terms");

        player.Screen.Click("agree");
        player.Screen.Click("start");
        player.WaitFor<NewFirstHeroSelector>();
        player.Screen.StepSeconds(0.5);
        player.SavePng(language + "-2-first-hero");

        player.Screen.Click("Magician");
        player.Screen.StepSeconds(1);
        player.SavePng(language + "-3-lobby");
        Assert.Equal(1001, UserInfo.Instance.FirstHeroId);
        // The hero is known to the client at once, but the deck is waited for, as it may be filled
        // only after the lobby is in sight.
        player.Screen.WaitUntil(static () => UserInfo.Instance.DeckInfos[0].Characters[0] == 1001);

        // The second start leads straight into the lobby.
        player.Start();
        player.Screen.Step(20);
        player.SavePng(language + "-4-title");
        player.WaitFor<MainSceneUI>();
        Assert.Null(player.Find<NewFirstHeroSelector>());
    }

    [Fact]
    public void A_second_window_leaves_the_account_of_the_first_alone()
    {
        using var player = new LobbyScreen();
        // Has to be set before Start, which is what runs into it.
        StartTroubles.IsOpenElsewhere = true;
        player.Start();
        player.WaitFor<Alert>();
        player.Screen.StepSeconds(0.5);
        player.SavePng("open-elsewhere");
        player.Screen.Press(Key.Enter);
        player.Screen.WaitUntil(() => player.Screen.Game.IsQuitting);
        // Gives a start that wrongly went on the time to bring up the terms, so that their absence
        // means something.
        player.Screen.StepSeconds(1);
        Assert.Null(player.Find<ServiceAgreementUI>());
    }

    [Fact]
    public void The_old_scene_stays_in_sight_until_the_new_one_is_there()
    {
        using var player = new LobbyScreen();
        player.EnterLobby();
        // The curtain is wanted for this one change of scene only; the flag is static and is taken
        // back after the first step, when the curtain already hangs.
        JinterSceneManager.HasCurtain = true;
        JinterSceneManager.LoadScene(SceneType.StoryScene);
        player.Screen.Step(1);
        JinterSceneManager.HasCurtain = false;
        Assert.Equal("SceneCurtain", player.Screen.Game.Pointer.HitTest(new(640, 360))?.Name); // a click now was meant for the old one
        player.Screen.StepSeconds(0.2);
        player.SavePng("curtain");
        player.Screen.StepSeconds(2);
        Assert.Null(player.Screen.Find("SceneCurtain"));
        player.WaitFor<StorySceneUI>();
    }

    [Fact]
    public void A_server_that_has_stopped_is_told_of_once_and_can_be_asked_again()
    {
        using var player = new LobbyScreen();
        player.EnterLobby();
        player.StopServers();
        // The client was in the lobby, so this start has an account but finds nobody to answer.
        // One popup must be the only one, however many requests fail.
        player.Start();
        player.WaitFor<Confirm>();
        player.Screen.StepSeconds(0.5);
        player.SavePng("server-gone");
        Assert.Equal(1, JinterUIManager.PopupCount);

        player.StartServers();
        player.Screen.Click("Confirm");
        player.WaitFor<MainSceneUI>();
    }

    /// <summary>Otherwise the lost progress would cost the game, too.</summary>
    [Fact]
    public void Whose_account_the_servers_have_lost_begins_anew()
    {
        using var player = new LobbyScreen();
        player.EnterLobby();
        // Kept now, because the new account takes its place in UserInfo before the end.
        var lost = UserInfo.Instance.LocalUserData.AccountName;
        player.StopServers();
        player.LoseProgress();
        player.StartServers();
        // Mail is the click after which the client learns that its account is gone: first an
        // alert, then the question whether to begin anew.
        player.Screen.Click("Mail");
        player.WaitFor<Alert>();
        player.Screen.StepSeconds(0.5);
        player.Find<Alert>()!.OnClickConfirm();
        player.WaitFor<Confirm>();
        player.Screen.StepSeconds(0.5);
        player.SavePng("account-lost");

        player.Screen.Click("Confirm");
        player.WaitFor<ServiceAgreementUI>();
        player.Screen.StepSeconds(0.5);
        player.Screen.Click("agree");
        player.Screen.Click("start");
        player.WaitFor<NewFirstHeroSelector>();
        Assert.NotEqual(lost, UserInfo.Instance.LocalUserData.AccountName);
    }

    /// <summary>The window that has the servers closes while this one starts, and another one takes over.</summary>
    [Fact]
    public void Servers_that_move_during_the_start_keep_nobody_from_the_lobby()
    {
        using var player = new LobbyScreen();
        player.EnterLobby();
        // Announced before the start, since the move makes this request fail and the error is part
        // of the test.
        player.ExpectError("LoadEventStart() Request Error");
        player.Start();
        // Moving the servers only once an address is there makes the start hold an outdated one.
        // The last assertions show that it took up the new address without bothering the player.
        player.Screen.WaitUntil(static () => InitControl.CDNAddress.Length > 0);
        var address = InitControl.CDNAddress;
        player.StopServers();
        player.StartServers();

        player.WaitFor<MainSceneUI>();
        // The lobby can be there while data is still coming, so the address is compared only after
        // that has ended.
        player.Screen.WaitUntil(static () => !InitControl.IsDataComing);
        Assert.NotEqual(address, InitControl.CDNAddress);
        Assert.Equal(0, JinterUIManager.PopupCount);
    }
}
