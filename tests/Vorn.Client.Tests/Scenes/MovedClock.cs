using System.Diagnostics;

namespace Vorn.Client.Tests.Scenes;

/// <summary>A clock that begins when <see cref="Chance"/> says, goes on by itself, and can be put forward.</summary>
internal sealed class MovedClock : TimeProvider
{
    private readonly long start = Stopwatch.GetTimestamp();
    private TimeSpan ahead;

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

    public void Move(TimeSpan time) => ahead += time;

    public override DateTimeOffset GetUtcNow() => Chance.Start + Stopwatch.GetElapsedTime(start) + ahead;
}
