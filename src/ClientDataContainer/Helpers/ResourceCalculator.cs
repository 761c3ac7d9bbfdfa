using Protocol.GameWebAndClient;

namespace ClientDataContainer;

/// <summary>
/// When days, weeks and months of the game begin, and how resources refill that come back with time. All times are
/// local ones marked as UTC, which is how they are stored and compared everywhere.
/// </summary>
public static class ResourceCalculator
{
    public static TimeProvider Clock { get; set; } = TimeProvider.System;

    private static DateTime Now => DateTime.SpecifyKind(Clock.GetLocalNow().DateTime, DateTimeKind.Utc);

    public static bool ValidateStageResourceData() => true;

    public static DateTime GetDayChangedTime() => Now.Date;

    public static DateTime GetDayChangedTime(long ticks) => new DateTime(ticks, DateTimeKind.Utc).Date;

    public static DateTime GetNextDayChangeTime() => Now.Date.AddDays(1).AddSeconds(-1);

    public static DateTime GetWeekChangedTime() => GetWeekChangedTime(GetDayChangedTime());

    /// <summary>The Monday of that day's week; a Sunday ends its week.</summary>
    public static DateTime GetWeekChangedTime(DateTime day) => day.AddDays(-(((int)day.DayOfWeek + 6) % 7));

    public static DateTime GetNextWeekChangeTime() => GetWeekChangedTime().AddDays(7);

    public static DateTime GetMonthChangedTime() => GetDayChangedTime().AddDays(1 - Now.Day);

    public static DateTime GetNextMonthChangeTime() => GetMonthChangedTime().AddMonths(1);

    /// <summary>The daily dungeon that is open today.</summary>
    public static GameMode GetGameModeOfToday() => Now.DayOfWeek switch
    {
        DayOfWeek.Monday or DayOfWeek.Wednesday or DayOfWeek.Friday => GameMode.PVEScarecrow,
        DayOfWeek.Thursday or DayOfWeek.Sunday => GameMode.PVEDragon,
        _ => GameMode.PVEGolem,
    };

    /// <summary>
    /// Adds what a resource gained since its last update, then takes some of it. False means that there was not enough:
    /// then nothing is taken, and only the gain counts.
    /// </summary>
    /// <param name="latestUpdateTime">Ticks, like <paramref name="newUpdateTime"/>.</param>
    /// <param name="chargeCoolTime">Seconds for one unit.</param>
    public static bool CheckUserChargeResource(
        int currentValue,
        int resourceToConsume,
        long latestUpdateTime,
        int chargeCoolTime,
        int maxValue,
        out int changedValue,
        out int remainNextToChargeTime,
        out long newUpdateTime)
    {
        var now = Now.Ticks;
        changedValue = currentValue;
        remainNextToChargeTime = chargeCoolTime;
        newUpdateTime = now;

        if (currentValue < maxValue)
        {
            var elapsed = (now - latestUpdateTime) / (double)TimeSpan.TicksPerSecond;
            var charged = Math.Max(0, (long)(elapsed / chargeCoolTime));
            if (currentValue + charged > maxValue)
            {
                // The time spent at the maximum is lost. Kept, it would fill the resource again and again.
                changedValue = maxValue;
                remainNextToChargeTime = 0;
            }
            else
            {
                changedValue = currentValue + (int)charged;
                remainNextToChargeTime = chargeCoolTime - (int)((long)elapsed % chargeCoolTime);
                newUpdateTime = latestUpdateTime + charged * chargeCoolTime * TimeSpan.TicksPerSecond;
            }
        }

        if (changedValue - resourceToConsume < 0)
            return false;

        changedValue -= resourceToConsume;
        return true;
    }
}
