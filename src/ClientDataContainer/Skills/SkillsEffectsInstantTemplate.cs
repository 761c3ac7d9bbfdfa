namespace ClientDataContainer;

/// <summary>Something that happens at once, such as a step, a heal or a trap.</summary>
public sealed class SkillsEffectsInstantTemplate : TemplateBase
{
    public InstantType Type { get; set; }

    /// <summary>Cells, percent, turns, gold or a number, after the kind.</summary>
    public int Value { get; set; }

    public string Trap { get; set; } = "";

    public TrapsTemplate TrapConditionalRef { get => field ?? Invalid<TrapsTemplate>(); set; }

    public string Character { get; set; } = "";

    public CharactersTemplate CharacterConditionalRef { get => field ?? Invalid<CharactersTemplate>(); set; }

    public override void MakeReference()
    {
        TrapConditionalRef = Optional<TrapsTemplate>(Trap);
        CharacterConditionalRef = Optional<CharactersTemplate>(Character);
    }
}
