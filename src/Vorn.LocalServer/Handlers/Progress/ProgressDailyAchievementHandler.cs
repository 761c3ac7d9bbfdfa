/*
 * Books the progress on daily quests that the client reports, and answers with the quests as they
 * stand afterwards.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Progress;

internal sealed class ProgressDailyAchievementHandler : IHandler<ProgressDailyAchievement, ProgressDailyAchievementResponse>
{
    public ProgressDailyAchievementResponse Handle(Player player, ProgressDailyAchievement request)
    {
        var answer = new ProgressDailyAchievementResponse { Ok = true };
        // Ids and counts belong together by position; if one list is longer, its surplus is
        // ignored.
        foreach (var (id, count) in request.ProgressedDailyAchievements.Zip(request.Counts))
        {
            if (player.Quests.Find(quest => quest.TemplateId == id) is not { } quest)
                continue;

            // A report from another day must not count for today's quests. The quest is still sent
            // back, so that the client sees its true state.
            if (request.QuestDay == player.Day.DayNumber)
                DailyQuests.Report(quest, count);
            answer.UpdatedAchievementDatas.Add(quest);
        }

        return answer;
    }
}
