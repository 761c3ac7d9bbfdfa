namespace ClientDataContainer;

/// <summary>A change of one stat for some turns.</summary>
public sealed class SkillsEffectsBuffTemplate : TemplateBase
{
    public BuffStatType Type { get; set; }

    public int Value { get; set; }

    public SumType SumType { get; set; }

    public string Icon { get; set; } = "";

    public bool IsIconVisible { get; set; }
}
