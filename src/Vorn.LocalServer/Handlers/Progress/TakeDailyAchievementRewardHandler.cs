/*
 * Pays out one of the player's daily quests, once. The quest must be among those the player has
 * now, not yet rewarded, and complete. Its rewards and the clan points for it are gathered in the
 * same answer.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Progress;

internal sealed class TakeDailyAchievementRewardHandler(RewardGiver giver, ClanRegister clans) : IHandler<TakeDailyAchievementReward, TakeDailyAchievementRewardResponse>
{
    public TakeDailyAchievementRewardResponse Handle(Player player, TakeDailyAchievementReward request)
    {
        var template = TemplateContainer<AchievementsTemplate>.Find(request.AchievementTemplateId);
        if (player.Quests.Find(quest => quest.TemplateId == request.AchievementTemplateId) is not { } quest)
            return new() { FailReason = FailReasons.Unknown };
        if (quest.State == AchievementState.Rewarded)
            return new() { FailReason = FailReasons.AlreadyTaken };
        // Free items need no progress. For the others, reaching the value is enough: with a value
        // of 3, a count of 2 is refused and 3 is paid.
        if (template.Type != DailyAchievementType.FreeItems && quest.Count < template.Mission.Value)
            return new() { FailReason = FailReasons.NotReached };

        // This state is what turns the next request for the same quest into AlreadyTaken.
        quest.State = AchievementState.Rewarded;
        var answer = new TakeDailyAchievementRewardResponse { Ok = true, AchievementTemplateId = quest.TemplateId };
        foreach (var reward in template.RewardConditionalRef)
            giver.Give(player, reward, answer.Rewards);
        // An empty clan name stands for a player without a clan, who gets the quest's rewards
        // only.
        if (player.ClanName.Length > 0)
            clans.GivePoints(player, Consts.DailyQuestClanPoint, answer.Rewards);
        return answer;
    }
}
