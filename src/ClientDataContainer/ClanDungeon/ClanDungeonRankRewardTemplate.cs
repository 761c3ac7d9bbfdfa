namespace ClientDataContainer;

/// <summary>What a week in the clan dungeon pays to the ranks of one band. The last band takes all that come after.</summary>
public abstract class ClanDungeonRankRewardTemplate : TemplateBase
{
    public int RankStart { get; set; }

    public int RankEnd { get; set; }

    public int RewardGold { get; set; }

    public int RewardGem { get; set; }

    public int RewardClanPoint { get; set; }

    public CRewardBox RewardBox { get; set; } = new();

    public override void MakeReference() => RewardBox.BoxConditionalRef = RequiredList<BoxesTemplate>(RewardBox.Box);

    public sealed class CRewardBox
    {
        public List<string> Box { get; set; } = [];

        public List<BoxesTemplate> BoxConditionalRef { get; set; } = [];
    }
}

/// <summary>For the rank of a clan.</summary>
public sealed class ClanDungoenClanRewardTemplate : ClanDungeonRankRewardTemplate;

/// <summary>For the rank of a player.</summary>
public sealed class ClanDungoenPersonalRewardTemplate : ClanDungeonRankRewardTemplate;
