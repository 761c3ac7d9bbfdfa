namespace ClientDataContainer;

/// <summary>A box gives all rewards that are certain, and one of the others.</summary>
public sealed class BoxesTemplate : TemplateBase
{
    public const int Certain = 10000;

    public string Description { get; set; } = "";

    public StringsTemplate DescriptionRef { get => field ?? Invalid<StringsTemplate>(); set; }

    public List<CRewards> Rewards { get; set; } = [];

    public override void MakeReference()
    {
        DescriptionRef = Required<StringsTemplate>(Description);
        foreach (var reward in Rewards)
            reward.NameConditionalRef = Optional<RewardsTemplate>(reward.Name);
    }

    public sealed class CRewards
    {
        /// <summary>Of <see cref="Certain"/>, unlike other chances.</summary>
        public int Prob { get; set; }

        public string Name { get; set; } = "";

        public RewardsTemplate NameConditionalRef { get => field ?? Invalid<RewardsTemplate>(); set; }
    }
}
