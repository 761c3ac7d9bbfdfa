/*
 * Carries the clan ranking war between client and server: the season's bracket, the matches in it,
 * the fights of single members and the final ranking. A fight takes two requests in order:
 * ChallengeClanRankingWar yields a seed and a ClanWarMatchId, and FinishClanRankingWar hands such
 * an id back with the result and the battle events. Several answers give their outcome in
 * FinishClanWarFailReason, which the ordinary clan war uses too, so a change to that enum touches
 * both modes.
 */
namespace Protocol.GameWebAndClient;

/// <summary>The season's bracket and the match of the player's clan.</summary>
public sealed record LoadClanRankingWarMatchClan : CommonRequest<LoadClanRankingWarMatchClanResponse>;

public sealed record LoadClanRankingWarMatchClanResponse : CommonResponse
{
    /// <summary>
    /// Each tuple is one pairing. A full round of 16 makes 8 pairs, followed by 4, 2 and 1, but
    /// nothing here enforces those counts, and a list that is not filled stays empty.
    /// </summary>
    public List<(ClanData, ClanData)> RoundOf16 { get; set; } = [];
    public List<(ClanData, ClanData)> RoundOf8 { get; set; } = [];
    public List<(ClanData, ClanData)> RoundOf4 { get; set; } = [];
    public List<(ClanData, ClanData)> RoundOf2 { get; set; } = [];
    /// <summary>
    /// The suffixes 1 and 2 keep the two sides of the match together across all the Team
    /// properties, so fill or swap them as a set.
    /// </summary>
    public int TeamClanMarkIndex1 { get; set; }
    public int TeamClanMarkIndex2 { get; set; }
    public int TeamClanLevel1 { get; set; }
    public int TeamClanLevel2 { get; set; }
    public ClanMatchInfoData TeamClanData1 { get; set; } = new();
    public ClanMatchInfoData TeamClanData2 { get; set; } = new();
    public List<ClanWarUserData> TeamUserDatas1 { get; set; } = [];
    public List<ClanWarUserData> TeamUserDatas2 { get; set; } = [];
    /// <summary>
    /// Success is the enum's zero value, so a Reason that nobody sets reads as Success.
    /// </summary>
    public FinishClanWarFailReason Reason { get; set; }
}

/// <summary>The match of any clan of the bracket.</summary>
public sealed record LoadClanRankingWarMatchClanInfo(string ClanName, int TournamentDayIndex) : CommonRequest<LoadClanRankingWarMatchClanInfoResponse>;

public sealed record LoadClanRankingWarMatchClanInfoResponse : CommonResponse
{
    /// <summary>
    /// The names are sent outright because this answer has no ClanMatchInfoData for the two sides.
    /// </summary>
    public string TeamClanName1 { get; set; } = "";
    public int TeamClanMarkIndex1 { get; set; }
    public string TeamClanName2 { get; set; } = "";
    public int TeamClanMarkIndex2 { get; set; }
    public List<ClanWarUserData> TeamUserDatas1 { get; set; } = [];
    public List<ClanWarUserData> TeamUserDatas2 { get; set; } = [];
    public FinishClanWarFailReason Reason { get; set; }
}

public sealed record LoadClanRankingWarMatchClanMember(string ClanName) : CommonRequest<LoadClanRankingMatchClanMemeberResponse>;

// Spelled as all peers spell it.
public sealed record LoadClanRankingMatchClanMemeberResponse : CommonResponse
{
    /// <summary>
    /// Sides are told apart here as My and Opponent, not as 1 and 2 as in the bracket answers.
    /// </summary>
    public List<ClanWarUserData> OpponentDeckData { get; set; } = [];
    public int Point { get; set; }
    public FinishClanWarFailReason Reason { get; set; }
    public ClanMatchInfoData MyClanMatchData { get; set; } = new();
    public ClanMatchInfoData OpponentMatchData { get; set; } = new();
    public int MyClanLevel { get; set; }
    public int OpponentClanLevel { get; set; }
    public int MyClanMarkIndex { get; set; }
    public int OpponentClanMarkIndex { get; set; }
}

public sealed record LoadClanRankingWarClanMembersPoint(string ClanName) : CommonRequest<LoadClanRankingWarClanMembersPointResponse>;

public sealed record LoadClanRankingWarClanMembersPointResponse : CommonResponse
{
    public List<ClanWarUserData> ClanMemberPoints { get; set; } = [];
}

public sealed record ChallengeClanRankingWar(string OpponentNickname) : CommonRequest<ChallengeClanRankingWarResponse>;

public sealed record ChallengeClanRankingWarResponse : CommonResponse
{
    public int RandomSeed { get; set; }
    /// <summary>
    /// Keep this until the fight is over, as FinishClanRankingWar needs it.
    /// </summary>
    public long ClanWarMatchId { get; set; }
}

/// <inheritdoc cref="FinishClanWar"/>
public sealed record FinishClanRankingWar(
    long ClanWarMatchId, BattleResult BattleResult, List<List<(string Name, int Id, int Turn, string Body)>> BattleEvents)
    : CommonRequest<FinishClanRankingWarResponse>;

/// <inheritdoc cref="FinishClanWarResponse"/>
public sealed record FinishClanRankingWarResponse : CommonResponse
{
    /// <summary>
    /// Starts as an empty object, not null, so look at Reason first: after IsClosed or Desync it
    /// may hold nothing but defaults.
    /// </summary>
    public ClanWarUserData ChangedOpponentDeckData { get; set; } = new();
    public FinishClanWarFailReason Reason { get; set; }
    /// <summary>
    /// Has no counterpart in FinishClanWarResponse, so code shared by both modes can't rely on it.
    /// </summary>
    public int UpdatedClanPoint { get; set; }
    public int ChangedPoint { get; set; }
}

public sealed record LoadClanRankingWarResultRanking : CommonRequest<LoadClanRankingWarResultRankingResponse>;

/// <summary>The best four clans of the last season, as far as there were so many.</summary>
public sealed record LoadClanRankingWarResultRankingResponse : CommonResponse
{
    /// <summary>
    /// A place without a clan is null: with three clans in the season, Rank4 is null.
    /// </summary>
    public ClanRankingWarResultRankingData? Rank1 { get; set; }
    public ClanRankingWarResultRankingData? Rank2 { get; set; }
    public ClanRankingWarResultRankingData? Rank3 { get; set; }
    public ClanRankingWarResultRankingData? Rank4 { get; set; }
}
