using ClientDataContainer;

namespace Vorn.LocalServer.Economy;

/// <summary>Seconds until a new day, week and month begin.</summary>
internal readonly record struct ResetTimes(int Day, int Week, int Month)
{
    /// <param name="now">Local time.</param>
    public static ResetTimes From(DateTime now)
    {
        return new ResetTimes(SecondsTo(now.Date.AddDays(1)), SecondsTo(WeekOf(now).AddDays(7)), SecondsTo(MonthOf(now).AddMonths(1)));

        // A rest of a second counts whole: at 0 the client would at once ask for a new login.
        int SecondsTo(DateTime time) => (int)Math.Ceiling((time - now).TotalSeconds);
    }

    public static DateTime WeekOf(DateTime now) => ResourceCalculator.GetWeekChangedTime(now.Date);

    public static DateTime MonthOf(DateTime now) => now.Date.AddDays(1 - now.Day);
}
