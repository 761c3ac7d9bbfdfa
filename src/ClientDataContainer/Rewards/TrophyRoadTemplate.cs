namespace ClientDataContainer;

/// <summary>A step of a trophy road, with a reward for everybody and one for holders of the pass.</summary>
public abstract class TrophyRoadTemplate : TemplateBase
{
    public CNormalRewards NormalRewards { get; set; } = new();

    public CPremiumRewards PremiumRewards { get; set; } = new();

    public override void MakeReference()
    {
        Resolve(NormalRewards);
        Resolve(PremiumRewards);
    }

    private void Resolve(CRewards rewards)
    {
        rewards.DescriptionConditionalRef = Optional<StringsTemplate>(rewards.Description);
        rewards.RewardConditionalRef = Optional<RewardsTemplate>(rewards.Reward);
        rewards.BoxConditionalRef = Optional<BoxesTemplate>(rewards.Box);
    }

    public abstract class CRewards
    {
        public string Description { get; set; } = "";

        public StringsTemplate DescriptionConditionalRef { get => field ?? Invalid<StringsTemplate>(); set; }

        public string Reward { get; set; } = "";

        public RewardsTemplate RewardConditionalRef { get => field ?? Invalid<RewardsTemplate>(); set; }

        public string Box { get; set; } = "";

        public BoxesTemplate BoxConditionalRef { get => field ?? Invalid<BoxesTemplate>(); set; }
    }

    public sealed class CNormalRewards : CRewards;

    public sealed class CPremiumRewards : CRewards;
}

/// <summary>A step of the road that a computer mode opens round by round.</summary>
public abstract class RoundTrophyRoadTemplate : TrophyRoadTemplate
{
    /// <summary>The best round that opens the step.</summary>
    public int Round { get; set; }
}

public sealed class TrophiesOfPveTemplate : RoundTrophyRoadTemplate;

public sealed class TrophiesOfPveScarecrowTemplate : RoundTrophyRoadTemplate;

public sealed class TrophiesOfPveDragonTemplate : RoundTrophyRoadTemplate;

public sealed class TrophiesOfPveGolemTemplate : RoundTrophyRoadTemplate;
