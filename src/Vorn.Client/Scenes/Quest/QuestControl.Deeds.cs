using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;

namespace Vorn.Client;

public static partial class QuestControl
{
    /// <summary>Tells the server what the player has done, if a quest counts it. Nothing is shown when that fails.</summary>
    public static async void QuestRefreshAsync(params PeriodicQuestType[] deeds)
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
