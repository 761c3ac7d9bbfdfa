/*
 * Holds one computer player's record, whose names, hero and skills arrive as string ids.
 * MakeReference resolves them into the Ref properties, and code that needs the templates has to
 * wait for it.
 */
namespace ClientDataContainer;

/// <summary>A computer player of the clan dungeon.</summary>
public sealed class ClanDungoenAiTemplate : TemplateBase
{
    public string Name { get; set; } = "";

    /// <summary>
    /// Until MakeReference has set it, the getter falls back to Invalid instead of giving null; the
    /// other single references do the same, while the skill list starts empty.
    /// </summary>
    public StringsTemplate NameRef { get => field ?? Invalid<StringsTemplate>(); set; }

    public string ClanName { get; set; } = "";

    public StringsTemplate ClanNameRef { get => field ?? Invalid<StringsTemplate>(); set; }

    public string CharacterId { get; set; } = "";

    public CharactersTemplate CharacterIdRef { get => field ?? Invalid<CharactersTemplate>(); set; }

    public int AccountLevel { get; set; }

    public int Star { get; set; }

    public CCharacterSkills CharacterSkills { get; set; } = new();

    public override void MakeReference()
    {
        NameRef = Required<StringsTemplate>(Name);
        ClanNameRef = Required<StringsTemplate>(ClanName);
        CharacterIdRef = Required<CharactersTemplate>(CharacterId);
        CharacterSkills.SkillConditionalRef = RequiredList<SkillsTemplate>(CharacterSkills.Skill);
    }

    public sealed class CCharacterSkills
    {
        public List<string> Skill { get; set; } = [];

        public List<SkillsTemplate> SkillConditionalRef { get; set; } = [];
    }
}
