/*
 * Holds one monster record as string ids and turns those ids into template references in two
 * steps. MakeReference looks up the hero, the items and the skills, and Join then copies the found
 * skills into Skills. MakeReference therefore has to run before Join.
 */
using ClientDataContainer.Interfaces;

namespace ClientDataContainer;

/// <summary>A monster of the clan dungeon: the look of a hero with stats, items and skills of its own.</summary>
public sealed class ClanDungeonMonsterTemplate : UnitBaseStatsTemplate, IUnitSkills
{
    public string CharactersStringId { get; set; } = "";

    public CharactersTemplate CharactersStringIdRef { get => field ?? Invalid<CharactersTemplate>(); set; }

    public CMonsterItem MonsterItem { get; set; } = new();

    public CMonsterSkill MonsterSkill { get; set; } = new();

    public int DropTier1Prob { get; set; }

    public int DropTier2Prob { get; set; }

    public int DropTier3Prob { get; set; }

    public int DropTier4Prob { get; set; }

    public int DropTier5Prob { get; set; }

    public List<SkillsTemplate> Skills { get; set; } = [];

    public override void MakeReference()
    {
        CharactersStringIdRef = Required<CharactersTemplate>(CharactersStringId);
        MonsterItem.ItemConditionalRef = RequiredList<ItemsTemplate>(MonsterItem.Item);
        MonsterSkill.SkillConditionalRef = RequiredList<SkillsTemplate>(MonsterSkill.Skill);
    }

    /// <summary>
    /// The spread builds a new list, so adding to or removing from Skills leaves
    /// MonsterSkill.SkillConditionalRef as it is. Before MakeReference has run, it would copy the
    /// empty default list.
    /// </summary>
    public override void Join() => Skills = [.. MonsterSkill.SkillConditionalRef];

    public sealed class CMonsterItem
    {
        public List<string> Item { get; set; } = [];

        public List<ItemsTemplate> ItemConditionalRef { get; set; } = [];
    }

    public sealed class CMonsterSkill
    {
        public List<string> Skill { get; set; } = [];

        public List<SkillsTemplate> SkillConditionalRef { get; set; } = [];
    }
}
