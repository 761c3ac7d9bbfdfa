using System.Text.Json.Serialization;

namespace Protocol.GameWebAndClient;

public enum AchievementState { NotRewarded, Rewarded, Max }

/// <summary>One daily quest of the player.</summary>
public sealed class AchievementData
{
    public int TemplateId { get; set; }
    public AchievementState State { get; set; }
    public int Count { get; set; }
}

public enum QuestState { NotStarted, Accepted, Finished, Max }

public sealed class QuestData
{
    public int TemplateId { get; set; }
    public QuestState State { get; set; }
    public int Count { get; set; }
}

public enum BattlePassTypeForTrophyReward { Pvp, Pve, PveOfScarecrow, PveOfDragon, PveOfGolem, Max }

/// <summary><see cref="Updated"/> is 1 while the trophy road has a reward waiting to be collected.</summary>
public sealed class TrophyRewardUpdated
{
    public BattlePassTypeForTrophyReward TrophyType { get; set; }
    public int Updated { get; set; }
}

/// <summary>A reward already collected: the step of the road, and whether it was the premium one.</summary>
public sealed class TrophyRewardedInfo
{
    public int TrophyPoint { get; set; }
    public bool IsPremium { get; set; }
}

public sealed class EventData(string id, long beginTime, long endTime)
{
    public string Id { get; set; } = id;
    public long BeginTime { get; set; } = beginTime;
    public long EndTime { get; set; } = endTime;
}

public sealed class EventRewardNotifier
{
    public string EventId { get; set; } = "";
    public PostData PostData { get; set; } = new();
}

/// <summary>A reward event about one enemy: killed, captured, part broken, and a place that stays free.</summary>
public sealed class RewardEventInfo
{
    public int WaveIndex { get; set; }
    public int EnemyIndex { get; set; }
    public bool[] EventInfo { get; set; } = new bool[4];

    [JsonConstructor]
    private RewardEventInfo()
    {
    }

    public RewardEventInfo(int waveIndex, int enemyIndex, bool partBroken, bool captured, bool killed)
    {
        WaveIndex = waveIndex;
        EnemyIndex = enemyIndex;
        EventInfo = [killed, captured, partBroken, false];
    }
}
