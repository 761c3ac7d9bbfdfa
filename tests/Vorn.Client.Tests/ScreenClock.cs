using Vorn.Engine;

namespace Vorn.Client.Tests;

/// <summary>The player's clock while there are no servers: it goes with the frames.</summary>
internal sealed class ScreenClock(FrameClocks clocks) : TimeProvider
{
    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

    public override DateTimeOffset GetUtcNow() => new(clocks.UtcNow);
}
