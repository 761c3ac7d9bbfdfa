/*
 * Checks that a client which reconnects in the middle of a round, or in the break after it, ends
 * up with the same battle as those who stayed. A GameReplica first plays the round to its end and
 * supplies the expected last turn, state hash and winner. The client then joins through a fake
 * game server, receives the answer built by Tell and catches up by itself. Both sides start from
 * the heroes of the same prepared battle, without which the hashes could not be compared.
 */
using ClientDataContainer;
using GameContents.Battle.EventHandlers;
using GameContents.Live;
using MorvelCore.Network;
using Protocol.ClientAndGame;
using Protocol.ClientAndGame.SharedDataModels;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Tests.NetworkModule;
using Vorn.LocalServer;

namespace Vorn.Client.Tests.Battle;

public sealed class ReturnTests
{
    private static BattleManager Session => BattleManager.Instance;

    /// <summary>The game server tells the round in one piece, releases no turn after it and ends the round.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_comes_back_is_where_the_others_are_and_comes_to_the_same_end(bool isRoundEnded)
    {
        // The client screen and the fake server have to exist before the constants are pointed at
        // the server's port.
        using var client = new ClientScreen();
        using var server = new FakeSocketServer<GameServer>();
        Constants.InitiateClient(Constants.Build.Local);
        Constants.UseLocalServers(new LocalServerAddress("http://127.0.0.1:1/", 1, server.Port));
        var start = Tell(turn: 0);
        var nickname = start.AllyDatas[0].Nickname;
        UserInfo.Instance.LocalUserData = new ClientUserData { NickName = nickname };
        // The replica needs no picture, so it gets dummy event handlers. StartTurn(100) releases
        // turns up front and the loop steps until nothing is left to do.
        var others = new GameReplica(nickname, static () => new DummyUnitEventHandler(), TimeProvider.System);
        others.Process(start);
        others.Process(new GCProtocol.StartTurn(100));
        while (others.Step() is not null)
        {
        }

        var (end, state) = (others.Battle!.CurrentTurn, others.Battle.GetStateHash());
        // Integer division picks a turn in the middle: a round that ends at 21 is rejoined at 10.
        var turn = isRoundEnded ? end : end / 2;
        var answer = Tell(turn);

        NetworkClientModule.Instance.ReconnectGameServerAndJoinGame(nickname, "again", "127.0.0.1", GameMode.PVE, 1);
        ContentsControl.StartPump();
        // The client's first message has to arrive before the answer is sent; its content does not
        // matter here.
        client.Screen.WaitUntil(() => server.Heard.TryTake(out _), "the client");
        var line = server.Sessions.Take();
        line.Send(answer);
        client.Screen.WaitUntil(static () => Session.IsBattleStarted() && JinterSceneManager.CurrentSceneType == SceneType.BattleScene, "the battle");

        // The turn in the answer has not been played yet: told 10, the client stands at 9. After a
        // finished round it stands at the last turn itself.
        Assert.Equal(isRoundEnded ? end : turn - 1, Session.Battle!.CurrentTurn);
        // When the round is still open the client learns of its end from this message; otherwise
        // the answer has already said so.
        if (!isRoundEnded)
            line.Send(new GCProtocol.EndRound(1, Win: true, end, 0));
        client.Screen.WaitUntil(Session.GetReceivedEndRound, "the end of the round", seconds: 60);
        client.Screen.StepSeconds(1);
        client.SavePng($"battle/returned-{(isRoundEnded ? "into-the-break" : "and-played-on")}");
        // Equal hashes show that the turns played after the return led to the same state, not just
        // to the same winner.
        Assert.Equal(state, Session.Battle.GetStateHash());
        Assert.Equal(others.Battle.Winner, Session.JoinedGame!.RoundWinByNetwork);
        // The session is shared by the whole process, so connection and joined game are given up
        // for the tests that follow.
        NetworkClientModule.Instance.DisposeCGSession();
        Session.LeaveJoinedGame();

        GCProtocol.ReconnectGameResponse Tell(int turn)
        {
            // Prepare comes first because the heroes are read from the GameManager it leaves in
            // the session.
            BattleLauncher.Parse(new Dictionary<string, string> { ["mode"] = "PVE" })!.Prepare();
            var heroes = Session.GameManager!.GetBlueTeamDatasOfInitialRoundInfo();
            // RoundEnded stays false for turn 0, so the replica's start is an open round in both
            // cases.
            return new(
                true, 1, GameMode.PVE, 0, turn, heroes, [], [], [], [], 7, RoundEnded: isRoundEnded && turn > 0, 3, ImmediateParticipation: true,
                new RoundHistoryData { DropGoldHistoryDatas = [new DropGoldHistoryData(heroes[0].Nickname, 500, 2)] }, -1, 10);
        }
    }
}
