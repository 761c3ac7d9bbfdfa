/*
 * Plays whole games between the client and running servers, and checks what a player finds who
 * stays, leaves, comes back, opens the game twice or loses the servers. EnterGame goes from the
 * lobby through the search to a joined game, after which a test waits for a turn, a round or the
 * end. Enter also records the server's state hash of each turn, and Compare holds the client's own
 * hash against it. Leave followed by player.Start stands for a client that is opened again.
 * Session, user data and popups are reached through shared static members, so the order of these
 * steps matters.
 */
using System.Collections.Concurrent;
using ClientDataContainer;
using GameContents.Battle;
using GameContents.Live;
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
using Vorn.LocalServer.Players;

namespace Vorn.Client.Tests.Battle;

public sealed class LiveBattleTests
{
    /// <summary>
    /// Short enough for a whole game to end within the waits of 60 seconds. Tests that need a fight
    /// still running when the player returns raise UnwatchedTurn to two seconds.
    /// </summary>
    private static readonly LiveGameSettings Quick = new()
    {
        HeroPhase = TimeSpan.FromMilliseconds(50),
        RoundPause = TimeSpan.FromMilliseconds(50),
        UnwatchedTurn = TimeSpan.FromMilliseconds(5),
    };

    /// <summary>
    /// Filled by the server's callback and read by the client's. The round and the turn alone would
    /// not do as a key, since battles of other players pass through the same callback; those are
    /// filed under an empty name.
    /// </summary>
    private readonly ConcurrentDictionary<(int Round, string Player, int Turn), ulong> states = new();

    /// <summary>
    /// Null until the search has led to a game. It is read afresh at each use, because a player who
    /// comes back gets another one than he left.
    /// </summary>
    private static JoinedGame? Joined => BattleManager.Instance.JoinedGame;

    /// <summary>Everything real: the client that people play, the match server, the game server; computer players fill the teams.</summary>
    [Fact]
    public void An_arena_game_is_played_from_the_search_to_the_trophies()
    {
        using var player = new LobbyScreen(games: Quick);
        var compared = Enter(player);

        player.Screen.WaitUntil(static () => SceneBase.IsOpenPopup<PopupBattleEnd>(), "the end of the game", seconds: 60);

        // A differing state would already have failed inside the callback, so this only makes sure
        // that a good number of turns was compared at all.
        Assert.True(compared() > 50, $"{compared()} states");
        var trophies = UserInfo.Instance.UserResourceData.TrophyPoint;
        // Holds for both outcomes: a won game must have brought trophies, and a lost one must
        // leave the count at zero.
        Assert.Equal(trophies > 0, Joined!.RoundWinByNetwork);

        // Until the lobby has told what it brought, the next login would.
        Assert.NotNull(LeftGame());
        player.Screen.StepSeconds(1);
        player.Screen.Click(nameof(PopupBattleEnd));
        player.WaitFor<BattleResultSceneUI>();
        player.Screen.StepSeconds(1);
        player.SavePng("arena-result");
        player.Screen.Click("Close");
        player.Screen.WaitUntil(() => player.Find<Alert>() is not null && LeftGame() is null, "the gold");
        // Finished quests wait on the client until they are sent. The count is therefore checked
        // twice afterwards, in the client's data and in the answer to a new login, which shows
        // what the server has kept.
        player.Screen.WaitUntil(static () => UserInfo.Instance.LocalUserData.UnsentQuests.Count == 0, "the quests");
        Assert.Equal(1, UserInfo.Instance.UserQuestData.Find(static quest => quest.TemplateId == 1010)!.Count);
        Assert.Equal(1, player.Ask(new Login(0)).DailyAchievementDatas.Find(static quest => quest.TemplateId == 1010)!.Count);

        // Asks the servers' own player store, within a transaction, and not the client's copy.
        LeftGame? LeftGame() => player.Servers.Players.Transact(() => player.Servers.Players.FindByNickname(UserInfo.Instance.LocalUserData.NickName)!.LeftGame);
    }

