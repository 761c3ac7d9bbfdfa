namespace ClientDataContainer;

/// <summary>One upgrade of a hero. Its stats are the whole bonus of that level over the hero's own, not an addition to the rows before.</summary>
public sealed class CharactersLevelUpTemplate : UnitBaseStatsTemplate
{
    public string Name { get; set; } = "";

    public CharactersTemplate NameRef { get => field ?? Invalid<CharactersTemplate>(); set; }

    /// <summary>The level that the upgrade reaches, from 2.</summary>
    public int UpLevel { get; set; }

    public int NeedExp { get; set; }

    public int NeedGold { get; set; }

    public override void MakeReference() => NameRef = Required<CharactersTemplate>(Name);
}
