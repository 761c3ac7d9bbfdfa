using ClientDataContainer;

namespace Vorn.LocalServer.Economy;

/// <summary>Seconds until a new day, week and month begin.</summary>
internal readonly record struct ResetTimes(int Day, int Week, int Month)
{
    /// <param name="now">Local time.</param>
    public static ResetTimes From(DateTime now)
    {
        return new ResetTimes(SecondsTo(DayAfter(now)), SecondsTo(WeekAfter(now)), SecondsTo(MonthAfter(now)));

        // A rest of a second counts whole: at 0 the client would at once ask for a new login.
        int SecondsTo(DateTime time) => (int)Math.Ceiling((time - now).TotalSeconds);
    }

    /// <summary>Like the two below, the first beginning of such a period after the moment.</summary>
    public static DateTime DayAfter(DateTime moment) => moment.Date.AddDays(1);

    public static DateTime WeekAfter(DateTime moment) => ResourceCalculator.GetWeekChangedTime(moment.Date).AddDays(7);

    public static DateTime MonthAfter(DateTime moment) => moment.Date.AddDays(1 - moment.Day).AddMonths(1);
}
