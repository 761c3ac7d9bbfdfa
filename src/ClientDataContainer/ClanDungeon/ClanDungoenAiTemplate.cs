using System.Text.Json.Serialization;

namespace ClientDataContainer;

/// <summary>A computer player of the clan dungeon.</summary>
public sealed class ClanDungoenAiTemplate : TemplateBase
{
    public string Name { get; set; } = "";

    [JsonIgnore]
    public StringsTemplate NameRef { get => field ?? Invalid<StringsTemplate>(); set; }

    public string ClanName { get; set; } = "";

    [JsonIgnore]
    public StringsTemplate ClanNameRef { get => field ?? Invalid<StringsTemplate>(); set; }

    public string CharacterId { get; set; } = "";

    [JsonIgnore]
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

        [JsonIgnore]
        public List<SkillsTemplate> SkillConditionalRef { get; set; } = [];
    }
}
