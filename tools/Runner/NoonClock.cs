using System.Diagnostics;
using ClientDataContainer;
using Vorn.Client;

namespace Runner;

/// <summary>
/// Goes on from the noon of the last Wednesday. Whoever clicks through the game finds the same there at every hour: no match of the
/// tournament begins, and no midnight asks to log in again. It is never ahead, so that the player can go on with the real clock.
/// </summary>
internal sealed class NoonClock : TimeProvider
{
    private readonly long begun = Stopwatch.GetTimestamp();
    private readonly DateTimeOffset noon = FindNoon(System.GetUtcNow());

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

    public override DateTimeOffset GetUtcNow() => noon + Stopwatch.GetElapsedTime(begun);

    /// <summary>The client goes by it, too.</summary>
    public static NoonClock Start()
    {
        var clock = new NoonClock();
        TimeControl.Clock = ResourceCalculator.Clock = clock;
        return clock;
    }

    private static DateTimeOffset FindNoon(DateTimeOffset now)
    {
        var yesterday = new DateTimeOffset(now.Date.AddDays(-1), TimeSpan.Zero);
        return yesterday.AddDays(-(((int)yesterday.DayOfWeek - (int)DayOfWeek.Wednesday + 7) % 7)).AddHours(12);
    }
}
