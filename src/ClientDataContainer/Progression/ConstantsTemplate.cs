namespace ClientDataContainer;

/// <summary>A number of the battle rules, found by its name.</summary>
public sealed class ConstantsTemplate : TemplateBase
{
    public int Value { get; set; }
}
