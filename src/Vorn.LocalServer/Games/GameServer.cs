using MorvelCore.Network;
using Protocol.ClientAndGame;
using Protocol.ClientAndGame.SharedDataModels;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Games;

/// <summary>
/// Where live games are to be played. It knows the players and refuses strangers, but it does not play yet: whoever
/// joins is told so at once, and the client takes the player back.
/// </summary>
internal sealed class GameServer(PlayerStore players, GameRegistry games) : ConnectionServer("Game server")
{
    public void Join(GameHandler connection, CGProtocol.JoinGameServer request)
    {
        if (!IsPlayer(request.Nickname, request.OneTimeToken))
        {
            connection.Refuse();
            return;
        }

        games.Remove(request.GameId);
        connection.Send(new GCProtocol.JoinGameServerResponse(false, JoinGameResult.FailedToAdd, request.GameMode, request.GameId, [], 0, 0));
    }

    public void Join(GameHandler connection, CGProtocol.JoinGameServerByTournament request)
    {
        if (IsPlayer(request.Nickname, request.OneTimeToken))
            connection.Send(new GCProtocol.JoinGameServerByTournamentResponse(false, JoinGameResult.FailedToAdd, default, 0, [], 0, 0));
        else
            connection.Refuse();
    }

    public void Reconnect(GameHandler connection, CGProtocol.ReconnectGame request)
    {
        if (!IsPlayer(request.Nickname, request.OneTimeToken))
        {
            connection.Refuse();
            return;
        }

        connection.Send(new GCProtocol.ReconnectGameResponse(
            false, request.GameId, request.GameMode, 0, 0, [], [], [], [], [], 0, false, 0, false, new RoundHistoryData(), -1, 0));
    }

    protected override SessionSerializers MakeSerializers() => JsonSessions.HandledBy(new GameHandler(this));

    private bool IsPlayer(string nickname, string token) =>
        players.Transact(() => players.FindByNickname(nickname))?.GameToken?.Matches(token) == true;
}
