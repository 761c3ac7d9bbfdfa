using ClientDataContainer.Interfaces;

namespace ClientDataContainer;

/// <summary>A round of the labyrinth. Most other modes take their item chances from here as well.</summary>
public sealed class PveRoundsTemplate : MonsterRoundTemplate, IItemTierProbs, IItemDropTierProbs
{
    public int DropTier1Prob { get; set; }

    public int DropTier2Prob { get; set; }

    public int DropTier3Prob { get; set; }

    public int DropTier4Prob { get; set; }

    public int DropTier5Prob { get; set; }

    public CBoss Boss { get; set; } = new();

    public int DropLevelMin { get; set; }

    public int DropLevelMax { get; set; }

    public override IBoss GetBoss() => Boss;

    public override INpcDropInfo GetNpcDropInfo() => Boss;

    /// <summary>Heroes drawn at random, which fight in place of the round's monsters.</summary>
    public sealed class CBoss : INpcDropInfo, IBoss
    {
        private List<IBossItem>? bossItems;

        /// <summary>0 means that the round has no boss.</summary>
        public int Level { get; set; }

        public int DropProb { get; set; }

        public int MaxDropGold { get; set; }

        public int Count { get; set; }

        public List<CItem> Item { get; set; } = [];

        public int MinDropGold { get; set; }

        public List<IBossItem> GetItems() => bossItems ??= [.. Item];
    }

    /// <summary>An item that every boss carries, drawn among those of its tier.</summary>
    public sealed class CItem : IBossItem
    {
        public ItemTier Tier { get; set; }

        public int Level { get; set; }
    }
}
