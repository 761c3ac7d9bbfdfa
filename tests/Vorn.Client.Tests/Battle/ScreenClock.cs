using Vorn.Engine;

namespace Vorn.Client.Tests.Battle;

/// <summary>Games wait between their rounds in the time of the frames.</summary>
internal sealed class ScreenClock(FrameClocks clocks) : TimeProvider
{
    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

    public override DateTimeOffset GetUtcNow() => new(clocks.UtcNow);
}