    [Fact]
    public void Each_break_of_a_labyrinth_begins_with_free_offers_and_the_result_sums_up_all_rounds()
    {
        using var player = new LobbyScreen(games: Quick);
        player.ExpectError("invalid x.."); // a hero at the end of the field has no cell for a trap
        Enter(player, GameMode.PVE);
        var (damage, prices) = (0d, new List<int>());
        // When a round reaches point 0, the round data still hold the fight before it, so that is
        // the moment to add them up. Round 0 has no fight before it and is left out.
        Joined!.Replica.Reached = (replica, point) =>
        {
            if (point == 0 && replica.Game!.Round > 0)
                damage += Seen(); // in the round before
            else if (point == GameReplica.RoundEnd)
                prices.Add(replica.Battle!.GetCurrentPlayerRefreshPrice());
        };
        player.Screen.WaitUntil(static () => SceneBase.IsOpenPopup<PopupBattleEnd>(), "the end of the labyrinth", seconds: 60);

        Assert.True(prices.Count > 2, $"{prices.Count} rounds");
        Assert.All(prices.SkipLast(1), static price => Assert.Equal(0, price)); // nobody shops after the last one
        // No round follows the last one, so its damage is added here. With rounds 0, 1 and 2 the
        // callback has summed up 0 and 1, and Seen() gives 2.
        Assert.Equal(damage + Seen(), BattleAssetData.ResultBattleDataDic[Joined.Nickname].DamageDealt, tolerance: 0.1);

        static double Seen() => BattleAssetData.RoundBattleDataDic[Joined!.Nickname].DamageDealt;
    }

    /// <summary>The computer's turns take so long that the round is still running then.</summary>
    [Fact]
    public void Who_is_thrown_out_in_the_middle_of_a_turn_is_back_in_the_battle_within_ten_seconds()
    {
        using var player = new LobbyScreen(games: new LiveGameSettings
        {
            HeroPhase = Quick.HeroPhase, RoundPause = Quick.RoundPause, UnwatchedTurn = TimeSpan.FromSeconds(2),
        });
        Enter(player);
        player.Screen.WaitUntil(static () => BattleManager.Instance.Battle?.CurrentTurn >= 3, "the third turn", seconds: 60);

        Leave();
        player.Start();
        Func<int>? compared = null;
        player.Screen.WaitUntil(
            () =>
            {
                // The new game appears only some frames after the start, so the comparison is
                // attached as soon as it is there. It is attached once, because another Compare
                // would replace the callback and begin a new count.
                if (Joined is not null)
                    compared ??= Compare();
                return BattleManager.Instance.IsBattleStarted() && JinterSceneManager.CurrentSceneType == SceneType.BattleScene;
            },
            "the battle", seconds: 10);

        // The client was started anew, so it can stand at this turn only by having caught up with
        // what was played before.
        Assert.True(BattleManager.Instance.Battle!.CurrentTurn >= 3);
        player.Screen.StepSeconds(1);
        player.SavePng("back-in-the-battle");
        // One more equal turn after the return shows that the rebuilt battle goes on in step with
        // the server's, and not merely that it was shown.
        var before = compared!();
        player.Screen.WaitUntil(() => compared() > before, "a turn more", seconds: 60);
    }

