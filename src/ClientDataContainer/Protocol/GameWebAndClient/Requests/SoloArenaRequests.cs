namespace Protocol.GameWebAndClient;

// A stored deck has exactly six heroes: the first three fight the first round, the others the second.

/// <summary>The player's own standing and stored decks; the clan wars use the same decks.</summary>
public sealed record RequestCurrentSoloArenaStatus : CommonRequest<RequestCurrentSoloArenaStatusResponse>;

public sealed record RequestCurrentSoloArenaStatusResponse : CommonResponse
{
    public SoloArenaUserData MyData { get; set; } = new();
    public List<AutoSettingCharacterData> DefenceDatas { get; set; } = [];
    public List<AutoSettingCharacterData> OffenceDatas { get; set; } = [];

    /// <inheritdoc cref="LoginResponse.LeftBattle"/>
    public LeftBattleData? LeftBattle { get; set; }
}

public enum StoredDeckBattle { Duel, ClanWar, RankingWar }

/// <summary>How a battle against a stored deck has ended, and what it was worth.</summary>
/// <param name="Opponent">The name of the deck's owner.</param>
public sealed record LeftBattleData(StoredDeckBattle Kind, string Opponent, BattleResult Result, int Point);

public sealed record RequestSoloArenaOpponents : CommonRequest<RequestSoloArenaOpponentsResponse>;

public sealed record RequestSoloArenaOpponentsResponse : CommonResponse
{
    public List<SoloArenaUserData> SoloArenaUserDatas { get; set; } = [];
}

public sealed record RequestSoloArenaOpponentDeck(string OpponentNickname) : CommonRequest<RequestSoloArenaOpponentDeckResponse>;

public sealed record RequestSoloArenaOpponentDeckResponse : CommonResponse
{
    public SoloArenaUserData UserData { get; set; } = new();
    public List<AutoSettingCharacterData> Deck { get; set; } = [];
}

public sealed record ChallengeSoloArena(string Opponent) : CommonRequest<ChallengeSoloArenaResponse>;

public sealed record ChallengeSoloArenaResponse : CommonResponse
{
    public int RandomSeed { get; set; }
    public long SoloArenaMatchId { get; set; }
}

public enum FinishSoloArenaFailReason { SeasonIsClosed }

/// <param name="Win">The player has won both rounds.</param>
public sealed record FinishSoloArena(long SoloArenaMatchId, bool Win) : CommonRequest<FinishSoloArenaResponse>;

public sealed record FinishSoloArenaResponse : CommonResponse
{
    public SoloArenaMatchRecord MatchRecord { get; set; } = new();
    public SoloArenaUserData MyData { get; set; } = new();
    public FinishSoloArenaFailReason Reason { get; set; }
}

public sealed record RequestSoloArenaRankers : CommonRequest<RequestSoloArenaRankersResponse>;

public sealed record RequestSoloArenaRankersResponse : CommonResponse
{
    public List<SoloArenaUserData> SoloArenaUserDatas { get; set; } = [];
}

public sealed record RequestSoloArenaMatchRecords : CommonRequest<RequestSoloArenaMatchRecordsResponse>;

public sealed record RequestSoloArenaMatchRecordsResponse : CommonResponse
{
    public List<SoloArenaMatchRecord> SoloArenaMatchRecords { get; set; } = [];
}
