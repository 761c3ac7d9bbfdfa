/*
 * Ties the clan wars to the daily reset: Begin hands ClanWars the bare date, and End reports
 * whether any person got something.
 */
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Periods;

namespace Vorn.LocalServer.Wars;

/// <summary>The wars of a day end together at midnight.</summary>
internal sealed class ClanWarDay(ClanWars wars) : IPeriod
{
    public string Name => "clan wars";

    public DateTime EndAfter(DateTime moment) => ResetTimes.DayAfter(moment);

    public DateTime Begin(DateTime now)
    {
        wars.TakeOver(DateOnly.FromDateTime(now));
        return now;
    }

    public bool End(DateTime moment) => wars.EndAll();
}