    [Fact]
    public void Who_comes_back_into_the_break_after_the_duels_shops_with_the_others()
    {
        const int duels = 2;
        // A copy, since the pause is changed below and Quick is shared by the other tests.
        var games = Quick with { };
        using var player = new LobbyScreen(games: games);
        // The server plays with this very object, so the change takes effect in the running game.
        // From round 2 on the pause lasts an hour, which keeps the break open however long the
        // return takes.
        player.Servers.Games.Opened = opened => opened.Reached = (game, _) => games.RoundPause = game.Round == duels ? TimeSpan.FromHours(1) : games.RoundPause;
        EnterGame(player, GameMode.PVP);
        player.Screen.WaitUntil(static () => Joined is { Replica: { IsRoundEnded: true, Game.Round: duels } }, "the end of the duels", seconds: 60);

        Leave();
        player.Start();
        player.Screen.WaitUntil(static () => Joined?.Replica.IsRoundEnded == true && JinterSceneManager.CurrentSceneType == SceneType.BattleScene, "the break");
        player.Screen.StepSeconds(1);

        player.SavePng("back-in-the-break");
        Assert.Equal(duels, BattleManager.Instance.Battle!.Round);
        Assert.Contains(StringsTemplate.GetLeftTurnString(BattleManager.Instance.Battle.CurrentTurn, BattleManager.Instance.GameManager!.GetMaxTurn()), player.Screen.Texts);
        // ToList keeps the offers as they are now, even if the shop's own list is changed later.
        var offers = BattleManager.Instance.Battle.GetPlayingUnit()!.ItemInfo.GetItemDatasInShop().ToList();
        player.Screen.WaitUntil(
            () =>
            {
                // Clicked again at each check, so that once a skill has been chosen a later check
                // gets to the refresh button.
                player.Screen.ClickUnseen(player.Find<SkillCandidateData>() ?? player.Screen.Find("refresh")!); // who has learned something chooses first
                return !offers.SequenceEqual(BattleManager.Instance.Battle.GetPlayingUnit()!.ItemInfo.GetItemDatasInShop());
            },
            "new offers");
    }

    /// <summary>The client that sits in the lobby meanwhile has old gold and entries, too.</summary>
    [Fact]
    public void Who_has_left_a_labyrinth_hears_in_the_lobby_that_it_is_over_and_what_it_brought_and_cost()
    {
        // With a zero here the test need not sit out a time of grace before the left game is given
        // up.
        using var player = new LobbyScreen(games: Quick with { AbandonedAfter = TimeSpan.Zero });
        EnterGame(player, GameMode.PVE);
        // Rounds count from zero, so Round 1 is the second. One round is complete by then, which
        // is the 1 in the text of the second message below.
        player.Screen.WaitUntil(static () => BattleManager.Instance is { Battle.CurrentTurn: >= 1, GameManager.Round: 1 }, "the second round", seconds: 60);

        Leave();
        // Only the scene changes and player.Start is not called, so the client keeps its outdated
        // user data and has to be told what is new.
        JinterSceneManager.LoadScene(SceneType.MainScene);
        WaitForText(StringsHelper.Message.LeftGameEnded);
        player.Screen.StepSeconds(1);
        player.SavePng("left-game-ended");
        // The second message comes up only when the first has been confirmed.
        player.Find<Alert>()!.OnClickConfirm();
        WaitForText(StringsHelper.Message.LeftGameRounds, 1);
        player.Screen.StepSeconds(1);
        player.SavePng("left-game");

        Assert.Equal(0, UserInfo.Instance.UserResourceData.PveCardChance);
        Assert.Equal(1, UserInfo.Instance.UserResourceData.PveCards);

        void WaitForText(StringsHelper.Message message, params object[] values)
        {
            // The text may be a part of a longer one, so it is searched for within each text on
            // the screen.
            var text = StringsHelper.GetMessage(message, values);
            player.Screen.WaitUntil(() => player.Screen.Texts.Any(shown => shown.Contains(text)), text, seconds: 60);
        }
    }

