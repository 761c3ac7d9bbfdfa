/*
 * Plays live games through the client's own screens against local servers, by clicking widgets by
 * name and stepping the screen until a scene, a popup or a text is there. Each test builds its own
 * LobbyScreen, and two of them let StartFight end the hero phase and then follow the fight to its
 * result and back to the lobby. What the client knows is read from statics such as
 * ContentsControl, UserInfo.Instance and BattleManager.Instance, so a value is good only once the
 * wait before it has succeeded. Look saves a picture at the stations on the way.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Dummy;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.Tests.Scenes;
using Vorn.Client.UI;
using Vorn.Engine.Input;
using Vorn.LocalServer.Games;

namespace Vorn.Client.JourneyTests;

/// <summary>The whole way of a live game, by clicks.</summary>
public sealed class LiveGameTests
{
    /// <summary>The tests end the hero phase themselves, when they have done there what they wanted.</summary>
    private static readonly LiveGameSettings Quick = new()
    {
        HeroPhase = TimeSpan.FromMinutes(10), RoundPause = TimeSpan.FromMilliseconds(50), UnwatchedTurn = TimeSpan.FromMilliseconds(5),
    };

    [Fact]
    public void A_game_goes_from_the_lobby_through_heroes_fights_and_result_back_to_the_lobby()
    {
        // Quick gives the hero phase ten minutes, so rolling, leaving and coming back all fit in
        // before StartFight ends it.
        using var player = new LobbyScreen(games: Quick);
        player.EnterLobby();
        ContentsControl.Arena();
        player.Screen.StepSeconds(0.3);
        player.Screen.Click("QuickMatch");
        player.Screen.WaitUntil(static () => JinterSceneManager.CurrentSceneType == SceneType.PickbanScene, "the hero phase");
        Look(player, "pickban");
        // Taken before the dice are clicked, because the roll replaces this hero. The name then
        // finds the "Take" button in the tomb, and at the end tells whether the fight is played
        // with the hero that was taken back.
        var first = TemplateContainer<CharactersTemplate>.Find(player.Find<PickbanHeroPanel>()!.CharacterUpgradedData.TemplateId).StringId;
        player.Screen.Click("Dice");
        player.Screen.WaitUntil(() => player.Screen.Find("Take" + first) is not null, "the old hero in the tomb");
        player.Screen.Click("Deck");
        Look(player, "pickban-rolled");

        // Whoever comes back so early chooses on.
        NetworkClientModule.Instance.DisposeCGSession();
        // The session and the joined game are both given up on the client before it starts again,
        // while the server's game is still in its hero phase. The tomb seen afterwards therefore
        // belongs to a game that was rejoined.
        BattleManager.Instance.LeaveJoinedGame();
        player.Start();
        player.Screen.WaitUntil(() => player.Screen.Find("Take" + first) is not null, "the old hero in the tomb again");
        Look(player, "pickban-back");
        player.Screen.Click("Take" + first);
        // The button vanishes once the hero has left the tomb. Starting the fight earlier could
        // lead into it with the rolled hero, and the check below would fail.
        player.Screen.WaitUntil(() => player.Screen.Find("Take" + first) is null, "the old hero");
        StartFight(player);
        Assert.Equal(first, BattleManager.Instance.Battle!.GetPlayingUnit()!.GetCharactersTemplate().StringId);
        player.Screen.WaitUntil(static () => SceneBase.IsOpenPopup<PopupBattleEnd>(), "the end of the game", seconds: 60);
        player.Screen.StepSeconds(2);
        player.Screen.Click(new System.Numerics.Vector2(640, 360));
        player.WaitFor<BattleResultSceneUI>();
        player.Screen.StepSeconds(1);
        Look(player, "result");
        player.Screen.Click("Close");
        player.WaitFor<MainSceneUI>();
        Look(player, "after-the-game");
    }

    /// <summary>Two members of a clan and a computer player go down together. What it brings depends on how it ends.</summary>
    [Fact]
    public void The_clan_dungeon_is_played_by_two_and_counts_for_the_clan()
    {
        using var player = new LobbyScreen(games: Quick);
        player.EnterLobby();
        player.OpenDoors();
        player.JoinClan();
        player.Start();
        player.WaitFor<MainSceneUI>();
        player.Screen.StepSeconds(1);
        // Both values have to be read before the dungeon is entered, since the checks at the end
        // compare against them: the clan's points must grow and the entries must shrink by one.
        var before = (player.Ask(new LoadClanDungeonClanRank()).ClanRank.Point, UserInfo.Instance.UserResourceData.ClanDungeonChance);
        player.Screen.Click("Clan");
        player.Screen.StepSeconds(1.5);
        player.Screen.Click("ClanDungeon");
        player.WaitFor<ContentsUI>();
        player.Screen.StepSeconds(0.3);
        player.Screen.Click("Friends");
        player.Screen.StepSeconds(0.3);
        player.Screen.Click("MakeTeam");
        // The code is zero until the party exists. The dummy client needs it as its TeamCode, so
        // it can't be created earlier.
        player.Screen.WaitUntil(static () => ContentsControl.Code != 0 && !JinterUIManager.IsLoading(), "a code");

        var bot = new DummyClient(Constants.GetDummyClientSettings() with { Mode = GameMode.PVEClanDungeon, TeamCode = ContentsControl.Code });
        var account = bot.CreateAccount();
        // The screen is stepped while the account is being made, so the client goes on running
        // instead of being blocked by a wait on the task.
        Assert.True(player.Screen.StepUntil(() => account.IsCompleted));
        // The neighbour is given the dummy client's own login data, so what it asks is asked for
        // the same account that plays in the party.
        var friend = new Neighbour(player, bot.UserInfo.LocalUserData.MakeAuthInfo(), bot.UserInfo.Nickname);
        // The friend has to be in the clan before its game begins, because the last check expects
        // its points in the clan's sum.
        friend.Ask(new AutoJoinClan(UserInfo.Instance.ClanData!.Name));
        var botGame = bot.PlayGame();
        player.Screen.WaitUntil(() => player.Screen.Texts.Contains(friend.Nickname), "the friend");
        Look(player, "clan-dungeon-party");
        player.Screen.Click("AddHelper");
        player.Screen.WaitUntil(static () => JinterSceneManager.CurrentSceneType == SceneType.PickbanScene, "the hero phase");
        StartFight(player);
        Look(player, "clan-dungeon-battle");
        player.Screen.WaitUntil(static () => SceneBase.IsOpenPopup<PopupBattleEnd>(), "the end of the dungeon", seconds: 60);
        player.Screen.StepSeconds(2);
        player.Screen.Click(new System.Numerics.Vector2(640, 360));
        player.WaitFor<BattleResultSceneUI>();
        player.Screen.StepSeconds(1);
        Look(player, "clan-dungeon-result");
        // Read while the result is still on the screen, to be compared later with the points the
        // server has stored.
        var told = BattleResultControl.GetClanDungeonResult().ResultPoints;
        player.Screen.Click("Close");
        player.WaitFor<MainSceneUI>();

        // The friend's points are asked for only after its game has ended too. Before that, the
        // sum for the clan might lack its share.
        Assert.True(player.Screen.StepUntil(() => botGame.IsCompletedSuccessfully));
        var own = player.Ask(new LoadClanDungeonMyRank()).MyRank.Point;
        var others = friend.Ask(new LoadClanDungeonMyRank()).MyRank.Point;
        // The player has no earlier dungeon points here, so the stored points must equal those the
        // result screen told, and exactly one entry must be gone.
        Assert.Equal((told, before.ClanDungeonChance - 1), (own, UserInfo.Instance.UserResourceData.ClanDungeonChance));
        // The clan gains what its two members earned, and nothing for the computer player. Had it
        // 500 points before, and the two brought 30 and 20, it must have 550 now.
        Assert.Equal(before.Point + own + others, player.Ask(new LoadClanDungeonClanRank()).ClanRank.Point);
    }

    /// <summary>The others count on the player already.</summary>
    [Fact]
    public void A_game_that_was_found_while_the_search_was_being_left_is_played()
    {
        using var player = new LobbyScreen(games: Quick);
        player.ExpectError("Socket error");
        player.EnterLobby();
        ContentsControl.Arena();
        ContentsControl.QuickPlay();
        // From here on a game has been found. Only now does the test leave for the lobby and open
        // a message there, so that the hero phase has to win against both.
        player.Screen.WaitUntil(static () => NetworkClientModule.Instance.IsEnteringGame, "a game");
        JinterSceneManager.LoadScene(SceneType.MainScene);
        Prompts.Tell(StringsHelper.Message.CodeCopy);
        player.Screen.WaitUntil(static () => JinterSceneManager.CurrentSceneType == SceneType.PickbanScene, "the hero phase");
        Assert.Equal(0, JinterUIManager.PopupCount); // nobody clicks away old news while the time for heroes runs
    }

    [Fact]
    public void Midnight_interrupts_no_search()
    {
        // With an hour to wait for a match, no game can turn up and end the search while the test
        // runs.
        using var player = new LobbyScreen(matchWait: TimeSpan.FromHours(1));
        player.EnterLobby();
        ContentsControl.Arena();
        player.Screen.StepSeconds(0.5);
        player.Screen.Click("QuickMatch");
        // Sets the countdown to the next day to zero, which ends the day for the client without
        // moving a clock. The 2.5 seconds after it give the question time to appear, if it wrongly
        // would.
        TimeControl.SetContentsResetSeconds(0);
        player.Screen.StepSeconds(2.5);
        Assert.Equal(0, JinterUIManager.PopupCount);

        // Escape and Enter leave the search. The question that was held back must come then, which
        // shows that it was put off and not lost.
        player.Screen.Press(Key.Escape);
        player.Screen.StepSeconds(0.5);
        player.Screen.Press(Key.Enter);
        player.Screen.WaitUntil(() => player.Screen.Texts.Contains(StringsHelper.GetMessage(StringsHelper.Message.Reconnection)), "the question to log in again");
    }

    private static void StartFight(LobbyScreen player)
    {
        // Looks the game up by the player's nickname, so the player must already be in one.
        // StartFight is posted to the game instead of being called from the test, and the wait for
        // the battle scene then covers the time until it has taken effect.
        var game = player.Servers.Games.FindOf(UserInfo.Instance.LocalUserData.NickName)!;
        game.Post(game.StartFight);
        player.Screen.WaitUntil(static () => JinterSceneManager.CurrentSceneType == SceneType.BattleScene, "the first round", seconds: 60);
    }

    private static void Look(LobbyScreen player, string name)
    {
        // The short wait lets what has just opened settle before the picture is taken.
        player.Screen.StepSeconds(0.6);
        player.SavePng(name);
    }
}
