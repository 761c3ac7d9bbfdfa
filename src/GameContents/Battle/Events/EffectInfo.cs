using ClientDataContainer;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Events;

/// <summary>Names a skill in an event.</summary>
public sealed class SkillInfo(int skillId)
{
    public int skillId { get; } = skillId;

    public string GetTemplateStringId() => TemplateContainer<SkillsTemplate>.Find(skillId).StringId;
}

/// <summary>Names an effect and the units it was for at that moment.</summary>
public sealed class EffectInfo
{
    public EffectInfo(string templateName, List<Unit> targets)
    {
        TemplateName = templateName;
        CharacterInfos = new List<UnitInfo>(targets.Count);
        foreach (var target in targets)
            CharacterInfos.Add(target.GetUnitInfo());
    }

    public string TemplateName { get; }

    public List<UnitInfo> CharacterInfos { get; }

    public string GetTemplateName() => TemplateName;
}
