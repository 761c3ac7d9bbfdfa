using ClientDataContainer;
using MorvelUtils.Framework;
using MorvelUtils.Log;
using MorvelUtils.Math;

namespace GameContents.Battle.SpecialTrade;

/// <summary>The special trades that a story stage offers after a boss round.</summary>
public sealed class SpecialTradeFactory : Singleton<SpecialTradeFactory>
{
    private readonly Dictionary<int, List<StageSpecialTradesTemplate>> map = [];

    public SpecialTradeFactory()
    {
        foreach (var trade in TemplateContainer<StageSpecialTradesTemplate>.Values)
        {
            if (!map.TryGetValue(trade.Round, out var trades))
                map.Add(trade.Round, trades = []);
            trades.Add(trade);
        }
    }

    /// <summary>Different random offers of that round, in table order; none when the round has too few.</summary>
    public List<StageSpecialTradesTemplate>? CreateSpecialTradeData(int round, IRandomGenerator generator, int count)
    {
        if (!map.TryGetValue(round, out var trades))
        {
            Log.AssertAndError($"invalid round for special trade! {round}");
            return null;
        }

        if (trades.Count < count)
        {
            Log.AssertAndError($"invalid count! {trades.Count}");
            return null;
        }

        return RandomPicker.Instance.GetSomeOfCandidates(count, trades, generator);
    }
}
