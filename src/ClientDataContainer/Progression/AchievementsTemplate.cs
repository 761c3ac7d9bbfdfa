/*
 * Holds a quest as its table gives it, and the text and reward records that MakeReference finds
 * for its keys.
 */
namespace ClientDataContainer;

/// <summary>A daily quest.</summary>
public sealed class AchievementsTemplate : TemplateBase
{
    public string Name { get; set; } = "";

    /// <summary>
    /// Gives the invalid record, not null, as long as nothing is set.
    /// </summary>
    public StringsTemplate NameConditionalRef { get => field ?? Invalid<StringsTemplate>(); set; }

    public DailyAchievementType Type { get; set; }

    public PeriodType Period { get; set; }

    public CMission Mission { get; set; } = new();

    public List<string> Reward { get; set; } = [];

    public List<RewardsTemplate> RewardConditionalRef { get; set; } = [];

    public override void MakeReference()
    {
        NameConditionalRef = Optional<StringsTemplate>(Name);
        // Unlike Name, which may be empty, each reward key must exist; the references keep the
        // order of the keys.
        RewardConditionalRef = RequiredList<RewardsTemplate>(Reward);
    }

    public sealed class CMission
    {
        public PeriodicQuestType Type { get; set; }

        /// <summary>How often it must be done.</summary>
        public int Value { get; set; }
    }
}
