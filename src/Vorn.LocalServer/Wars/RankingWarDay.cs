using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Periods;

namespace Vorn.LocalServer.Wars;

/// <summary>Each midnight leads the ranking war to its next round, after the last one to its end.</summary>
internal sealed class RankingWarDay(RankingWars wars) : IPeriod
{
    public string Name => "ranking war";

    public DateTime EndAfter(DateTime moment) => ResetTimes.DayAfter(moment);

    public DateTime Begin(DateTime now)
    {
        wars.TakeOver(DateOnly.FromDateTime(now));
        return now;
    }

    public bool End(DateTime moment) => wars.EndDay(moment);
}
