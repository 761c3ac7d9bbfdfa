/*
 * Describes one thing a player can be given: RewardType tells the kind, and the other fields
 * narrow it down to a hero, skin, skill, tier or amount. MakeReference resolves the three names
 * into records.
 */
namespace ClientDataContainer;

/// <summary>Something that a player is given.</summary>
public sealed class RewardsTemplate : TemplateBase
{
    public RewardType RewardType { get; set; }

    public string Character { get; set; } = "";

    public CharactersTemplate CharacterConditionalRef { get => field ?? Invalid<CharactersTemplate>(); set; }

    public int CharacterTier { get; set; }

    public int SkinTier { get; set; }

    public int ValueMin { get; set; }

    /// <summary>Also the amount that is shown.</summary>
    public int ValueMax { get; set; }

    public string Skin { get; set; } = "";

    public SkinsTemplate SkinConditionalRef { get => field ?? Invalid<SkinsTemplate>(); set; }

    public string Skill { get; set; } = "";

    public SkillsTemplate SkillConditionalRef { get => field ?? Invalid<SkillsTemplate>(); set; }

    public override void MakeReference()
    {
        // All three go through Optional, since a reward such as gold has no hero, skin or skill to
        // name.
        CharacterConditionalRef = Optional<CharactersTemplate>(Character);
        SkinConditionalRef = Optional<SkinsTemplate>(Skin);
        SkillConditionalRef = Optional<SkillsTemplate>(Skill);
    }
}