    /// <summary>As he was before: the score of the first final fight, and what he wishes for.</summary>
    [Fact]
    public void Who_comes_back_into_the_second_final_fight_finds_the_score_and_the_wish()
    {
        const int secondFinal = 7;
        // Slow turns keep the second final fight going while the player leaves and starts again.
        using var player = new LobbyScreen(games: Quick with { UnwatchedTurn = TimeSpan.FromSeconds(2) });
        // Set before the search, so that the enemies are stripped after each round from the first
        // one on and the score of the first final fight can be foretold.
        player.Servers.Games.Opened = static game => game.Reached = DisarmEnemies;
        EnterGame(player, GameMode.PVP);
        player.Screen.WaitUntil(static () => BattleManager.Instance is { Battle.CurrentTurn: >= 1, GameManager.Round: secondFinal }, "the second final fight", seconds: 60);
        var wish = TemplateContainer<ItemsTemplate>.Values[^1].Id;
        NetworkClientModule.Instance.SendDesiredItem(wish);
        // The wish has to arrive in the battle before the player leaves, or there would be nothing
        // to find again.
        player.Screen.WaitUntil(() => Wishes.Of(BattleManager.Instance.Battle!.GetPlayingUnit()!) == wish, "the wish");
        player.SavePng("second-final");
        var score = StringsTemplate.GetRoundString(secondFinal, [Joined!.RoundWinByNetwork]); // won, but for a rare stroke of luck of enemies without items
        Assert.Contains(score, player.Screen.Texts);
        // Names and numbers are copied out now, because the same dictionary is read again after
        // the return, when it may hold other values.
        var deeds = BattleAssetData.ResultBattleDataDic.Values.Select(static fighter => (fighter.Name, fighter.DamageDealt)).ToList(); // of the first final fight

        Leave();
        player.Start();
        player.Screen.WaitUntil(static () => BattleManager.Instance.IsBattleStarted() && JinterSceneManager.CurrentSceneType == SceneType.BattleScene, "the battle", seconds: 60);
        player.Screen.StepSeconds(1);

        player.SavePng("back-in-the-final");
        Assert.Contains(score, player.Screen.Texts);
        Assert.Equal(wish, Wishes.Of(BattleManager.Instance.Battle!.GetPlayingUnit()!));

        player.Screen.WaitUntil(static () => SceneBase.IsOpenPopup<PopupBattleEnd>(), "the end of the game", seconds: 60);
        Assert.NotEmpty(deeds);
        // The result must contain both final fights. A fighter with 400 damage in the first and
        // 250 in the second needs at least 650; if the return had lost the first, he would have
        // only 250.
        Assert.All(deeds, static fighter => Assert.True(
            BattleAssetData.ResultBattleDataDic[fighter.Name].DamageDealt >= fighter.DamageDealt + BattleAssetData.RoundBattleDataDic[fighter.Name].DamageDealt, fighter.Name));
    }

    /// <summary>The key goes up again when the message is already gone, and that is no second question.</summary>
    [Fact]
    public void Escape_tells_that_nobody_leaves_and_closes_the_message_again()
    {
        using var player = new LobbyScreen(games: Quick);
        Enter(player);
        player.Screen.WaitUntil(static () => BattleManager.Instance.Battle?.CurrentTurn >= 3, "the third turn", seconds: 60);
        UserInfo.Instance.StageStars = Enumerable.Range(1000, 5).Select(static stage => new StageStars { TemplateId = stage, Stars = [new() { Completed = true }] }).ToList();

        UIManager.CloseAllPopup();
        // Begins with a message about something else: Escape must close it and must not open the
        // one about leaving in its place.
        UIManager.ShowConfirmAlert("", "An item", PopupConfirmAlert.PopupType.Confirm);
        player.Screen.Press(Key.Escape);
        player.Screen.StepSeconds(0.1);
        Assert.False(UIManager.HasAnyPopup() || JinterUIManager.CurrentPopup is Alert);

        SceneBase.OpenPopup<PopupBattleEnd>();
        player.Screen.Press(Key.Escape);
        player.Screen.StepSeconds(0.1);
        // Takes away the popup of the battle's end, so that a count of zero proves that Escape has
        // put no message on top of it.
        SceneBase.ReleaseAllPopupResource();
        Assert.Equal(0, JinterUIManager.PopupCount);

        // Each press turns the state round: the first shows the message, the second closes it and
        // the third shows it again.
        foreach (var isTold in new[] { true, false, true })
        {
            player.Screen.Press(Key.Escape);
            player.Screen.StepSeconds(1);
            Assert.Equal(isTold, JinterUIManager.CurrentPopup is Alert);
        }
    }

