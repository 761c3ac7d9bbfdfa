/*
 * Describes one campaign stage: its heroes, the condition to enter it, its star missions and the
 * enemies in it. Ids are stored as strings, and MakeReference turns them into references to other
 * templates, also inside the nested condition objects, which can't look up anything themselves.
 * Code that follows a reference must therefore run after it.
 */
namespace ClientDataContainer;

/// <summary>A stage of the campaign.</summary>
public sealed class StagesTemplate : TemplateBase
{
    /// <summary>1 lets the main hero fight alone; otherwise the player chooses two companions.</summary>
    public int HeroCount { get; set; }

    public List<string> Hero { get; set; } = [];

    /// <summary>
    /// Empty until MakeReference replaces the whole list, so a list taken from here earlier doesn't
    /// fill up later.
    /// </summary>
    public List<CharactersTemplate> HeroConditionalRef { get; set; } = [];

    /// <summary>The chapter.</summary>
    public int Stage { get; set; }

    public CEnterCondition EnterCondition { get; set; } = new();

    /// <summary>The three star missions.</summary>
    public List<CStarCondition> StarCondition { get; set; } = [];

    public List<string> Enemy { get; set; } = [];

    public List<StagesEnemiesTemplate> EnemyConditionalRef { get; set; } = [];

    public override void MakeReference()
    {
        // Despite the word Conditional in the property's name, these ids go through RequiredList,
        // as the enemies do below; the single Conditional references use Optional.
        HeroConditionalRef = RequiredList<CharactersTemplate>(Hero);
        // The condition object exists even for a stage that sets none, because the property starts
        // with a new one; its Type is then None.
        EnterCondition.CharacterConditionalRef = Optional<CharactersTemplate>(EnterCondition.Character);
        foreach (var star in StarCondition)
            star.RewardConditionalRef = Optional<RewardsTemplate>(star.Reward);
        foreach (var star in StarCondition)
            star.RewardBoxConditionalRef = Optional<BoxesTemplate>(star.RewardBox);
        // The description is the one reference of a star mission that is Required. Reward, box,
        // character and skill are Optional, so a mission may leave them out.
        foreach (var star in StarCondition)
            star.RewardDescRef = Required<StringsTemplate>(star.RewardDesc);
        foreach (var star in StarCondition)
            star.CharacterConditionalRef = Optional<CharactersTemplate>(star.Character);
        foreach (var star in StarCondition)
            star.SkillConditionalRef = Optional<SkillsTemplate>(star.Skill);
        EnemyConditionalRef = RequiredList<StagesEnemiesTemplate>(Enemy);
    }

    public sealed class CEnterCondition
    {
        public StageEnterCondition Type { get; set; }

        public string Character { get; set; } = "";

        /// <summary>
        /// Reads as the Invalid template rather than null when no character was found or
        /// MakeReference hasn't run; test it with IsInvalid().
        /// </summary>
        public CharactersTemplate CharacterConditionalRef { get => field ?? Invalid<CharactersTemplate>(); set; }

        public int Value { get; set; }
    }

    public sealed class CStarCondition
    {
        public StarCondition Type { get; set; }

        public string Reward { get; set; } = "";

        public RewardsTemplate RewardConditionalRef { get => field ?? Invalid<RewardsTemplate>(); set; }

        public string RewardBox { get; set; } = "";

        public BoxesTemplate RewardBoxConditionalRef { get => field ?? Invalid<BoxesTemplate>(); set; }

        public string RewardDesc { get; set; } = "";

        public StringsTemplate RewardDescRef { get => field ?? Invalid<StringsTemplate>(); set; }

        public string Character { get; set; } = "";

        public CharactersTemplate CharacterConditionalRef { get => field ?? Invalid<CharactersTemplate>(); set; }

        public string Skill { get; set; } = "";

        public SkillsTemplate SkillConditionalRef { get => field ?? Invalid<SkillsTemplate>(); set; }

        /// <summary><see cref="RaceType.Max"/> when no race set is asked for.</summary>
        public RaceType Race { get; set; }

        /// <summary><see cref="MaterialType.Max"/> when no material set is asked for.</summary>
        public MaterialType Material { get; set; }

        public int Value { get; set; }
    }
}
