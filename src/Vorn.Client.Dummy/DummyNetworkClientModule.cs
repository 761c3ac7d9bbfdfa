using System.Net;
using System.Net.Sockets;
using MorvelCore.Network;
using Protocol.ClientAndGame;
using Protocol.ClientAndMatch;
using Protocol.GameWebAndClient;

namespace Vorn.Client.Dummy;

/// <summary>One bot's connections.</summary>
public sealed class DummyNetworkClientModule(DummyClientSettings settings, DummyUserInfo userInfo)
{
    /// <summary>The game that the match server has found.</summary>
    public async Task<MCProtocol.FinishedMatch> ConnectMatchServerAndDoJob()
    {
        var handler = new DummyCMMessageHandler();
        var session = await Connect(settings.MatchPort, handler).ConfigureAwait(false);
        if (settings.TeamCode != 0)
            session.Send(new CMProtocol.JoinTeam(userInfo.Nickname, userInfo.MatchServerOneTimeToken, settings.Mode, settings.TeamCode, userInfo.DeckIndex));
        else if (settings.Mode == GameMode.PVEClanDungeon)
            session.Send(new CMProtocol.MakeTeam(userInfo.Nickname, userInfo.MatchServerOneTimeToken, settings.Mode, userInfo.DeckIndex));
        else
            session.Send(new CMProtocol.SearchGame(userInfo.Nickname, userInfo.MatchServerOneTimeToken, settings.Mode, userInfo.DeckIndex));
        return await handler.Finished.ConfigureAwait(false);
    }

    public async Task ConnectGameServerAndJoinGame(long gameId, DummyCGMessageHandler handler)
    {
        var session = await Connect(settings.GamePort, handler).ConfigureAwait(false);
        session.Send(new CGProtocol.JoinGameServer(
            userInfo.AuthInfo.AccountName, userInfo.Nickname, userInfo.GameServerOneTimeToken, gameId, settings.Mode));
    }

    public async Task ReconnectGameServerAndJoinGame(long gameId, DummyCGMessageHandler handler)
    {
        var session = await Connect(settings.GamePort, handler).ConfigureAwait(false);
        session.Send(new CGProtocol.ReconnectGame(userInfo.Nickname, userInfo.GameServerOneTimeToken, gameId, settings.Mode));
    }

    private static async Task<Session> Connect<THandler>(int port, THandler handler) where THandler : IJsonHandler, ISessionComponent
    {
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp);
        await socket.ConnectAsync(IPAddress.Loopback, port).ConfigureAwait(false);
        var creator = new SessionCreator(() => JsonSessions.HandledBy(handler));
        var session = creator.CreateSession(socket);
        creator.OnCreated(session);
        return session;
    }
}