    [Fact]
    public void Who_opens_the_game_a_second_time_plays_on_there_and_reads_so_here()
    {
        using var player = new LobbyScreen(games: Quick);
        Enter(player);
        player.Screen.WaitUntil(static () => BattleManager.Instance.Battle?.CurrentTurn >= 3, "the third turn", seconds: 60);

        var settings = Constants.GetDummyClientSettings();
        // Takes over the account name and password of the first client, so that the servers see
        // the same player. The login's answer brings the GameToReconnectInfo with which this
        // client joins the running game.
        var second = new DummyUserInfo();
        (second.LocalUserData.AccountName, second.LocalUserData.Password) = (UserInfo.Instance.LocalUserData.AccountName, UserInfo.Instance.LocalUserData.Password);
        var login = new DummyWebServerClientModule(settings, second).LoginGameWebServer();
        // The screen is stepped while the login is under way, so the first client goes on playing
        // meanwhile.
        Assert.True(player.Screen.StepUntil(() => login.IsCompletedSuccessfully));
        var elsewhere = new DummyCGMessageHandler(settings, second.Nickname);
        _ = new DummyNetworkClientModule(settings, second).ReconnectGameServerAndJoinGame(second.GameToReconnectInfo!, elsewhere);

        var message = StringsHelper.GetMessage(StringsHelper.Message.PlayedElsewhere);
        player.Screen.WaitUntil(() => player.Screen.Texts.Contains(message), "the message");
        // Time enough for the first client to notice a dead line, which must not add the message
        // of a lost connection to the one already shown.
        player.Screen.StepSeconds(7);
        Assert.DoesNotContain(StringsHelper.GetMessage(StringsHelper.Message.Disconnect), player.Screen.Texts);
        player.SavePng("played-elsewhere");
        elsewhere.BreakLine(); // before the servers do
    }

    /// <summary>The third time, or after five seconds.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(0)]
    public void Who_puts_the_window_away_too_often_or_too_long_is_out(int warnings)
    {
        using var player = new LobbyScreen(games: Quick);
        Enter(player);
        player.Screen.WaitUntil(static () => BattleManager.Instance.Battle?.CurrentTurn >= 1, "the first turn", seconds: 60);

        // Puts the window away and brings it back at once, and the warning names the count. With 2
        // the warnings 1 and 2 appear here and the pause after the loop is the third; with 0 the
        // loop is skipped.
        for (var time = 1; time <= warnings; time++)
        {
            player.Screen.Game.SetPaused(true);
            player.Screen.Game.SetPaused(false);
            player.Screen.WaitUntil(() => player.Screen.Texts.Contains(StringsHelper.GetMessage(StringsHelper.Message.DisconnectAtThreeOutOfFocusWarning, time)), "the warning");
        }

        player.Screen.Game.SetPaused(true);
        // In the counted case the window returns at once, so that the number of times decides. In
        // the other it stays away until the time is up.
        if (warnings > 0)
            player.Screen.Game.SetPaused(false);
        player.Screen.WaitUntil(() => player.Screen.Texts.Contains(StringsHelper.GetMessage(StringsHelper.Message.Disconnect)), "the reason");
    }

    [Fact]
    public void When_the_servers_die_the_player_is_told_once_and_starts_over()
    {
        using var player = new LobbyScreen(games: Quick);
        Enter(player);
        player.Screen.WaitUntil(static () => BattleManager.Instance.Battle?.CurrentTurn >= 3, "the third turn", seconds: 60);

        player.StopServers();
        var message = StringsHelper.GetMessage(StringsHelper.Message.Disconnect);
        player.Screen.WaitUntil(() => player.Screen.Texts.Contains(message), "the message");
        player.Screen.StepSeconds(7); // longer than the silence after which the line counts as lost

        // The player sees one text in one popup, however often the loss is noticed during those
        // seconds.
        Assert.Equal((1, 1), (player.Screen.Texts.Count(text => text == message), JinterUIManager.PopupCount));
        player.SavePng("servers-died");
        // The servers have to run again before the message is confirmed, since confirming leads
        // back to the lobby, which needs them.
        player.StartServers();
        player.Find<Alert>()!.OnClickConfirm();
        player.WaitFor<MainSceneUI>();
        player.Screen.WaitUntil(() => player.Screen.Texts.Contains(StringsHelper.GetMessage(StringsHelper.Message.LeftGameBroken)), "what has become of the game");
        player.Screen.StepSeconds(0.5);
        player.SavePng("game-broken");
    }

