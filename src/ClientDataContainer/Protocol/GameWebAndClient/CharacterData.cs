namespace Protocol.GameWebAndClient;

/// <summary>A hero as it enters a battle: only the equipped skills, in slot order, and the skin it wears. -1 means none.</summary>
public sealed class CharacterData
{
    public int TemplateId { get; set; } = -1;
    public int IncreasedExp { get; set; }
    public List<CharacterSkill> Skills { get; set; } = [];
    public CharacterVariables Variables { get; set; } = new();
    public int EquippedSkin { get; set; } = -1;
    public List<Skin> Skins { get; set; } = [];

    public CharacterData()
    {
    }

    public CharacterData(CharacterUpgradedData owned)
    {
        TemplateId = owned.TemplateId;
        IncreasedExp = owned.IncreasedExp;
        Skins = owned.Skins;
        EquippedSkin = owned.Skins.Find(skin => skin.Equipped)?.TemplateId ?? -1;

        // An alignment that was made for another hero says nothing about this one.
        if (owned.SkillAlignmentInfo.CharacterTemplateId != owned.TemplateId)
            return;

        foreach (var id in owned.SkillAlignmentInfo.SkillTemplateIds)
        {
            if (owned.Skills.Find(skill => skill.TemplateId == id && skill.Equipped) is { } equipped)
                Skills.Add(equipped);
        }
    }

    public CharacterData(CharacterUpgradedData owned, CharacterVariables variables)
        : this(owned) => Variables = variables;

    /// <summary>Own lists, shared skills and skins.</summary>
    public CharacterData Copy() => new()
    {
        TemplateId = TemplateId,
        IncreasedExp = IncreasedExp,
        Skills = [.. Skills],
        Variables = new CharacterVariables { Exp = Variables.Exp, LevelUpPoint = Variables.LevelUpPoint, SkillLevels = [.. Variables.SkillLevels] },
        EquippedSkin = EquippedSkin,
        Skins = [.. Skins],
    };
}
