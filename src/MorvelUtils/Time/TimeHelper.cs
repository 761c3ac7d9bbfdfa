namespace MorvelUtils.Time;

/// <summary>
/// Dates as seconds since 1970. A local time counts from 1970-01-01 00:00 on the local clock, so it keeps its reading
/// and never meets a time zone.
/// </summary>
public static class TimeHelper
{
    private const long SecondToTick = 10_000_000;

    private static readonly DateTime UtcEpoch = new(1970, 1, 1, 0, 0, 0, DateTimeKind.Utc);
    private static readonly DateTime LocalEpoch = new(1970, 1, 1, 0, 0, 0, DateTimeKind.Local);

    public static DateTime UnixTimeToDateTime(long time, DateTimeKind kind) =>
        (kind == DateTimeKind.Utc ? UtcEpoch : LocalEpoch).AddSeconds(time);

    public static long DateTimeToUnixTime(DateTime datetime) =>
        GetSecondFromTick((datetime - (datetime.Kind == DateTimeKind.Utc ? UtcEpoch : LocalEpoch)).Ticks);

    /// <summary>Milliseconds on the local clock since the year 1.</summary>
    public static long GetCurrentMsec() => DateTime.Now.Ticks / 10_000;

    public static long GetSecondFromTick(long tick) => tick / SecondToTick;

    public static long GetTickFromSecond(long time) => unchecked(time * SecondToTick);
}
