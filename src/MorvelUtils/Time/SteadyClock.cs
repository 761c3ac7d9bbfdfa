namespace MorvelUtils.Time;

/// <summary>For waits and time limits. The device's clock can be set, and leaps when the computer has slept.</summary>
public sealed class SteadyClock(TimeProvider device) : TimeProvider
{
    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

    public override DateTimeOffset GetUtcNow() => DateTimeOffset.UnixEpoch + device.GetElapsedTime(0);
}
