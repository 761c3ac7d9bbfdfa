namespace ClientDataContainer;

/// <summary>An item that heroes carry in battle, with what it adds to their stats.</summary>
public sealed class ItemsTemplate : UnitBaseStatsTemplate
{
    public string Name { get; set; } = "";

    public StringsTemplate NameRef { get => field ?? Invalid<StringsTemplate>(); set; }

    public string Description { get; set; } = "";

    public StringsTemplate DescriptionRef { get => field ?? Invalid<StringsTemplate>(); set; }

    public string Icon { get; set; } = "";

    public ItemType Type { get; set; }

    /// <summary>The race set that the item counts for.</summary>
    public RaceType Race { get; set; }

    /// <summary>The material set that the item counts for.</summary>
    public MaterialType Material { get; set; }

    public ItemTier Tier { get; set; }

    public override void MakeReference()
    {
        NameRef = Required<StringsTemplate>(Name);
        DescriptionRef = Required<StringsTemplate>(Description);
    }
}
