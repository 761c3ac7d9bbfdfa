/*
 * Keeps an owned hero's experience, skills, alignment and skins, from which CharacterData builds
 * the form that enters a battle.
 */
namespace Protocol.GameWebAndClient;

/// <summary>One hero that a player owns.</summary>
public sealed class CharacterUpgradedData
{
    public int TemplateId { get; set; }

    /// <summary>All experience ever earned; <see cref="IncreasedExp"/> is the part already turned into levels.</summary>
    public int EarnedExp { get; set; }

    public int IncreasedExp { get; set; }
    public List<CharacterSkill> Skills { get; set; } = [];
    public SkillAlignmentInfo SkillAlignmentInfo { get; set; } = new();
    public List<Skin> Skins { get; set; } = [];

    public CharacterUpgradedData()
    {
    }

    public CharacterUpgradedData(
        int templateId, int earnedExp, int increasedExp, List<CharacterSkill> skills, SkillAlignmentInfo skillAlignmentInfo, List<Skin> skins)
    {
        TemplateId = templateId;
        EarnedExp = earnedExp;
        IncreasedExp = increasedExp;
        Skills = skills;
        SkillAlignmentInfo = skillAlignmentInfo;
        Skins = skins;
    }

    /// <summary>
    /// Gives the alignment the same hero id and skills, because CharacterData takes no skills from
    /// an alignment whose hero id differs from the owned hero's.
    /// </summary>
    public CharacterUpgradedData(int templateId, int earnedExp, int increasedExp, List<CharacterSkill> skills)
        : this(templateId, earnedExp, increasedExp, skills, new SkillAlignmentInfo(templateId, skills), [])
    {
    }

    /// <summary>
    /// With 500 earned and 300 increased, 200 are left to turn into levels.
    /// </summary>
    public int UnincreasedEarnedExp() => EarnedExp - IncreasedExp;
}
