/*
 * Describes one good of the clan shop, with its price, its limits and what it grants. The names
 * are plain text until MakeReference looks up their records; a reference that is still unset
 * yields the result of Invalid instead of null.
 */
namespace ClientDataContainer;

/// <summary>Something that the clan shop sells for clan points.</summary>
public sealed class ClanGoodsTemplate : TemplateBase
{
    public string Name { get; set; } = "";

    public StringsTemplate NameRef { get => field ?? Invalid<StringsTemplate>(); set; }

    public ClanGoodsCategoryType Category { get; set; }

    public ClanGoodsType Type { get; set; }

    /// <summary>In each period.</summary>
    public int PurchasableCount { get; set; }

    public int NeedClanLevel { get; set; }

    public int ClanPoint { get; set; }

    public string Reward { get; set; } = "";

    public RewardsTemplate RewardConditionalRef { get => field ?? Invalid<RewardsTemplate>(); set; }

    public string RewardBox { get; set; } = "";

    public BoxesTemplate RewardBoxConditionalRef { get => field ?? Invalid<BoxesTemplate>(); set; }

    public override void MakeReference()
    {
        NameRef = Required<StringsTemplate>(Name);
        // Reward and box are looked up through Optional, unlike the name, so a good can do without
        // either.
        RewardConditionalRef = Optional<RewardsTemplate>(Reward);
        RewardBoxConditionalRef = Optional<BoxesTemplate>(RewardBox);
    }
}
