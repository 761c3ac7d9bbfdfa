using ClientDataContainer.Interfaces;

namespace ClientDataContainer;

/// <summary>A hero or monster.</summary>
public sealed class CharactersTemplate : TemplateBase, IUnitSkills
{
    public string Name { get; set; } = "";

    public StringsTemplate NameRef { get => field ?? Invalid<StringsTemplate>(); set; }

    public string Description { get; set; } = "";

    public StringsTemplate DescriptionConditionalRef { get => field ?? Invalid<StringsTemplate>(); set; }

    /// <summary>Names the battle view, the portrait and the face.</summary>
    public string SkeletonName { get; set; } = "";

    /// <summary>False for monsters, which nobody owns.</summary>
    public bool IsPlayableCharacter { get; set; }

    public RoleType DefaultRole { get; set; }

    public int Tier { get; set; }

    /// <summary>At unit level 1.</summary>
    public CBase Base { get; set; } = new();

    /// <summary>What each further unit level adds.</summary>
    public CLevelUp LevelUp { get; set; } = new();

    /// <summary>What the killer's party learns from a monster's death.</summary>
    public int Exp { get; set; }

    public CChooseSkillOnUsable ChooseSkillOnUsable { get; set; } = new();

    public List<string> MoveSkill { get; set; } = [];

    public List<SkillsTemplate> MoveSkillConditionalRef { get; set; } = [];

    public List<CSkill> Skill { get; set; } = [];

    /// <summary>The skill of each entry of <see cref="Skill"/>, in the same order.</summary>
    public List<SkillsTemplate> Skills { get; set; } = [];

    public override void MakeReference()
    {
        NameRef = Required<StringsTemplate>(Name);
        DescriptionConditionalRef = Optional<StringsTemplate>(Description);
        ChooseSkillOnUsable.NameConditionalRef = Optional<SkillsTemplate>(ChooseSkillOnUsable.Name);
        MoveSkillConditionalRef = RequiredList<SkillsTemplate>(MoveSkill);
        foreach (var skill in Skill)
            skill.NameConditionalRef = Optional<SkillsTemplate>(skill.Name);
    }

    public override void Join() => Skills = [.. Skill.Select(skill => skill.NameConditionalRef)];

    public sealed class CBase : UnitBaseStats;

    public sealed class CLevelUp : UnitBaseStats;

    /// <summary>The skill that the hero prefers when several can be used.</summary>
    public sealed class CChooseSkillOnUsable
    {
        public string Name { get; set; } = "";

        public SkillsTemplate NameConditionalRef { get => field ?? Invalid<SkillsTemplate>(); set; }

        /// <summary>Percent.</summary>
        public int Prob { get; set; }
    }

    public sealed class CSkill
    {
        public string Name { get; set; } = "";

        public SkillsTemplate NameConditionalRef { get => field ?? Invalid<SkillsTemplate>(); set; }

        public int Priority { get; set; }

        /// <summary>A newly won hero has this skill.</summary>
        public bool Default { get; set; }
    }
}
