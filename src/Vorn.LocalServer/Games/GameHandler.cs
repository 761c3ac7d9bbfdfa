using MorvelUtils.Log;
using Protocol.ClientAndGame;

namespace Vorn.LocalServer.Games;

/// <summary>One client's connection to the game server.</summary>
internal sealed class GameHandler(GameServer server) : ConnectionHandler<GameHandler>(server)
{
    public void Process(CGProtocol.JoinGameServer message) => server.Join(this, message);

    public void Process(CGProtocol.JoinGameServerByTournament message) => server.Join(this, message);

    public void Process(CGProtocol.ReconnectGame message) => server.Reconnect(this, message);

    public void Refuse()
    {
        Log.Warn("game server: a stranger was refused");
        Session?.Dispose();
    }
}
