using System.Net;
using MorvelCore.Network;
using MorvelUtils.Framework;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Network.CGHandlers;
using Vorn.Client.Network.CHHandlers;
using Vorn.Client.Network.CMHandlers;
using Vorn.Client.Network.Player;
using Vorn.Client.Network.Sessions;
using Vorn.Client.UI;

namespace Vorn.Client.Network;

public enum MatchServerJobType { SearchGame, MakeNewTeam, JoinTeamByCode, Max }

/// <summary>
/// The connections to the match server, where players meet, and to the game server, where they play. A connection that is
/// lost leads back to the start; one that the client ends itself is followed by new one-time tokens.
/// </summary>
public sealed partial class NetworkClientModule(UserInfo user, WebServerClientModule web, IClientShell shell) : Singleton<NetworkClientModule>
{
    private NetworkClientConfig config = new();
    private Connector? cmConnector;
    private Connector? cgConnector;
    private CMClientSession? cmSession;
    private CGClientSession? cgSession;
    private GameMode gameMode;
    private long gameId;
    private Action<Session>? join;
    private string? nicknameInCurrentSession;
    private Task tokensRenewed = Task.CompletedTask;

    public NetworkClientModule()
        : this(UserInfo.Instance, WebServerClientModule.Instance, new ClientShell()) => JoinGame = static nickname => BattleManager.Instance.JoinGame(nickname);

    /// <summary>Somebody has joined the team, perhaps the player.</summary>
    public event Action? OnJoinedTeam;

    /// <summary>The members of the team have changed.</summary>
    public event Action<List<string>>? OnUpdateMatchServerTeam;

    /// <summary>The team has begun to look for a game.</summary>
    public event Action? OnStartMatch;

    /// <summary>Makes the battle's part in a new connection to a game server, for a player of that name.</summary>
    public Func<string, IGameSession>? JoinGame { get; init; }

    /// <summary>With this code others join the team, or the player joins theirs.</summary>
    public int MatchServerTeamCode { get; private set; }

    /// <summary>The stage of the clan dungeon that the team is going to.</summary>
    public int ClanDungeonStage { get; private set; }

    /// <summary>The match server names a game to its players and to the game server at the same time: the latter needs a moment.</summary>
    internal TimeSpan WaitBeforeJoining { get; init; } = TimeSpan.FromSeconds(1);

    /// <summary>For a server that is about to start. After that there is none.</summary>
    internal TimeSpan LongestConnecting { get; init; } = TimeSpan.FromSeconds(8);

    /// <summary>The connections of the player before have nothing to tell this one.</summary>
    public static void Reset()
    {
        var network = Instance;
        network.cmConnector?.Dispose();
        network.cgConnector?.Dispose();
        network.cmSession?.CloseByClient();
        network.cgSession?.CloseByClient();
        (network.cmConnector, network.cgConnector, network.cmSession, network.cgSession) = (null, null, null, null);
        (network.gameMode, network.gameId, network.nicknameInCurrentSession, network.join) = (default, 0, null, null);
        (network.OnJoinedTeam, network.OnUpdateMatchServerTeam, network.OnStartMatch) = (null, null, null);
        network.tokensRenewed = Task.CompletedTask;
        network.sentStartRoundResponse = network.sentCompleteTurn = false;
        network.MatchServerTeamCode = network.ClanDungeonStage = 0;
        ThreadSafeMessageExecutor.Clear();
    }

    public bool Initialize(NetworkClientConfig config)
    {
        this.config = config;
        CHMessageHandler.RegisterHandlers();
        CMMessageHandler.RegisterHandlers();
        CGMessageHandler.RegisterHandlers();
        return true;
    }

    public bool IsCmSessionEnabled() => cmSession is { IsConnected: true };

    public bool IsCgSessionEnabled() => cgSession is { IsConnected: true };

    /// <summary>A game was found, and the player is on the way into it or plays.</summary>
    public bool IsEnteringGame => cgSession is not null;

    /// <summary>The player searches, sits in a team or plays.</summary>
    public bool IsWithOthers => cmSession is not null || IsEnteringGame;

    public void SetMatchServerTeamCode(int code) => MatchServerTeamCode = code;

    public void SetStage(int stage) => ClanDungeonStage = stage;

    /// <summary>By this name the battle knows which of the players sits here.</summary>
    public string GetNicknameInCurrentGameSession() => cgSession?.Nickname ?? nicknameInCurrentSession ?? user.LocalUserData.NickName;

