namespace ClientDataContainer;

/// <summary>Something that the shop sells.</summary>
public sealed class GoodsTemplate : TemplateBase
{
    public string Name { get; set; } = "";

    public StringsTemplate NameConditionalRef { get => field ?? Invalid<StringsTemplate>(); set; }

    /// <summary>The shop lists only these, and the offers made once.</summary>
    public bool AlwaysSale { get; set; }

    /// <summary>The stage that opens an offer made once.</summary>
    public int OpenStage { get; set; }

    public GoodsCategoryType Category { get; set; }

    public string Description { get; set; } = "";

    public StringsTemplate DescriptionConditionalRef { get => field ?? Invalid<StringsTemplate>(); set; }

    public CAsset Asset { get; set; } = new();

    public string Reward { get; set; } = "";

    public RewardsTemplate RewardConditionalRef { get => field ?? Invalid<RewardsTemplate>(); set; }

    public string RewardBox { get; set; } = "";

    public BoxesTemplate RewardBoxConditionalRef { get => field ?? Invalid<BoxesTemplate>(); set; }

    public override void MakeReference()
    {
        NameConditionalRef = Optional<StringsTemplate>(Name);
        DescriptionConditionalRef = Optional<StringsTemplate>(Description);
        RewardConditionalRef = Optional<RewardsTemplate>(Reward);
        RewardBoxConditionalRef = Optional<BoxesTemplate>(RewardBox);
    }

    /// <summary>Whether the shop offers it to a player who has come so far in the campaign.</summary>
    public bool IsOnSale(int stageProgress) => Category == GoodsCategoryType.OneTimeLimitedGoods ? stageProgress >= OpenStage : AlwaysSale;

    /// <summary>The price.</summary>
    public sealed class CAsset
    {
        public PayAssetType Type { get; set; }

        public int Value { get; set; }

        public string Dollar { get; set; } = "";

        public string Estimated { get; set; } = "";

        /// <summary>How many times its price the good is worth.</summary>
        public int RealValueRate { get; set; }
    }
}
