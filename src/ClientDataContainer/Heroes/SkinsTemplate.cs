namespace ClientDataContainer;

/// <summary>A look of a hero.</summary>
public sealed class SkinsTemplate : TemplateBase
{
    public string Name { get; set; } = "";

    public StringsTemplate NameRef { get => field ?? Invalid<StringsTemplate>(); set; }

    public string Character { get; set; } = "";

    public CharactersTemplate CharacterRef { get => field ?? Invalid<CharactersTemplate>(); set; }

    public string SkeletonName { get; set; } = "";

    /// <summary>0 is the hero's basic look, the same as wearing no skin.</summary>
    public int Tier { get; set; }

    /// <summary>The look's name inside the animation data.</summary>
    public string SkinName { get; set; } = "";

    public string SkillAnimation { get; set; } = "";

    public CharactersSkillAnimationTemplate SkillAnimationConditionalRef { get => field ?? Invalid<CharactersSkillAnimationTemplate>(); set; }

    /// <summary>Exactly one for each hero, drawn with the hero's own portraits.</summary>
    public bool IsDefault { get; set; }

    /// <summary>Every skin that a player owns strengthens its hero, worn or not.</summary>
    public CStat Stat { get; set; } = new();

    public override void MakeReference()
    {
        NameRef = Required<StringsTemplate>(Name);
        CharacterRef = Required<CharactersTemplate>(Character);
        SkillAnimationConditionalRef = Optional<CharactersSkillAnimationTemplate>(SkillAnimation);
    }

    public sealed class CStat : UnitBaseStats;
}
