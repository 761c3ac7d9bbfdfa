using ClientDataContainer.Interfaces;

namespace ClientDataContainer;

/// <summary>Drops, shop and refresh price of one round of the clan dungeon, on every floor. Round r has the id 1000 + r.</summary>
public sealed class ClanDungeonRoundProbTemplate : TemplateBase, INpcDropInfo, IItemTierProbs
{
    public string RoundId { get; set; } = "";

    /// <summary>Percent.</summary>
    public int DropProb { get; set; }

    public int DropLevelMin { get; set; }

    public int DropLevelMax { get; set; }

    public int Tier1Prob { get; set; }

    public int Tier2Prob { get; set; }

    public int Tier3Prob { get; set; }

    public int Tier4Prob { get; set; }

    public int Tier5Prob { get; set; }

    public int DropGoldMin { get; set; }

    public int DropGoldMax { get; set; }

    public int RefreshGold { get; set; }

    public int MaxDropGold { get => DropGoldMax; set => DropGoldMax = value; }

    public int MinDropGold { get => DropGoldMin; set => DropGoldMin = value; }
}
