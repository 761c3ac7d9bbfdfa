using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Progress;

internal sealed class ProgressDailyAchievementHandler : IHandler<ProgressDailyAchievement, ProgressDailyAchievementResponse>
{
    public ProgressDailyAchievementResponse Handle(Player player, ProgressDailyAchievement request)
    {
        var answer = new ProgressDailyAchievementResponse { Ok = true };
        foreach (var id in request.ProgressedDailyAchievements.Distinct())
        {
            if (player.Quests.Find(quest => quest.TemplateId == id) is not { State: AchievementState.NotRewarded } quest)
                continue;

            // The client takes a count above the target for an unfinished quest.
            quest.Count = Math.Min(quest.Count + 1, TemplateContainer<AchievementsTemplate>.Find(id).Mission.Value);
            answer.UpdatedAchievementDatas.Add(quest);
        }

        return answer;
    }
}
