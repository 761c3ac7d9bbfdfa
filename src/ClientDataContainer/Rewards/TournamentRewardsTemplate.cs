/*
 * Pairs a rank or percentage limit with the box paid up to it. MakeReference turns the keys Name
 * and RewardBox into records; until it has run, both Ref properties answer with an invalid record
 * instead of null.
 */
namespace ClientDataContainer;

/// <summary>What a tournament pays.</summary>
public sealed class TournamentRewardsTemplate : TemplateBase
{
    public string Name { get; set; } = "";

    public StringsTemplate NameRef { get => field ?? Invalid<StringsTemplate>(); set; }

    public TournamentRewardType Category { get; set; }

    /// <summary>The last rank or percentage that gets it.</summary>
    public int CutLine { get; set; }

    public string RewardBox { get; set; } = "";

    public BoxesTemplate RewardBoxRef { get => field ?? Invalid<BoxesTemplate>(); set; }

    public override void MakeReference()
    {
        NameRef = Required<StringsTemplate>(Name);
        RewardBoxRef = Required<BoxesTemplate>(RewardBox);
    }
}