    /// <returns>How many turns had the same state here as on the server.</returns>
    private Func<int> Enter(LobbyScreen player, GameMode mode = GameMode.PVP)
    {
        // Set before the search begins, so that no turn goes unrecorded. A missing entry would
        // make the lookup in Compare throw.
        player.Servers.Games.Opened = game => game.TurnPlayed = (battle, number) => states[(number, NameIn(battle), battle.CurrentTurn)] = battle.GetStateHash();
        EnterGame(player, mode);
        return Compare();
    }

    /// <summary>
    /// Starts the search without awaiting it; the pump and the stepped frames carry it on until a
    /// game is joined. Callbacks on the servers' games have to be set before this call.
    /// </summary>
    private static void EnterGame(LobbyScreen player, GameMode mode)
    {
        player.EnterLobby();
        _ = NetworkClientModule.Instance.ConnectMatchServerAndDoJob(MatchServerJobType.SearchGame, UserInfo.Instance.MatchServerAddress, mode);
        ContentsControl.StartPump();
        player.Screen.WaitUntil(static () => Joined is not null, "a game");
    }

    /// <summary>Whoever has nothing on loses the next fight.</summary>
    private static void DisarmEnemies(GameManager game, int point)
    {
        // Acts only when a round is over, so that the fight just ended keeps its result and the
        // next one begins with bare enemies.
        if (point != GameReplica.RoundEnd)
            return;

        foreach (var enemy in game.GetBattles().SelectMany(static battle => battle.GetAllUnitsInBattle()).Where(unit => game.IsRedTeamPlayer(unit.Nickname)))
        {
            // Worn items, warehouse and gold all have to go: with any of them left an enemy could
            // equip himself again during the break.
            enemy.ItemInfo.GetItemInfo().ItemDatas.Clear();
            enemy.ItemInfo.GetItemInfo().ItemDatasInWarehouse.Clear();
            enemy.ItemInfo.GetItemInfo().Gold = 0;
        }
    }

    /// <summary>
    /// Cuts the line and drops the joined game, as when a player is thrown out. Both are needed,
    /// because the waits after a return look at Joined and an old game would satisfy them too
    /// early.
    /// </summary>
    private static void Leave()
    {
        NetworkClientModule.Instance.DisposeCGSession();
        BattleManager.Instance.LeaveJoinedGame();
    }

    /// <summary>
    /// Attaches the comparison to the game joined at this moment and returns a function that reads
    /// the running count. The callback belongs to that one game, so after a return Compare has to
    /// be called again. It needs the hashes that Enter has the server record.
    /// </summary>
    private Func<int> Compare()
    {
        var same = 0;
        Joined!.TurnPlayed = battle =>
        {
            // Relies on the server having played the turn first. The count goes up only after the
            // check, so it holds nothing but equal turns.
            Assert.Equal(states[(Joined.Replica.Game!.Round, NameIn(battle), battle.CurrentTurn)], battle.GetStateHash());
            same++;
        };
        return () => same;
    }

    /// <summary>
    /// Gives the local player's name if he has a unit in the battle, otherwise an empty string.
    /// Server and client entries are both filed through it, so that their keys agree.
    /// </summary>
    private static string NameIn(GameContents.Battle.Battle battle) => battle.GetUnit(UserInfo.Instance.LocalUserData.NickName)?.Nickname ?? "";
}
