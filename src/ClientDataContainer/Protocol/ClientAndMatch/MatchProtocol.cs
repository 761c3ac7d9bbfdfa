using Protocol.GameWebAndClient;

namespace Protocol.ClientAndMatch;

/// <summary>
/// Client to match server. The place of a message in this list is its number on the wire, which
/// <see cref="CMProtocolId"/> spells out: new ones go to the end.
/// </summary>
public static class CMProtocol
{
    public sealed record SearchGame(string Nickname, string OneTimeToken, GameMode GameMode, int DeckIndex);

    public sealed record MakeTeam(string Nickname, string OneTimeToken, GameMode GameMode, int DeckIndex);

    public sealed record JoinTeam(string Nickname, string OneTimeToken, GameMode GameMode, int TeamCode, int DeckIndex);

    public sealed record StartMatchByCurrentTeamMembers(string Nickname, GameMode GameMode, int TeamCode);

    public sealed record PingOne;

    public sealed record MakeAIPlayerClanDungeon(GameMode GameMode, int TeamCode);
}

public enum CMProtocolId : ushort { SearchGame, MakeTeam, JoinTeam, StartMatchByCurrentTeamMembers, PingOne, MakeAIPlayerClanDungeon, Max }

/// <summary>Match server to client, numbered by <see cref="MCProtocolId"/>.</summary>
public static class MCProtocol
{
    public sealed record MatchingStatus(int MatchedMembersCount);

    public sealed record FinishedMatch(string GameServerIp, GameMode GameMode, long GameId);

    public sealed record MakeTeamResponse(bool Created, int TeamCode, int StageNo);

    public sealed record BroadcastJoinedNewMember(string JoinedNickname, List<string> CurrentJoinedMembers, int StageNo);

    /// <param name="Reason">For the player to read as it stands. Empty when nobody knows a party of that code.</param>
    public sealed record JoinMemberFailed(string Reason = "");

    public sealed record StartMatchByCurrentTeamMembersResponse(bool Ok);

    public sealed record PongOne;

    public sealed record BroadcastJoinedNewAIMember(string JoinedNickname, List<string> CurrentJoinedMembers);
}

public enum MCProtocolId : ushort
{
    MatchingStatus, FinishedMatch, MakeTeamResponse, BroadcastJoinedNewMember, JoinMemberFailed, StartMatchByCurrentTeamMembersResponse,
    PongOne, BroadcastJoinedNewAIMember, Max,
}
