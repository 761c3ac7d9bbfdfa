/*
 * Sorts the solo arena's reward records once, in the constructor, into one list for ranks and one
 * for percentages, both by ascending CutLine. GetReward then picks the list by type and takes the
 * first record whose cut line reaches the value, so the sorting decides which reward is found.
 */
using MorvelUtils.Framework;
using MorvelUtils.Log;

namespace ClientDataContainer;

/// <summary>What a season of the solo arena pays.</summary>
public sealed class SoloArenaRewardHolder : Singleton<SoloArenaRewardHolder>
{
    private readonly List<SoloArenaRewardsTemplate> rankRewardsHolder;
    private readonly List<SoloArenaRewardsTemplate> percentageRewardsHolder;

    public SoloArenaRewardHolder()
    {
        var rewards = TemplateContainer<SoloArenaRewardsTemplate>.Values;
        foreach (var reward in rewards.Where(reward => reward.Category is < 0 or >= SoloArenaRewardType.Max))
            Log.AssertAndErrorAndExit($"invalid reward type {reward.Category}");

        rankRewardsHolder = [.. rewards.Where(reward => reward.Category == SoloArenaRewardType.FinalRank).OrderBy(reward => reward.CutLine)];
        percentageRewardsHolder = [.. rewards.Where(reward => reward.Category == SoloArenaRewardType.FinalPercentage).OrderBy(reward => reward.CutLine)];
    }

    /// <param name="value">The final rank or percentage.</param>
    public BoxesTemplate? GetReward(SoloArenaRewardType type, int value)
    {
        switch (type)
        {
            case SoloArenaRewardType.FinalRank:
                return rankRewardsHolder.Find(reward => reward.CutLine >= value)?.RewardBoxRef;

            case SoloArenaRewardType.FinalPercentage:
                var byPercentage = percentageRewardsHolder.Find(reward => reward.CutLine >= value);
                // Unlike a rank, a percentage that no cut line covers is logged before null is
                // returned.
                if (byPercentage is null)
                    Log.AssertAndError($"invalid reward value {value}");
                return byPercentage?.RewardBoxRef;

            default:
                Log.AssertAndError($"invalid reward type {type}");
                return null;
        }
    }
}
