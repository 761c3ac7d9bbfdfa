using ClientDataContainer;

namespace Vorn.LocalServer.Economy;

/// <summary>Seconds until a new day, week and month begin.</summary>
internal readonly record struct ResetTimes(int Day, int Week, int Month)
{
    public static ResetTimes From(TimeProvider clock)
    {
        var (now, zone) = (clock.GetLocalNow(), clock.LocalTimeZone);
        return new ResetTimes(SecondsTo(DayAfter(now.DateTime)), SecondsTo(WeekAfter(now.DateTime)), SecondsTo(MonthAfter(now.DateTime)));

        // A rest of a second counts whole: at 0 the client would at once ask for a new login. Where midnight comes twice, the first one counts.
        int SecondsTo(DateTime time) =>
            (int)Math.Ceiling((new DateTimeOffset(time, zone.IsAmbiguousTime(time) ? zone.GetAmbiguousTimeOffsets(time).Max() : zone.GetUtcOffset(time)) - now).TotalSeconds);
    }

    /// <summary>Like the two below, the first beginning of such a period after the moment.</summary>
    public static DateTime DayAfter(DateTime moment) => moment.Date.AddDays(1);

    public static DateTime WeekAfter(DateTime moment) => ResourceCalculator.GetWeekChangedTime(moment.Date).AddDays(7);

    public static DateTime MonthAfter(DateTime moment) => moment.Date.AddDays(1 - moment.Day).AddMonths(1);
}
