/*
 * Lists and hands out the rewards that a player's records unlock on each road. Load only reads
 * what was taken. Take finds the step, checks record, premium and earlier taking in this order,
 * then lets RewardGiver fill the answer and notes the step as taken. RecordOf and FindStep choose
 * record and table by the road, and must stay in step with each other.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Economy;

/// <summary>The five roads of rewards along a player's records. They differ in their table and record only.</summary>
internal sealed class TrophyRoads(RewardGiver giver)
{
    public T Load<T>(Player player, BattlePassTypeForTrophyReward road) where T : LoadTrophyRewardsResponse, new() =>
        new() { Ok = true, TrophyRewardedInfos = TakenOf(player, road) };

    public T Take<T>(Player player, BattlePassTypeForTrophyReward road, int point, bool isPremium) where T : TakeTrophyRewardResponse, new()
    {
        // The point must match a step exactly; one that lies between two steps is refused as
        // Unknown.
        if (FindStep(road, point) is not { } step)
            return new T { FailReason = FailReasons.Unknown };
        // Reaching the point is enough: a record of 300 opens the step at 300.
        if (RecordOf(player.Resources, road) < point)
            return new T { FailReason = FailReasons.NotReached };
        if (isPremium && giver.PremiumSecondsLeft(player) == 0)
            return new T { FailReason = FailReasons.NeedsPremium };
        var taken = TakenOf(player, road);
        // The normal and the premium reward of a step are taken separately, so both parts have to
        // match.
        if (taken.Exists(reward => reward.TrophyPoint == point && reward.IsPremium == isPremium))
            return new T { FailReason = FailReasons.AlreadyTaken };

        var reward = isPremium ? (TrophyRoadTemplate.CRewards)step.PremiumRewards : step.NormalRewards;
        var answer = new T { Ok = true, TrophyPoint = point, IsPremium = isPremium };
        giver.Give(player, reward.RewardConditionalRef, reward.BoxConditionalRef, answer.Rewards);
        taken.Add(new TrophyRewardedInfo { TrophyPoint = point, IsPremium = isPremium });
        // For the first reward on a road, TakenOf returned a new list the player does not hold
        // yet. Without this line it would be lost and the step could be taken again.
        player.TakenTrophyRewards[road] = taken;
        return answer;
    }

    private static List<TrophyRewardedInfo> TakenOf(Player player, BattlePassTypeForTrophyReward road) =>
        player.TakenTrophyRewards.GetValueOrDefault(road) ?? [];

    /// <summary>
    /// Any road not named here falls to the golem record, as it falls to the golem table in
    /// FindStep.
    /// </summary>
    private static int RecordOf(UserData records, BattlePassTypeForTrophyReward road) => road switch
    {
        BattlePassTypeForTrophyReward.Pvp => records.HighestTrophyPoint,
        BattlePassTypeForTrophyReward.Pve => records.HighestPveRecord,
        BattlePassTypeForTrophyReward.PveOfScarecrow => records.HighestPveScarecrowRecord,
        BattlePassTypeForTrophyReward.PveOfDragon => records.HighestPveDragonRecord,
        _ => records.HighestPveGolemRecord,
    };

    /// <summary>
    /// Steps of the Pvp road are known by their Max, those of the others by their round.
    /// </summary>
    private static TrophyRoadTemplate? FindStep(BattlePassTypeForTrophyReward road, int point) => road switch
    {
        BattlePassTypeForTrophyReward.Pvp => TemplateContainer<TrophiesTemplate>.Values.FirstOrDefault(step => step.Max == point),
        BattlePassTypeForTrophyReward.Pve => FindRound<TrophiesOfPveTemplate>(point),
        BattlePassTypeForTrophyReward.PveOfScarecrow => FindRound<TrophiesOfPveScarecrowTemplate>(point),
        BattlePassTypeForTrophyReward.PveOfDragon => FindRound<TrophiesOfPveDragonTemplate>(point),
        _ => FindRound<TrophiesOfPveGolemTemplate>(point),
    };

    private static T? FindRound<T>(int round) where T : RoundTrophyRoadTemplate, new() =>
        TemplateContainer<T>.Values.FirstOrDefault(step => step.Round == round);
}
