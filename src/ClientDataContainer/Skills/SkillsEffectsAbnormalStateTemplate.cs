namespace ClientDataContainer;

/// <summary>A state that a unit gets into.</summary>
public sealed class SkillsEffectsAbnormalStateTemplate : TemplateBase
{
    public AbnormalStateType Type { get; set; }

    /// <summary>Its strength; what that means depends on the state.</summary>
    public int Value { get; set; }

    /// <summary>Stacks beside a state of the same kind instead of replacing it.</summary>
    public bool IsReiteration { get; set; }
}
