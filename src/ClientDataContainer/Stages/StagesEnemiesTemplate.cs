/*
 * Holds the enemies of one round as plain data, with their levels, skills, items and drops, and
 * connects them to the templates they name. The string ids are the stored form; MakeReference
 * looks them up and fills the reference property beside each. Until that has run, the references,
 * and IsBossRound which reads one of them, have only the Invalid fallback to go by.
 */
using ClientDataContainer.Interfaces;

namespace ClientDataContainer;

/// <summary>The enemies of one round of a stage.</summary>
public sealed class StagesEnemiesTemplate : TemplateBase
{
    /// <summary>All of them, bosses or not.</summary>
    public List<CBoss> Boss { get; set; } = [];

    /// <summary>A hero leads them.</summary>
    public bool IsBossRound => Boss is [{ CharacterConditionalRef.IsPlayableCharacter: true }, ..];

    /// <summary>
    /// These lookups use Optional, so an enemy, skill or item slot may name no template. Check
    /// IsInvalid() on a reference before relying on its contents.
    /// </summary>
    public override void MakeReference()
    {
        // IsBossRound reads the reference of the first entry, so it gives a real answer only after
        // this loop. The order of the list matters for the same reason: a hero in second place
        // doesn't make a boss round.
        foreach (var boss in Boss)
            boss.CharacterConditionalRef = Optional<CharactersTemplate>(boss.Character);
        // SelectMany walks the skills of all enemies as one sequence: two enemies with three
        // skills each give six lookups. The entries are class instances, so the assignment changes
        // the objects in the lists themselves.
        foreach (var skill in Boss.SelectMany(boss => boss.Skill))
            skill.NameConditionalRef = Optional<SkillsTemplate>(skill.Name);
        foreach (var item in Boss.SelectMany(boss => boss.Item))
            item.Tid1ConditionalRef = Optional<ItemsTemplate>(item.Tid1);
        foreach (var item in Boss.SelectMany(boss => boss.Item))
            item.Tid2ConditionalRef = Optional<ItemsTemplate>(item.Tid2);
        foreach (var item in Boss.SelectMany(boss => boss.Item))
            item.Tid3ConditionalRef = Optional<ItemsTemplate>(item.Tid3);
        foreach (var item in Boss.SelectMany(boss => boss.Item))
            item.Tid4ConditionalRef = Optional<ItemsTemplate>(item.Tid4);
    }

    public sealed class CBoss : INpcDropInfo
    {
        public int Level { get; set; }

        public string Character { get; set; } = "";

        /// <summary>
        /// Falls back on Invalid when the field is null, so readers test IsInvalid() rather than
        /// null. The fallback isn't stored: a later assignment simply takes over.
        /// </summary>
        public CharactersTemplate CharacterConditionalRef { get => field ?? Invalid<CharactersTemplate>(); set; }

        /// <summary>Percent, for each unit of the killer's party.</summary>
        public int DropProb { get; set; }

        public int MaxDropGold { get; set; }

        /// <summary>What each unit of the killer's party learns.</summary>
        public int Exp { get; set; }

        public int AccountLevel { get; set; }

        /// <summary>The upgrade level, for heroes that players can own.</summary>
        public int ExternalLevel { get; set; }

        /// <summary>Cells ahead of the side's start column.</summary>
        public int InitialOffset { get; set; }

        /// <summary>
        /// Starts as an object with zeros, so an enemy without tier data can still be read without
        /// a null check.
        /// </summary>
        public CDropTierProb DropTierProb { get; set; } = new();

        public List<CSkill> Skill { get; set; } = [];

        public List<CItem> Item { get; set; } = [];

        public int MinDropGold { get; set; }
    }

    public sealed class CDropTierProb : IItemDropTierProbs
    {
        public int DropTier1Prob { get; set; }

        public int DropTier2Prob { get; set; }

        public int DropTier3Prob { get; set; }

        public int DropTier4Prob { get; set; }

        public int DropTier5Prob { get; set; }

        public int DropLevelMin { get; set; }

        public int DropLevelMax { get; set; }
    }

    public sealed class CSkill
    {
        public string Name { get; set; } = "";

        public SkillsTemplate NameConditionalRef { get => field ?? Invalid<SkillsTemplate>(); set; }

        /// <summary>From 1.</summary>
        public int Level { get; set; }
    }

    /// <summary>One item: the second template makes it level 2, the third level 3.</summary>
    public sealed class CItem
    {
        public string Tid1 { get; set; } = "";

        public ItemsTemplate Tid1ConditionalRef { get => field ?? Invalid<ItemsTemplate>(); set; }

        public string Tid2 { get; set; } = "";

        public ItemsTemplate Tid2ConditionalRef { get => field ?? Invalid<ItemsTemplate>(); set; }

        public string Tid3 { get; set; } = "";

        public ItemsTemplate Tid3ConditionalRef { get => field ?? Invalid<ItemsTemplate>(); set; }

        public string Tid4 { get; set; } = "";

        public ItemsTemplate Tid4ConditionalRef { get => field ?? Invalid<ItemsTemplate>(); set; }
    }
}
