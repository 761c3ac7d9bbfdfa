namespace ClientDataContainer;

public enum DailyAchievementType
{
    Quest,
    FreeItems,
    Max,
}

public enum PeriodType
{
    None,
    Daily,
    Weekly,
    Monthly,
    Max,
}

/// <summary>What a quest counts. The table names the kinds by their numbers: a new one comes last, before <see cref="Max"/>.</summary>
public enum PeriodicQuestType
{
    DoArena,
    DoLabyrinth,
    DoStory,
    WinArena,
    BuyFreeGoods,
    KillGoblin,
    KillBugbear,
    KillOrc,
    OneLevelSet,
    TwoLevelSet,
    TwoLevelItem,
    ThreeLevelItem,
    Free, // nothing: a gift
    Max,
}
