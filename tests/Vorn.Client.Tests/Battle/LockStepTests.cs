/*
 * Checks that a client which gets only the game server's messages plays the same battle as
 * everybody else. The first test answers a returning client through a fake socket server and
 * compares it with a second replica that has played the round from its start. The other gives
 * messages straight to a CGMessageHandler and steps the joined game by hand. Tell makes the
 * server's answer out of a local game that it prepares in the shared session, so both tests call
 * it before they join.
 */
using ClientDataContainer;
using GameContents.Battle.EventHandlers;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Live;
using MorvelCore.Network;
using Protocol.ClientAndGame;
using Protocol.ClientAndGame.SharedDataModels;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Network.CGHandlers;
using Vorn.Client.Network.Player;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Tests.NetworkModule;
using Vorn.LocalServer;

namespace Vorn.Client.Tests.Battle;

/// <summary>With any game server that keeps to the messages.</summary>
public sealed class LockStepTests
{
    private static BattleManager Session => BattleManager.Instance;

    /// <summary>The game server tells the round in one piece, releases no turn after it and ends the round.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_comes_back_is_where_the_others_are_and_comes_to_the_same_end(bool isRoundEnded)
    {
        using var client = new ClientScreen();
        using var server = new FakeSocketServer<GameServer>();
        Constants.InitiateClient(Constants.Build.Local);
        Constants.UseLocalServers(new LocalServerAddress("http://127.0.0.1:1/", 1, server.Port));
        var start = Tell(turn: 0, isRoundEnded: false);
        var nickname = start.AllyDatas[0].Nickname;
        UserInfo.Instance.LocalUserData = new ClientUserData { NickName = nickname };
        // Stands for the players who never left: it gets the same round from turn 0 and shows how
        // it has to end.
        var others = new GameReplica(nickname, static () => new DummyUnitEventHandler(), TimeProvider.System);
        others.Process(start);
        others.Process(new GCProtocol.StartTurn(100));
        // Step gives null when no released turn is left to play. The release up to 100 lets the
        // round run to its end, whose turn and hash are noted below.
        while (others.Step() is not null)
        {
        }

        var (end, state) = (others.Battle!.CurrentTurn, others.Battle.GetStateHash());
        // Either the end itself or the middle of the round: with an end at 40 the server would
        // tell of turn 20.
        var turn = isRoundEnded ? end : end / 2;
        var answer = Tell(turn, isRoundEnded);

        NetworkClientModule.Instance.ReconnectGameServerAndJoinGame(nickname, "again", "127.0.0.1", GameMode.PVE, 1);
        ContentsControl.StartPump();
        // Takes the client's first message off the queue, so that the next one taken is its answer
        // to the round.
        client.Screen.WaitUntil(() => server.Heard.TryTake(out _), "the client");
        var line = server.Sessions.Take();
        line.Send(answer);
        client.Screen.WaitUntil(static () => Session.IsBattleStarted() && JinterSceneManager.CurrentSceneType == SceneType.BattleScene, "the battle");

        // The told turn is the next to be played, not one already done: told of 20, the client
        // stands at 19. After the round's end it stands at the end itself.
        Assert.Equal(isRoundEnded ? end : turn - 1, Session.Battle!.CurrentTurn);
        Assert.IsType<CGProtocol.StartRoundResponse>(server.Heard.Take());
        // No turn is released one by one here. The message names the last turn, and that has to be
        // enough for the client to play all the rest.
        if (!isRoundEnded)
            line.Send(new GCProtocol.EndRound(1, Win: true, end, 0));
        client.Screen.WaitUntil(Session.GetReceivedEndRound, "the end of the round", seconds: 60);
        client.Screen.StepSeconds(1);
        client.SavePng($"battle/returned-{(isRoundEnded ? "into-the-break" : "and-played-on")}");
        Assert.Equal(state, Session.Battle.GetStateHash());
        Assert.Equal(others.Battle.Winner, Session.JoinedGame!.RoundWinByNetwork);
        NetworkClientModule.Instance.DisposeCGSession();
        Session.LeaveJoinedGame();
    }

    [Fact]
    public void Early_offers_are_news_in_their_turn_and_a_late_request_is_filed_as_failed()
    {
        const int turn = 5;
        using var client = new ClientScreen();
        // The client stands at turn 4 when the request made for turn 1 arrives. That is reported
        // as this error and is filed as the failure checked at the end.
        client.ExpectError("cannot be done 4 vs 1");
        var start = Tell(turn, isRoundEnded: false);
        var (nickname, offer) = (start.AllyDatas[0].Nickname, new ItemData(900, TemplateContainer<ItemsTemplate>.Values[0].Id));
        var game = Session.JoinGame(nickname);
        var server = new CGMessageHandler(game, Session);
        game.Return(start);
        // Plays the turns before the told one, so the game now stands at 4 and waits for the
        // release of 5.
        Assert.True(game.CatchUp());

        Assert.True(game.BeginShopRefresh());
        // The offers belong to turn 5, which is not released yet, so no turn is played and no
        // event may tell of them.
        server.Process(new GCProtocol.SynchronizeShopItemDatas(nickname, turn, [offer]));
        Assert.Null(game.Step());
        Assert.DoesNotContain(Session.GetInvokedEvents(), static heard => heard.Event is RefreshShopEvent);
        Assert.False(game.BeginShopRefresh()); // the player would pay for offers that nobody has seen
        server.Process(new GCProtocol.ItemRequestBroadcast(nickname, 1, Consts.InvalidItemId, Consts.InvalidItemId, ItemRequestType.RefreshItemShop, 1));
        // Releases turn 5, and only now do the offers reach the shop, with an event that bears
        // that turn.
        server.Process(new GCProtocol.StartTurn(turn));
        while (game.Step() is not null)
        {
        }

        var news = Assert.Single(Session.GetInvokedEvents(), static heard => heard.Event is RefreshShopEvent);
        Assert.Equal((nickname, turn), (news.Unit.Nickname, news.Event.Turn));
        Assert.Equal([offer.TID], news.Unit.ItemInfo.GetItemDatasInShop().ConvertAll(static item => item.TID));
        // The new offers have been told, so the next refresh may begin.
        Assert.True(game.BeginShopRefresh());
        var failure = Assert.Single(Session.GetAllInvokedEvents().OfType<ItemRequestFailureEvent>());
        Assert.Equal((1, turn - 1), (failure.GetId(), failure.Turn));
        Session.LeaveJoinedGame();
    }

    /// <summary>
    /// Prepares a PVE game in the session and puts its heroes into the answer that a returning
    /// player gets. Only the turn and the end of the round differ between calls, so two answers
    /// describe the same round at different moments.
    /// </summary>
    private static GCProtocol.ReconnectGameResponse Tell(int turn, bool isRoundEnded)
    {
        BattleLauncher.Parse(new Dictionary<string, string> { ["mode"] = "PVE" })!.Prepare();
        var heroes = Session.GameManager!.GetBlueTeamDatasOfInitialRoundInfo();
        return new(
            true, 1, GameMode.PVE, 0, turn, heroes, [], [], [], [], 7, isRoundEnded, 3, ImmediateParticipation: true,
            new RoundHistoryData { DropGoldHistoryDatas = [new DropGoldHistoryData(heroes[0].Nickname, 500, 2)] }, -1, 10);
    }
}
