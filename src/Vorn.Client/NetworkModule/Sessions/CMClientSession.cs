/*
 * Turns the player's matchmaking choices into messages and sends them through the inherited Send,
 * so without a connection they are lost. CMMessageFactory builds them; the session adds its
 * nickname where the message has one.
 */
using Protocol.GameWebAndClient;

namespace Vorn.Client.Network.Sessions;

/// <summary>What the player tells the match server.</summary>
public sealed class CMClientSession(string nickname) : ClientSession(nickname)
{
    /// <summary>For a game or for friends. Whoever comes by a code has to be let in first.</summary>
    public bool IsWaiting { get; set; }

    public void SendSearchGame(string oneTimeToken, GameMode gameMode, int deckIndex)
    {
        // Set before sending, so it already holds when an answer comes. It stays true even if the
        // message is lost, and nothing in this class resets it.
        IsWaiting = true;
        Send(CMMessageFactory.CreateSearchGame(Nickname, oneTimeToken, gameMode, deckIndex));
    }

    public void SendMakeTeam(string oneTimeToken, GameMode gameMode, int deckIndex)
    {
        IsWaiting = true;
        Send(CMMessageFactory.CreateMakeTeam(Nickname, oneTimeToken, gameMode, deckIndex));
    }

    /// <summary>
    /// Leaves IsWaiting as it is, unlike searching or making a team.
    /// </summary>
    public void SendJoinTeam(string oneTimeToken, GameMode gameMode, int teamCode, int deckIndex) =>
        Send(CMMessageFactory.CreateJoinTeam(Nickname, oneTimeToken, gameMode, teamCode, deckIndex));

    public void SendStartMatchByCurrentTeamMembers(GameMode gameMode, int teamCode) =>
        Send(CMMessageFactory.CreateStartMatchByCurrentTeamMembers(Nickname, gameMode, teamCode));

    public void SendMakeAIPlayerClanDungeon(int teamCode) =>
        Send(CMMessageFactory.CreateMakeAIPlayerClanDungeon(GameMode.PVEClanDungeon, teamCode));
}
