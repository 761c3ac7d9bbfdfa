/*
 * Turns kills, merged items and completed sets into progress of the periodic quests, by mapping
 * each to a quest type and handing it to QuestControl; whatever has no matching type is ignored.
 */
using ClientDataContainer;
using GameContents.Battle.Items;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>What the daily quests count in a battle.</summary>
internal static class BattleQuests
{
    public static void ProcessKilledMonsterQuests(CharactersTemplate template)
    {
        PeriodicQuestType? type = template.SkeletonName switch
        {
            "Goblin" => PeriodicQuestType.KillGoblin,
            "Orc_hammer" => PeriodicQuestType.KillOrc,
            "Bugbear_blunt" => PeriodicQuestType.KillBugbear,
            _ => null,
        };
        if (type is { } killed)
            QuestControl.QuestRefreshAsync(killed);
    }

    public static void MakeItemLevelUpQuests(int level)
    {
        // Level 1 or anything above 3 counts for no quest.
        if (level == 3)
            QuestControl.QuestRefreshAsync(PeriodicQuestType.ThreeLevelItem);
        else if (level == 2)
            QuestControl.QuestRefreshAsync(PeriodicQuestType.TwoLevelItem);
    }

    /// <summary>
    /// A set counts for one quest only: level 2 and above for the two-level one, anything lower for
    /// the one-level one.
    /// </summary>
    public static void ReportSet(ItemSetInfo set) =>
        QuestControl.QuestRefreshAsync(set.Level >= 2 ? PeriodicQuestType.TwoLevelSet : PeriodicQuestType.OneLevelSet);
}
