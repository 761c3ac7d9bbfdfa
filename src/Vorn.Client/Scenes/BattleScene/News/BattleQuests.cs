using ClientDataContainer;
using GameContents.Battle.Items;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>What the daily quests count in a battle.</summary>
internal static class BattleQuests
{
    public static void ReportKill(CharactersTemplate template)
    {
        QuestType? type = template.SkeletonName switch
        {
            "Goblin" => QuestType.KillGoblin,
            "Orc_hammer" => QuestType.KillOrc,
            "Bugbear_blunt" => QuestType.KillBugbear,
            _ => null,
        };
        if (type is { } killed)
            Report(killed);
    }

    public static void ReportItem(int level)
    {
        if (level == 3)
            Report(QuestType.ThreeLevelItem);
        else if (level == 2)
            Report(QuestType.TwoLevelItem);
    }

    public static void ReportSet(ItemSetInfo set) => Report(set.Level >= 2 ? QuestType.TwoLevelSet : QuestType.OneLevelSet);

    private static void Report(QuestType type) => QuestControl.QuestRefreshAsync(type, false);
}
