/*
 * Checks who is behind a connection and hands it to a game. Each request first goes through
 * FindPlayer, which compares the name and token with the stored account; a failure closes the
 * connection. If a game is found, the connection enters it and the actual joining is posted to the
 * game's loop. Otherwise the client gets a negative answer and the connection stays open without a
 * game.
 */
using GameContents.Battle.Units;
using MorvelCore.Network;
using Protocol.ClientAndGame;
using Protocol.ClientAndGame.SharedDataModels;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Tournaments;

namespace Vorn.LocalServer.Games;

/// <summary>The door of the live games: it knows the players and leads each connection to its game.</summary>
internal sealed class GameServer(PlayerStore players, GameRegistry games, Tournament tournament) : ConnectionServer("Game server")
{
    public void Join(GameHandler connection, CGProtocol.JoinGameServer request)
    {
        if (FindPlayer(request.Nickname, request.OneTimeToken) is not { } player)
        {
            connection.Refuse();
        }
        else if (games.Find(request.GameId) is { } game)
        {
            // Enter must come before the Post: messages handled afterwards then queue behind the
            // Join in the game's loop. A move that ran ahead of it would find no seat and be
            // refused.
            connection.Enter(game);
            // Passes the name from the account, not the one from the request.
            game.Post(() => game.Join(connection, player.Nickname));
        }
        else
        {
            connection.Send(new GCProtocol.JoinGameServerResponse(false, JoinGameResult.CannotFindGame, request.GameMode, request.GameId, [], 0, 0));
        }
    }

    public void Join(GameHandler connection, CGProtocol.JoinGameServerByTournament request)
    {
        // The name is brought into its UI form first, because accounts are looked up by that form.
        if (FindPlayer(Unit.GetNicknameForUI(request.Nickname), request.OneTimeToken) is not { } player)
        {
            connection.Refuse();
        }
        else if (players.Transact(() => tournament.Enter(player)) is { } game)
        {
            // The tournament chose this game inside the store's transaction; the request itself
            // names none. A null from Enter ends in FailedToAdd below.
            connection.Enter(game);
            game.Post(() => game.Join(connection, player.Nickname));
        }
        else
        {
            connection.Send(new GCProtocol.JoinGameServerByTournamentResponse(false, JoinGameResult.FailedToAdd, default, 0, [], 0, 0));
        }
    }

    public void Reconnect(GameHandler connection, CGProtocol.ReconnectGame request)
    {
        if (FindPlayer(request.Nickname, request.OneTimeToken) is not { } player)
        {
            connection.Refuse();
        }
        else if (games.Find(request.GameId) is { } game)
        {
            connection.Enter(game);
            game.Post(() => game.Reconnect(connection, player.Nickname));
        }
        else
        {
            connection.Send(RefusedReconnect(request.GameId, request.GameMode));
        }
    }

    /// <summary>
    /// Repeats only the id and mode of the request; the other values are blanks that fill the
    /// message.
    /// </summary>
    public static GCProtocol.ReconnectGameResponse RefusedReconnect(long gameId, GameMode mode) =>
        new(false, gameId, mode, 0, 0, [], [], [], [], [], 0, false, 0, false, new RoundHistoryData(), -1, 0);

    protected override SessionSerializers MakeSerializers() => JsonSessions.HandledBy(new GameHandler(this));

    /// <summary>
    /// An unknown name, an account without a token and a token that does not match all give null,
    /// so callers treat them alike. Comparing with true covers the missing token.
    /// </summary>
    private Player? FindPlayer(string nickname, string token) =>
        players.Transact(() => players.FindByNickname(nickname)) is { } player && player.GameToken?.Matches(token) == true ? player : null;
}
