namespace Protocol.GameWebAndClient;

/// <param name="StageStars">Every star ever earned in the stage, not only those of this battle.</param>
public sealed record ClearStory(StageStars StageStars) : CommonRequest<ClearStoryResponse>;

public sealed record ClearStoryResponse : CommonResponse
{
    public StageStars StageStars { get; set; } = new();

    /// <summary>The first stage invites to the tournament, and today's match waits with the invitation. Null when it is over.</summary>
    public TournamentMatch? FirstMatch { get; set; }
}

public sealed record ReviveStoryByGem(int StoryId, int RoundId) : CommonRequest<ReviveStoryByGemResponse>;

public sealed record ReviveStoryByGemResponse : CommonResponse
{
    public int UpdatedCash { get; set; }
}

/// <summary>Opens a reward box of the dungeons; it is paid with PvE cards.</summary>
public sealed record OpenPveCardBox : CommonRequest<OpenPveCardBoxResponse>;

/// <summary>The three totals contain what is in the box; the currencies of <see cref="Rewards"/> are only for showing.</summary>
public sealed record OpenPveCardBoxResponse : CommonResponse
{
    public int UpdatedCash { get; set; }
    public int UpdatedGold { get; set; }
    public int UpdatedPveCard { get; set; }
    public Rewards Rewards { get; set; } = new();
}

public sealed record RefillPveCardChance : CommonRequest<RefillPveCardChanceResponse>;

/// <summary>The player reads the reason of a refusal as it stands.</summary>
public sealed record RefillPveCardChanceResponse : CommonResponse
{
    public int PveCardChance { get; set; }
    public int CurrentCash { get; set; }
}

public sealed record RefillPveDungeonCardChance : CommonRequest<RefillPveDungeonCardChanceResponse>;

/// <inheritdoc cref="RefillPveCardChanceResponse"/>
public sealed record RefillPveDungeonCardChanceResponse : CommonResponse
{
    public int PveDungeonCardChance { get; set; }
    public int CurrentCash { get; set; }
}

/// <summary>Stores the deck that fights for the player in others' challenges, with everything done to its items, round by round.</summary>
public sealed record RequestSetUpAutoSettingItems(
    int RandomSeed, List<AutoSettingCharacterData> AutoSettingCharacterDatas, List<List<AutoSettingItemEvent>> AutoSettingItemEvents)
    : CommonRequest<RequestSetUpAutoSettingItemsResponse>
{
    /// <summary>Which of the two decks it is, for players whose decks hold the same heroes. Null from clients that don't say.</summary>
    public bool? IsOffense { get; init; }
}

public sealed record RequestSetUpAutoSettingItemsResponse : CommonResponse;

public sealed record RequestSetUpAutoSettingDefenceResponse : CommonResponse;

public sealed record RequestSetUpAutoSettingOffenceResponse : CommonResponse;
