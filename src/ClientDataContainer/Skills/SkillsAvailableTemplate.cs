namespace ClientDataContainer;

/// <summary>One test on whether a skill can be used now.</summary>
public sealed class SkillsAvailableTemplate : TemplateBase
{
    /// <summary>Whose state is tested.</summary>
    public SkillStanceType Stance { get; set; }

    /// <summary>Turns the answer round.</summary>
    public bool IsComplement { get; set; }

    public AvailableStateType State { get; set; }

    /// <summary>The states that the test of that kind looks for.</summary>
    public List<AbnormalStateType> Ref { get; set; } = [];

    /// <summary>Percent of the hit points, or a number of cells.</summary>
    public int Value { get; set; }
}