    /// <summary>Connects and does the job, once the web server has said that the match server will let the player in.</summary>
    public async Task ConnectMatchServerAndDoJob(MatchServerJobType job, string address, GameMode gameMode)
    {
        DisposeCMSession();
        this.gameMode = gameMode;
        var session = cmSession = new CMClientSession(user.LocalUserData.NickName);
        await tokensRenewed;
        if (!await web.ValidateMatchServerToken() || cmSession != session)
            return;

        var creator = new SessionCreator(
            () => JsonSessions.HandledBy(new CMMessageHandler(this)),
            connected =>
            {
                connected.StartReceiveJob();
                SendJob(session, job);
            },
            _ => OnCMSessionDisposed(session));
        creator.AddSessionComponent(session);
        cmConnector = new Connector(creator);
        var server = config.MatchServerConnector;
        if (TryConnect(cmConnector, address, server.Port, server.Count, server.RetryInterval))
            _ = GiveUpInTime(cmConnector, session, () => OnCMSessionDisposed(session));
        else
            OnCMSessionDisposed(session);
    }

    /// <summary>The leader has seen enough members.</summary>
    public void SendStartNow() => cmSession?.SendStartMatchByCurrentTeamMembers(gameMode, MatchServerTeamCode);

    public void SendMakeAIPlayerClanDungeon() => cmSession?.SendMakeAIPlayerClanDungeon(MatchServerTeamCode);

    /// <summary>Ends the connection to the match server, or the attempt to make one.</summary>
    public void DisposeCMSession()
    {
        cmConnector?.Dispose();
        Close(ref cmSession);
    }

    /// <summary>False without an address to connect to.</summary>
    public bool ConnectGameServerAndJoinGame(string nickname, string address, GameMode gameMode, long gameId)
    {
        this.gameMode = gameMode;
        this.gameId = gameId;
        return ConnectGameServer(nickname, address, join = session => _ = SendJoinGame(session));
    }

    /// <inheritdoc cref="ConnectGameServerAndJoinGame"/>
    public bool ConnectGameServerAndJoinTournamentGame(string nickname, string address) => ConnectGameServer(nickname, address, join = session =>
        session.Send(CGMessageFactory.CreateJoinGameServerByTournament(user.LocalUserData.AccountName, nickname, user.GameServerOneTimeToken)));

    /// <summary>Goes back into a running game.</summary>
    /// <inheritdoc cref="ConnectGameServerAndJoinGame"/>
    public bool ReconnectGameServerAndJoinGame(string nickname, string oneTimeToken, string address, GameMode gameMode, long gameId)
    {
        this.gameMode = gameMode;
        this.gameId = gameId;
        return ConnectGameServer(nickname, address, session =>
            session.Send(CGMessageFactory.CreateReconnectGame(user.LocalUserData.NickName, oneTimeToken, gameId, gameMode)));
    }

    /// <summary>The game server does not know the game yet.</summary>
    public void JoinAgain(Session session) => join?.Invoke(session);

    public async Task SendJoinGame(Session session)
    {
        await Task.Delay(WaitBeforeJoining).ConfigureAwait(false);
        await tokensRenewed.ConfigureAwait(false); // the search may have been left in the moment in which it found the game
        session.Send(CGMessageFactory.CreateJoinGameServer(
            user.LocalUserData.AccountName, user.LocalUserData.NickName, user.GameServerOneTimeToken, gameId, gameMode));
    }

    /// <summary>Ends the connection to the game server, or the attempt to make one.</summary>
    public void DisposeCGSession()
    {
        cgConnector?.Dispose();
        Close(ref cgSession);
    }

    internal void EnterMatchedGame(string address, GameMode gameMode, long gameId) =>
        ConnectGameServerAndJoinGame(user.LocalUserData.NickName, address, gameMode, gameId);

    internal void OnTeamMade(int teamCode, int stage)
    {
        MatchServerTeamCode = teamCode;
        ClanDungeonStage = stage;
        UpdateTeam([user.LocalUserData.NickName]);
    }

    internal void OnMemberJoined(List<string> members, int stage)
    {
        cmSession?.IsWaiting = true;
        OnJoinedTeam?.Invoke();
        ClanDungeonStage = stage;
        UpdateTeam(members);
    }

    internal void UpdateTeam(List<string> members) => OnUpdateMatchServerTeam?.Invoke(members);

