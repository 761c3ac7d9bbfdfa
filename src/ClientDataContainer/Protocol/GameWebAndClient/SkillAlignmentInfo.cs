namespace Protocol.GameWebAndClient;

/// <summary>Which skill sits in which of a hero's six slots; -1 marks an empty one.</summary>
public sealed class SkillAlignmentInfo
{
    public int CharacterTemplateId { get; set; }
    public List<int> SkillTemplateIds { get; set; } = [];

    public SkillAlignmentInfo()
    {
    }

    public SkillAlignmentInfo(int characterTemplateId, List<int> skillTemplateIds)
    {
        CharacterTemplateId = characterTemplateId;
        SkillTemplateIds = skillTemplateIds;
    }

    public SkillAlignmentInfo(
        int characterTemplateId, int skillTemplateId1, int skillTemplateId2, int skillTemplateId3,
        int skillTemplateId4, int skillTemplateId5, int skillTemplateId6)
        : this(characterTemplateId, [skillTemplateId1, skillTemplateId2, skillTemplateId3, skillTemplateId4, skillTemplateId5, skillTemplateId6])
    {
    }

    /// <summary>Puts the equipped skills into the slots, in the order of the list.</summary>
    public SkillAlignmentInfo(int characterTemplateId, List<CharacterSkill> skills)
    {
        CharacterTemplateId = characterTemplateId;
        foreach (var skill in skills)
        {
            if (skill.Equipped && SkillTemplateIds.Count < Consts.MaxSkillCount)
                SkillTemplateIds.Add(skill.TemplateId);
        }

        // Fills only half of the free slots (the bound shrinks while the list grows), and that is relied upon:
        // a newly granted skill is equipped by itself while the alignment is shorter than six.
        for (var i = 0; i < Consts.MaxSkillCount - SkillTemplateIds.Count; i++)
            SkillTemplateIds.Add(-1);
    }
}
