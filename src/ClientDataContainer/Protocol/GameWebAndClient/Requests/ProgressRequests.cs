namespace Protocol.GameWebAndClient;

/// <summary>Can be sent again: it tells how far the quests are, not what has been added.</summary>
/// <param name="ProgressedDailyAchievements">The daily quests that the player has advanced.</param>
/// <param name="Counts">How often each of them is done now. Deeds that the servers see themselves are counted by them alone.</param>
/// <param name="QuestDay">Of the login. What is heard of later doesn't count for another day.</param>
public sealed record ProgressDailyAchievement(List<int> ProgressedDailyAchievements, List<int> Counts, int QuestDay) : CommonRequest<ProgressDailyAchievementResponse>;

public sealed record ProgressDailyAchievementResponse : CommonResponse
{
    /// <summary>As they stand now.</summary>
    public List<AchievementData> UpdatedAchievementDatas { get; set; } = [];
}

public sealed record TakeDailyAchievementReward(int AchievementTemplateId) : CommonRequest<TakeDailyAchievementRewardResponse>;

public sealed record TakeDailyAchievementRewardResponse : CommonResponse
{
    public int AchievementTemplateId { get; set; }
    public Rewards Rewards { get; set; } = new();
}

// The five trophy roads work alike. Their answers derive from one, so that one piece of code can serve all roads.

public sealed record LoadTrophyRewards : CommonRequest<LoadTrophyRewardsResponse>;

public sealed record LoadPveTrophyRewards : CommonRequest<LoadPveTrophyRewardsResponse>;

public sealed record LoadPveScarecrowTrophyRewards : CommonRequest<LoadPveScarecrowTrophyRewardsResponse>;

public sealed record LoadPveDragonTrophyRewards : CommonRequest<LoadPveDragonTrophyRewardsResponse>;

public sealed record LoadPveGolemTrophyRewards : CommonRequest<LoadPveGolemTrophyRewardsResponse>;

/// <summary>Every reward of the road that the player has taken.</summary>
public record LoadTrophyRewardsResponse : CommonResponse
{
    public List<TrophyRewardedInfo> TrophyRewardedInfos { get; set; } = [];
}

public sealed record LoadPveTrophyRewardsResponse : LoadTrophyRewardsResponse;

public sealed record LoadPveScarecrowTrophyRewardsResponse : LoadTrophyRewardsResponse;

public sealed record LoadPveDragonTrophyRewardsResponse : LoadTrophyRewardsResponse;

public sealed record LoadPveGolemTrophyRewardsResponse : LoadTrophyRewardsResponse;

public sealed record TakeTrophyReward(int TrophyPoint, bool IsPremium) : CommonRequest<TakeTrophyRewardResponse>;

public sealed record TakePveTrophyReward(int TrophyPoint, bool IsPremium) : CommonRequest<TakePveTrophyRewardResponse>;

public sealed record TakePveScarecrowTrophyReward(int TrophyPoint, bool IsPremium) : CommonRequest<TakePveScarecrowTrophyRewardResponse>;

public sealed record TakePveDragonTrophyReward(int TrophyPoint, bool IsPremium) : CommonRequest<TakePveDragonTrophyRewardResponse>;

public sealed record TakePveGolemTrophyReward(int TrophyPoint, bool IsPremium) : CommonRequest<TakePveGolemTrophyRewardResponse>;

public record TakeTrophyRewardResponse : CommonResponse
{
    public Rewards Rewards { get; set; } = new();
    public int TrophyPoint { get; set; }
    public bool IsPremium { get; set; }
}

public sealed record TakePveTrophyRewardResponse : TakeTrophyRewardResponse;

public sealed record TakePveScarecrowTrophyRewardResponse : TakeTrophyRewardResponse;

public sealed record TakePveDragonTrophyRewardResponse : TakeTrophyRewardResponse;

public sealed record TakePveGolemTrophyRewardResponse : TakeTrophyRewardResponse;

/// <summary>The player has seen the lobby's mark of the road.</summary>
public sealed record RemoveTrophyRewardUpdated(BattlePassTypeForTrophyReward Type) : CommonRequest<RemoveTrophyRewardUpdatedResponse>;

public sealed record RemoveTrophyRewardUpdatedResponse : CommonResponse;

/// <summary>The player has seen that the road has gained a reward.</summary>
public sealed record UpdateTrophyRewardUpdated(BattlePassTypeForTrophyReward Type) : CommonRequest<UpdateTrophyRewardUpdatedResponse>;

public sealed record UpdateTrophyRewardUpdatedResponse : CommonResponse;
