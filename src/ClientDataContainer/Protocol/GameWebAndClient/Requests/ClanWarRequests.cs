namespace Protocol.GameWebAndClient;

public enum FinishClanWarFailReason { Success, IsClosed, Desync, NotOpenSeason, Max }

public sealed record LoadClanWarMatchClan(string ClanName) : CommonRequest<LoadClanWarMatchClanResponse>;

public sealed record LoadClanWarMatchClanResponse : CommonResponse
{
    public ClanMatchInfoData MyClanInfoData { get; set; } = new();
    public int MyClanMarkIndex { get; set; }
    public int MyClanLevel { get; set; }

    /// <summary>Null when the clan has no opponent today.</summary>
    public ClanMatchInfoData? OpponentClanInfoData { get; set; }

    public int OpponentClanMarkIndex { get; set; }
    public int OpponentClanLevel { get; set; }

    /// <summary>The previous war, as long as its result has not been shown.</summary>
    public ClanWarResultData? ClanWarResultData { get; set; }
}

public sealed record LoadClanWarMatchMember : CommonRequest<LoadClanWarMatchMemberResponse>;

public sealed record LoadClanWarMatchMemberResponse : CommonResponse
{
    public List<ClanWarUserData> OpponentDeckData { get; set; } = [];
    public int CurrentPoint { get; set; }
}

public sealed record LoadClanWarMembersPoint(string ClanName) : CommonRequest<LoadClanWarMembersPointResponse>;

public sealed record LoadClanWarMembersPointResponse : CommonResponse
{
    public List<ClanWarUserData> ClanMemberPoints { get; set; } = [];
}

public sealed record ChallengeClanWar(string OpponentNickname) : CommonRequest<ChallengeClanWarResponse>;

public sealed record ChallengeClanWarResponse : CommonResponse
{
    public int RandomSeed { get; set; }
    public long ClanWarMatchId { get; set; }
}

/// <param name="BattleEvents">The damage events of both rounds, with which the server can check the fight.</param>
public sealed record FinishClanWar(
    long ClanWarMatchId, BattleResult BattleResult, List<List<(string Name, int Id, int Turn, string Body)>> BattleEvents)
    : CommonRequest<FinishClanWarResponse>;

/// <summary>The state and the points are filled in every answer that is neither closed nor out of step.</summary>
public sealed record FinishClanWarResponse : CommonResponse
{
    public ClanWarUserData ChangedOpponentDeckData { get; set; } = new();
    public FinishClanWarFailReason Reason { get; set; }
    public int ChangedPoint { get; set; }
}

public sealed record LoadClanWarResult(string ClanName) : CommonRequest<LoadClanWarResultResponse>;

public sealed record LoadClanWarResultResponse : CommonResponse
{
    public BattleResult MyClanBattleResult { get; set; }
    public int MyClanPoint { get; set; }
    public int OpponentClanPoint { get; set; }
    public List<ClanWarUserData> MyClanOpponentUserData { get; set; } = [];
    public List<ClanWarUserData> OpponentClanUserData { get; set; } = [];
}
