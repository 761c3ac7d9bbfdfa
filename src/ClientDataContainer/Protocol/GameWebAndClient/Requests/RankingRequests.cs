/*
 * Serves the leaderboards, the player's arena reports and the tournament and battle records. The
 * trophy and PvE boards each have their own request and answer type, but the answers share one
 * base that holds the players, so the same code can show any of them. Arena standings are fed by
 * ReportArenaWins and ReportArenaAchievement and read back through separate load requests. Clan
 * dungeon standings come as whole boards or as the single entry of the player or the clan.
 */
namespace Protocol.GameWebAndClient;

// All lists come in rank order, the best first.

public sealed record LoadTournamentRankers : CommonRequest<LoadTournamentRankersResponse>;

public sealed record LoadTournamentRankersResponse : CommonResponse
{
    /// <summary>
    /// No rank number is sent beside the record: the place follows from the position, index 0 being
    /// first.
    /// </summary>
    public List<(PlayerInfo Player, TournamentUserRecord Record)> Rankers { get; set; } = [];
}

public sealed record LoadTrophyRankers : CommonRequest<LoadTrophyRankersResponse>;

public sealed record LoadHighestTrophyRankers : CommonRequest<LoadHighestTrophyRankersResponse>;

public sealed record LoadHighestPveRecordRankers : CommonRequest<LoadHighestPveRecordRankersResponse>;

public sealed record LoadHighestPveScarecrowRecordRankers : CommonRequest<LoadHighestPveScarecrowRecordRankersResponse>;

public sealed record LoadHighestPveGolemRecordRankers : CommonRequest<LoadHighestPveGolemRecordRankersResponse>;

public sealed record LoadHighestPveDragonRecordRankers : CommonRequest<LoadHighestPveDragonRecordRankersResponse>;

/// <summary>
/// Left unsealed because the other trophy and PvE boards derive from it. A property added here
/// appears in all of those answers, and a type test for this record matches them too, so test for
/// the derived types first.
/// </summary>
public record LoadTrophyRankersResponse : CommonResponse
{
    /// <summary>
    /// Record equality compares this list by reference, so two answers with the same players in
    /// separate lists are not equal.
    /// </summary>
    public List<PlayerInfo> Players { get; set; } = [];
}

public sealed record LoadHighestTrophyRankersResponse : LoadTrophyRankersResponse;

public sealed record LoadHighestPveRecordRankersResponse : LoadTrophyRankersResponse;

public sealed record LoadHighestPveScarecrowRecordRankersResponse : LoadTrophyRankersResponse;

public sealed record LoadHighestPveGolemRecordRankersResponse : LoadTrophyRankersResponse;

public sealed record LoadHighestPveDragonRecordRankersResponse : LoadTrophyRankersResponse;

/// <param name="Wins">In all games so far.</param>
public sealed record ReportArenaWins(int Wins) : CommonRequest<ReportArenaWinsResponse>;

public sealed record ReportArenaWinsResponse : CommonResponse;

public sealed record LoadArenaWinRankers : CommonRequest<LoadArenaWinRankersResponse>;

public sealed record LoadArenaWinRankersResponse : CommonResponse
{
    /// <summary>
    /// Rank is sent outright here, so it needn't be worked out from the index.
    /// </summary>
    public List<(string Nickname, int Rank, int Wins)> Rankers { get; set; } = [];
}

/// <param name="Wins">That it takes.</param>
public sealed record ReportArenaAchievement(int Wins) : CommonRequest<ReportArenaAchievementResponse>;

public sealed record ReportArenaAchievementResponse : CommonResponse;

public sealed record LoadArenaAchievements : CommonRequest<LoadArenaAchievementsResponse>;

/// <summary>Those that the player has, with the day on which they were first reported.</summary>
public sealed record LoadArenaAchievementsResponse : CommonResponse
{
    /// <summary>
    /// Wins is the number an achievement takes, as ReportArenaAchievement sends it, and not the
    /// player's total.
    /// </summary>
    public List<(int Wins, DateTime Time)> Achievements { get; set; } = [];
}

public sealed record LoadHighestClanDungeonRankers : CommonRequest<LoadHighestClanDungeonRankersResponse>;

public sealed record LoadHighestClanDungeonRankersResponse : CommonResponse
{
    /// <summary>
    /// Clans and single players are two separate boards, each in its own order, so don't pair their
    /// entries by index.
    /// </summary>
    public List<ClanDungeonClanRecord> ClanRecords { get; set; } = [];
    public List<ClanDungeonUserRecord> ClanDungeonUserRecords { get; set; } = [];
}

public sealed record LoadClanDungeonClanRank : CommonRequest<LoadClanDungeonClanRankResponse>;

/// <summary>No points means no standing.</summary>
public sealed record LoadClanDungeonClanRankResponse : CommonResponse
{
    /// <summary>
    /// An empty record by default, not null, so judge by the points whether there is a standing.
    /// </summary>
    public ClanDungeonClanRecord ClanRank { get; set; } = new();
}

public sealed record LoadClanDungeonMyRank : CommonRequest<LoadClanDungeonMyRankResponse>;

/// <inheritdoc cref="LoadClanDungeonClanRankResponse"/>
public sealed record LoadClanDungeonMyRankResponse : CommonResponse
{
    public ClanDungeonUserRecord MyRank { get; set; } = new();
}

/// <summary>
/// Both parameters have the same type: swapped arguments compile and exchange the two sides in the
/// answer.
/// </summary>
public sealed record LoadTournamentRecords(List<string> BlueNicknames, List<string> RedNicknames) : CommonRequest<LoadTournamentRecordsResponse>;

public sealed record LoadTournamentRecordsResponse : CommonResponse
{
    public List<(string ClanName, TournamentUserRecord Record)> BlueUserRecords { get; set; } = [];
    public List<(string ClanName, TournamentUserRecord Record)> RedUserRecords { get; set; } = [];
}

/// <param name="TournamentParticipatedCount">With the entry being made.</param>
public sealed record UpdateTournamentParticipatedCount(int TournamentParticipatedCount) : CommonRequest<UpdateTournamentParticipatedCountResponse>;

/// <summary>
/// Returns no count. The client sends the total itself, so a player with 4 earlier entries sends 5.
/// </summary>
public sealed record UpdateTournamentParticipatedCountResponse : CommonResponse;

public sealed record LoadRecentRecords : CommonRequest<LoadRecentRecordsResponse>;

public sealed record LoadRecentRecordsResponse : CommonResponse
{
    /// <summary>
    /// Tuple element names exist only for the compiler; at run time the fields are Item1 to Item3,
    /// so their order matters more than their names.
    /// </summary>
    public List<(BattleModel Battle, bool Win, DateTime PlayedAt)> BattleModels { get; set; } = [];
}

public sealed record SaveBattleEventsOfBattle(BattleEventsOfBattle BattleEventsOfBattle) : CommonRequest<SaveBattleEventsOfBattleResponse>;

public sealed record SaveBattleEventsOfBattleResponse : CommonResponse;
