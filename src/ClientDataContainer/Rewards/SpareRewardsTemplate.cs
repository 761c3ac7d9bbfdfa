namespace ClientDataContainer;

/// <summary>What a player gets who has everything of a kind and tier. Only the server reads it.</summary>
public sealed class SpareRewardsTemplate : TemplateBase
{
    public RewardType RewardType { get; set; }

    public int Tier { get; set; }

    public string Rewards { get; set; } = "";

    public RewardsTemplate RewardsRef { get => field ?? Invalid<RewardsTemplate>(); set; }

    public override void MakeReference() => RewardsRef = Required<RewardsTemplate>(Rewards);
}
