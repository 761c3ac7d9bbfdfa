using Vorn.Engine;

namespace Vorn.Client.Tests;

/// <summary>The player's clock while there are no servers: it goes with the frames.</summary>
internal sealed class ScreenClock(FrameClocks clocks) : TimeProvider
{
    private static readonly DateTimeOffset Start = new(2030, 1, 1, 12, 0, 0, TimeSpan.Zero);

    /// <summary>Somebody has set it, or the computer has slept.</summary>
    public TimeSpan Leap { get; set; }

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override DateTimeOffset GetUtcNow() => Start.AddTicks(GetTimestamp()) + Leap;

    public override long GetTimestamp() => (long)(clocks.UnscaledTime * TimestampFrequency);
}
