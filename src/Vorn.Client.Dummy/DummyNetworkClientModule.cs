/*
 * Opens a bot's connections to the match server and then to the game server, and sends the opening
 * message on each. DummyClient.PlayGame awaits the match here, passes its address and game ID on
 * to the join, and takes the reconnect path after a lost line. These paths share Connect, whose
 * wait ends in a cancellation once Dispose has run. The match server's address and token are read
 * from the user info at call time, so a login must come first.
 */
using MorvelCore.Network;
using Protocol.ClientAndGame;
using Protocol.ClientAndMatch;
using Protocol.GameWebAndClient;

namespace Vorn.Client.Dummy;

/// <summary>One bot's connections. A server that isn't there is tried again until it comes, or until the bot leaves.</summary>
public sealed class DummyNetworkClientModule(DummyClientSettings settings, DummyUserInfo userInfo) : IDisposable
{
    private readonly CancellationTokenSource left = new();

    /// <summary>The game that the match server has found.</summary>
    public async Task<MCProtocol.FinishedMatch> ConnectMatchServerAndDoJob()
    {
        var handler = new DummyCMMessageHandler(userInfo.Nickname);
        var session = await Connect(userInfo.MatchServerAddress, settings.MatchPort, handler).ConfigureAwait(false);
        // A team code wins over the mode: a bot that has one joins that party even in the clan
        // dungeon. Without one it founds a party there, and the handler adds computer players when
        // the server answers.
        if (settings.TeamCode != 0)
            session.Send(new CMProtocol.JoinTeam(userInfo.Nickname, userInfo.MatchServerOneTimeToken, settings.Mode, settings.TeamCode, userInfo.DeckIndex));
        else if (settings.Mode == GameMode.PVEClanDungeon)
            session.Send(new CMProtocol.MakeTeam(userInfo.Nickname, userInfo.MatchServerOneTimeToken, settings.Mode, userInfo.DeckIndex));
        else
            session.Send(new CMProtocol.SearchGame(userInfo.Nickname, userInfo.MatchServerOneTimeToken, settings.Mode, userInfo.DeckIndex));
        return await handler.Finished.ConfigureAwait(false);
    }

    public async Task ConnectGameServerAndJoinGame(string address, long gameId, DummyCGMessageHandler handler)
    {
        if (address.Length == 0)
            throw new BotStoppedException($"cannot received game server address... {gameId}");

        await Connect(address, settings.GamePort, handler).ConfigureAwait(false);
        handler.JoinGame(new CGProtocol.JoinGameServer(
            userInfo.LocalUserData.AccountName, userInfo.Nickname, userInfo.GameServerOneTimeToken, gameId, settings.Mode));
    }

    public async Task ReconnectGameServerAndJoinGame(GameToReconnectInfo game, DummyCGMessageHandler handler)
    {
        // The game to return to brings its own token; GameServerOneTimeToken serves first joins
        // only.
        var session = await Connect(game.GameServerIp, settings.GamePort, handler).ConfigureAwait(false);
        session.Send(new CGProtocol.ReconnectGame(userInfo.Nickname, game.OneTimeToken, game.GameId, settings.Mode));
    }

    public void Dispose() => left.Cancel();

    private async Task<Session> Connect<THandler>(string address, int port, THandler handler) where THandler : IJsonHandler, ISessionComponent
    {
        var connected = new TaskCompletionSource<Session>(TaskCreationOptions.RunContinuationsAsynchronously);
        using var connector = new Connector(new SessionCreator(() => JsonSessions.HandledBy(handler), session =>
        {
            // Receiving starts before the caller gets the session, so an answer to its opening
            // message finds the handler already listening.
            session.StartReceiveJob();
            connected.SetResult(session);
        }));
        connector.Connect(address, (ushort)port, count: 1, (int)settings.RetryInterval.TotalMilliseconds);
        return await connected.Task.WaitAsync(left.Token).ConfigureAwait(false);
    }
}
