namespace ClientDataContainer;

/// <summary>An offer between two rounds of the campaign.</summary>
public sealed class StageSpecialTradesTemplate : TemplateBase
{
    public SpecialTradeType Type { get; set; }

    public string Desc { get; set; } = "";

    public StringsTemplate DescRef { get => field ?? Invalid<StringsTemplate>(); set; }

    /// <summary>Offered at the end of the round before this one (rounds count from 0).</summary>
    public int Round { get; set; }

    /// <summary>Gold.</summary>
    public int Cost { get; set; }

    public int Value { get; set; }

    public override void MakeReference() => DescRef = Required<StringsTemplate>(Desc);
}
