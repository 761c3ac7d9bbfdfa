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
    Free,
    Max,
}
