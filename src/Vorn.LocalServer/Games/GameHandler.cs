using MorvelCore.Network;
using MorvelUtils.Log;
using Protocol.ClientAndGame;

namespace Vorn.LocalServer.Games;

/// <summary>One client's connection to the game server.</summary>
internal sealed class GameHandler(GameServer server) : HandlerBinder<GameHandler>
{
    public void Process(CGProtocol.JoinGameServer message) => server.Join(this, message);

    public void Process(CGProtocol.JoinGameServerByTournament message) => server.Join(this, message);

    public void Process(CGProtocol.ReconnectGame message) => server.Reconnect(this, message);

    public void Send<T>(T message) where T : class => Session?.Send(JsonMessage.MakeJsonMessage(message));

    public void Refuse()
    {
        Log.Warn("game server: a stranger was refused");
        Session?.Dispose();
    }

    protected override void Post(Action job) => server.Loop.Post(job);
}
