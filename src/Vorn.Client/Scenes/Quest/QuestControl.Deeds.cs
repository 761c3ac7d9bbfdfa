using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;

namespace Vorn.Client;

/// <summary>What a player did that daily quests may count.</summary>
public enum QuestType
{
    None, Arena, Labyrinth, Dungeon, Purchase, Story, KillGoblin, KillBugbear, KillOrc, OneLevelSet, TwoLevelSet, TwoLevelItem, ThreeLevelItem,
}

public static partial class QuestControl
{
    /// <summary>Tells the server of a deed, if a quest counts it. Nothing is shown when that fails.</summary>
    public static async void QuestRefreshAsync(QuestType type, bool isWin)
    {
        var quests = GetDailyQuest(type, isWin);
        if (quests.Count == 0)
            return;

        if (await Servers.AskQuietly(new ProgressDailyAchievement(quests)) is not { } answer)
            return;

        var known = UserInfo.Instance.UserQuestData;
        foreach (var updated in answer.UpdatedAchievementDatas)
        {
            for (var i = 0; i < known.Count; i++)
            {
                if (known[i].TemplateId == updated.TemplateId)
                    known[i] = updated;
            }
        }

        MainControl.RefreshNotices();
        QuestUI.Current?.Refresh();
    }

    private static List<int> GetDailyQuest(QuestType type, bool isWin) =>
    [
        .. UserInfo.Instance.UserQuestData
            .Select(static quest => TemplateContainer<AchievementsTemplate>.Find(quest.TemplateId))
            .Where(quest => Counts(quest.Mission.Type, type, isWin))
            .Select(static quest => quest.Id),
    ];

    private static bool Counts(PeriodicQuestType mission, QuestType deed, bool isWin) => mission switch
    {
        PeriodicQuestType.DoArena => deed == QuestType.Arena,
        PeriodicQuestType.WinArena => deed == QuestType.Arena && isWin,
        PeriodicQuestType.DoLabyrinth => deed == QuestType.Labyrinth,
        PeriodicQuestType.BuyFreeGoods => deed == QuestType.Purchase,
        PeriodicQuestType.DoStory => deed == QuestType.Story,
        PeriodicQuestType.KillGoblin => deed == QuestType.KillGoblin,
        PeriodicQuestType.KillBugbear => deed == QuestType.KillBugbear,
        PeriodicQuestType.KillOrc => deed == QuestType.KillOrc,
        PeriodicQuestType.OneLevelSet => deed == QuestType.OneLevelSet,
        PeriodicQuestType.TwoLevelSet => deed == QuestType.TwoLevelSet,
        PeriodicQuestType.TwoLevelItem => deed == QuestType.TwoLevelItem,
        PeriodicQuestType.ThreeLevelItem => deed == QuestType.ThreeLevelItem,
        _ => false,
    };
}
