/*
 * Prepares the tournament's reward records in the constructor for two kinds of lookup. Final ranks
 * and percentages go into lists sorted by ascending CutLine, where GetReward takes the first
 * record that reaches the value. The remaining kinds are found in a dictionary by their category
 * alone.
 */
using MorvelUtils.Framework;
using MorvelUtils.Log;

namespace ClientDataContainer;

/// <summary>What the daily tournament pays.</summary>
public sealed class TournamentRewardHolder : Singleton<TournamentRewardHolder>
{
    private readonly Dictionary<TournamentRewardType, TournamentRewardsTemplate> tournamentRewards = [];
    private readonly List<TournamentRewardsTemplate> rankRewardsHolder;
    private readonly List<TournamentRewardsTemplate> percentageRewardsHolder;

    public TournamentRewardHolder()
    {
        var rewards = TemplateContainer<TournamentRewardsTemplate>.Values;
        foreach (var reward in rewards)
        {
            if (reward.Category is < 0 or >= TournamentRewardType.Max)
                Log.AssertAndErrorAndExit($"invalid reward type {reward.Category}");
            else
                tournamentRewards.TryAdd(reward.Category, reward);
        }

        rankRewardsHolder = [.. rewards.Where(reward => reward.Category == TournamentRewardType.FinalRank).OrderBy(reward => reward.CutLine)];
        percentageRewardsHolder = [.. rewards.Where(reward => reward.Category == TournamentRewardType.FinalPercentage).OrderBy(reward => reward.CutLine)];
    }

    /// <param name="value">The final rank or percentage; the other kinds do not need it.</param>
    public BoxesTemplate? GetReward(TournamentRewardType type, int value)
    {
        switch (type)
        {
            // Tested first, so that the default branch below sees only kinds inside the valid
            // range.
            case < 0 or >= TournamentRewardType.Max:
                Log.AssertAndError($"invalid reward type {type}");
                return null;

            case TournamentRewardType.FinalRank:
                // The smallest cut line not below the rank wins: with 1, 4 and 16, rank 5 gets the
                // record of 16, and rank 17 gets null.
                return rankRewardsHolder.Find(reward => reward.CutLine >= value)?.RewardBoxRef;

            case TournamentRewardType.FinalPercentage:
                var byPercentage = percentageRewardsHolder.Find(reward => reward.CutLine >= value);
                if (byPercentage is null)
                    Log.AssertAndError($"invalid reward value {value}");
                return byPercentage?.RewardBoxRef;

            default:
                // A kind without a record gives null and is not logged.
                return tournamentRewards.GetValueOrDefault(type)?.RewardBoxRef;
        }
    }
}
