using ClientDataContainer.Interfaces;

namespace ClientDataContainer;

/// <summary>Map and shop of a campaign round. Its enemies are those of the stage.</summary>
public sealed class StoryRoundsTemplate : RoundTemplate, IItemTierProbs
{
    public int DropTier1Prob { get; set; }

    public int DropTier2Prob { get; set; }

    public int DropTier3Prob { get; set; }

    public int DropTier4Prob { get; set; }

    public int DropTier5Prob { get; set; }

    public int RefreshGold { get; set; }
}
