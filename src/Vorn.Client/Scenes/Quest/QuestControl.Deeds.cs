using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;

namespace Vorn.Client;

public static partial class QuestControl
{
    /// <summary>One after the other: an older answer would undo a newer one.</summary>
    private static Task reported = Task.CompletedTask;

    public static void Reset() => reported = Task.CompletedTask;

    /// <summary>Tells the server what the player has done, if a quest counts it. Nothing is shown when that fails.</summary>
    public static async void QuestRefreshAsync(params PeriodicQuestType[] deeds)
    {
        var (before, done) = (reported, new TaskCompletionSource());
        reported = done.Task;
        await before;
        try
        {
            await ReportAsync(deeds);
        }
        finally
        {
            done.SetResult();
        }
    }

    private static async Task ReportAsync(PeriodicQuestType[] deeds)
    {
        var quests = UserInfo.Instance.UserQuestData
            .ConvertAll(static quest => TemplateContainer<AchievementsTemplate>.Find(quest.TemplateId))
            .FindAll(quest => !quest.IsInvalid() && deeds.Contains(quest.Mission.Type))
            .ConvertAll(static quest => quest.Id);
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
}
