namespace Runner.Year;

/// <summary>Stands still until it is turned, forward or back.</summary>
internal sealed class TownClock(DateTimeOffset begin, TimeZoneInfo zone) : TimeProvider
{
    private DateTimeOffset now = begin;

    /// <summary>Raised each time that somebody looks.</summary>
    public event Action? Read;

    public override TimeZoneInfo LocalTimeZone => zone;

    /// <summary>What people read on it.</summary>
    public DateTime Local => GetLocalNow().DateTime;

    public override DateTimeOffset GetUtcNow()
    {
        Read?.Invoke();
        return now;
    }

    public void Turn(TimeSpan time) => now += time;

    /// <summary>To a time of day that may be left out or come twice, when summer time begins or ends: then to the hour after it, or to its first time.</summary>
    public void TurnTo(DateTime local)
    {
        if (zone.IsInvalidTime(local))
            local += TimeSpan.FromHours(1);
        var offset = zone.IsAmbiguousTime(local) ? zone.GetAmbiguousTimeOffsets(local).Max() : zone.GetUtcOffset(local);
        now = new DateTimeOffset(local, offset).ToUniversalTime();
    }

    public TownClock Copy() => new(now, zone);

    /// <summary>
    /// Somewhere in the world, with summer time from March to October, or from October to March. Where it changes at midnight, one day has no
    /// beginning and another has two.
    /// </summary>
    public static TimeZoneInfo MakeZone(Random random)
    {
        var time = DateTime.MinValue.AddHours(random.Next(4));
        var (begin, end) = random.Next(2) == 0 ? (3, 10) : (10, 3);
        var summer = TimeZoneInfo.AdjustmentRule.CreateAdjustmentRule(
            DateTime.MinValue.Date, DateTime.MaxValue.Date, TimeSpan.FromMinutes(30 * random.Next(1, 3)),
            TimeZoneInfo.TransitionTime.CreateFloatingDateRule(time, begin, 5, DayOfWeek.Sunday),
            TimeZoneInfo.TransitionTime.CreateFloatingDateRule(time, end, 5, DayOfWeek.Sunday));
        return TimeZoneInfo.CreateCustomTimeZone("town", TimeSpan.FromMinutes(30 * random.Next(-22, 26)), "town", "town", "town", [summer]);
    }
}
