namespace ClientDataContainer.Interfaces;

/// <summary>Percent chances of the item tiers that a shop offers.</summary>
public interface IItemTierProbs
{
    int Tier1Prob { get; set; }

    int Tier2Prob { get; set; }

    int Tier3Prob { get; set; }

    int Tier4Prob { get; set; }

    int Tier5Prob { get; set; }
}

/// <summary>Percent chances of the item tiers that dying enemies drop.</summary>
public interface IItemDropTierProbs
{
    int DropTier1Prob { get; set; }

    int DropTier2Prob { get; set; }

    int DropTier3Prob { get; set; }

    int DropTier4Prob { get; set; }

    int DropTier5Prob { get; set; }

    int DropLevelMin { get; set; }

    int DropLevelMax { get; set; }
}
