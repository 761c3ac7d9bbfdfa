namespace ClientDataContainer;

/// <summary>What a season of the solo arena pays up to a rank or percentage.</summary>
public sealed class SoloArenaRewardsTemplate : TemplateBase
{
    public SoloArenaRewardType Category { get; set; }

    /// <summary>The last rank or percentage that gets it.</summary>
    public int CutLine { get; set; }

    public string RewardBox { get; set; } = "";

    public BoxesTemplate RewardBoxRef { get => field ?? Invalid<BoxesTemplate>(); set; }

    public override void MakeReference() => RewardBoxRef = Required<BoxesTemplate>(RewardBox);
}