    /// <summary>The connection has no use any more, and its end must not throw the player out of the lobby later.</summary>
    internal void OnTeamRefused(string reason)
    {
        if (cmSession is { IsWaiting: true } waiting)
        {
            cmSession = null;
            waiting.CloseByClient(); // new tokens would shut out the window in which the player waits now
            ReturnToStart(StringsHelper.Message.PlayedElsewhere);
            return;
        }

        DisposeCMSession();
        shell.HideLoading();
        shell.ShowAlert(StringsHelper.GetMessage(StringsHelper.Message.Notice), reason.Length > 0 ? reason : StringsHelper.GetMessage(StringsHelper.Message.CannotFindTeamByCode));
    }

    internal void OnTeamStarted(bool ok)
    {
        if (ok)
        {
            OnStartMatch?.Invoke();
            return;
        }

        Log.Error("start match failed..");
        shell.LoadStartScene();
    }

    private static bool TryConnect(Connector connector, string address, ushort port, int count, int retryInterval)
    {
        if (!IPAddress.TryParse(address, out _))
            return false;

        connector.Connect(address, port, count, retryInterval);
        return true;
    }

    /// <summary>A connector tries for ever, and the player would wait as long.</summary>
    private async Task GiveUpInTime(Connector connector, ClientSession session, Action tellLoss)
    {
        await Task.Delay(LongestConnecting).ConfigureAwait(false);
        if (session.HasConnected || session.IsClosedByClient)
            return;

        connector.Dispose();
        tellLoss();
    }

    private void SendJob(CMClientSession session, MatchServerJobType job)
    {
        var token = user.MatchServerOneTimeToken;
        switch (job)
        {
            case MatchServerJobType.SearchGame:
                session.SendSearchGame(token, gameMode, user.DeckIndex);
                break;
            case MatchServerJobType.MakeNewTeam:
                session.SendMakeTeam(token, gameMode, user.DeckIndex);
                break;
            case MatchServerJobType.JoinTeamByCode:
                session.SendJoinTeam(token, gameMode, MatchServerTeamCode, user.DeckIndex);
                break;
            default:
                Log.Error($"invalid match server job type! {job}");
                break;
        }
    }

    private bool ConnectGameServer(string nickname, string address, Action<Session> join)
    {
        nicknameInCurrentSession = nickname;
        var game = JoinGame?.Invoke(nickname) ?? throw new InvalidOperationException("Nobody plays the games of game servers.");
        cgConnector?.Dispose();
        cgSession?.CloseByClient();
        var session = cgSession = new CGClientSession(nickname);
        var creator = new SessionCreator(
            game.MakeSerializers,
            connected =>
            {
                connected.StartReceiveJob();
                join(connected);
            },
            _ => OnCGSessionDisposed(session, game));
        creator.AddSessionComponent(session);
        cgConnector = new Connector(creator);
        if (TryConnect(cgConnector, address, config.GameServerConnector.Port, 1, config.GameServerConnector.RetryInterval))
        {
            _ = GiveUpInTime(cgConnector, session, () => OnCGSessionDisposed(session, game));
            return true;
        }

        Log.Error($"cannot received game server address... {gameId}");
        cgSession = null;
        return false;
    }

    private void Close<TSession>(ref TSession? session) where TSession : ClientSession
    {
        if (session is null)
            return;

        var closed = session;
        session = null;
        closed.CloseByClient();
        tokensRenewed = web.RecreateOneTimeTokens();
    }

    // Ends of connections are judged behind the messages that came before them: the last one often says that this is the end.

    private void OnCGSessionDisposed(CGClientSession session, IGameSession game) => ThreadSafeMessageExecutor.Post(() =>
    {
        if (cgSession == session)
            cgSession = null;
        if (session.IsClosedByClient)
            return;

        if (game.ReceivedEndGame)
            tokensRenewed = web.RecreateOneTimeTokens(); // nobody will close this connection any more, and the next search needs them
        else
            ReturnToStart(StringsHelper.Message.Disconnect);
    });

    private void OnCMSessionDisposed(CMClientSession session) => ThreadSafeMessageExecutor.Post(() =>
    {
        if (cmSession == session)
            cmSession = null;

        // The connection to the match server has done its work when there is one to a game server.
        if (!session.IsClosedByClient && cgSession is null)
            ReturnToStart(StringsHelper.Message.FailedToGameStart);
    });

    private void ReturnToStart(StringsHelper.Message reason)
    {
        shell.HideLoading();
        shell.ShowAlert("", StringsHelper.GetMessage(reason), shell.LoadStartScene);
    }
}
