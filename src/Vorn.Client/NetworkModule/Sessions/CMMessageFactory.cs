/*
 * Builds the match server's messages and sends none itself. Each method puts its arguments
 * unchecked into a CMProtocol record and wraps that with MakeJsonMessage. CMClientSession calls
 * most of these and hands the result to its connection.
 */
using MorvelCore.Network;
using Protocol.ClientAndMatch;
using Protocol.GameWebAndClient;

namespace Vorn.Client.Network.Sessions;

/// <summary>All that a client can say to a match server.</summary>
public static class CMMessageFactory
{
    public static JsonMessage CreateSearchGame(string nickname, string oneTimeToken, GameMode gameMode, int deckIndex) =>
        JsonMessage.MakeJsonMessage(new CMProtocol.SearchGame(nickname, oneTimeToken, gameMode, deckIndex));

    public static JsonMessage CreateMakeTeam(string nickname, string oneTimeToken, GameMode gameMode, int deckIndex) =>
        JsonMessage.MakeJsonMessage(new CMProtocol.MakeTeam(nickname, oneTimeToken, gameMode, deckIndex));

    /// <summary>
    /// Team code and deck index are neighbouring ints, so the compiler won't notice if they are
    /// swapped.
    /// </summary>
    public static JsonMessage CreateJoinTeam(string nickname, string oneTimeToken, GameMode gameMode, int teamCode, int deckIndex) =>
        JsonMessage.MakeJsonMessage(new CMProtocol.JoinTeam(nickname, oneTimeToken, gameMode, teamCode, deckIndex));

    /// <summary>
    /// Carries no token, unlike searching, making or joining a team.
    /// </summary>
    public static JsonMessage CreateStartMatchByCurrentTeamMembers(string nickname, GameMode gameMode, int teamCode) =>
        JsonMessage.MakeJsonMessage(new CMProtocol.StartMatchByCurrentTeamMembers(nickname, gameMode, teamCode));

    public static JsonMessage CreatePingOne() => JsonMessage.MakeJsonMessage(new CMProtocol.PingOne());

    /// <summary>
    /// Takes no nickname: the team code alone says whom it concerns.
    /// </summary>
    public static JsonMessage CreateMakeAIPlayerClanDungeon(GameMode gameMode, int teamCode) =>
        JsonMessage.MakeJsonMessage(new CMProtocol.MakeAIPlayerClanDungeon(gameMode, teamCode));
}
