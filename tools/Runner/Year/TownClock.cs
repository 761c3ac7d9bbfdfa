namespace Runner.Year;

/// <summary>Stands still until it is turned, forward or back.</summary>
internal sealed class TownClock(DateTimeOffset begin, TimeZoneInfo zone) : TimeProvider
{
    private DateTimeOffset now = begin;

    public override TimeZoneInfo LocalTimeZone => zone;

    /// <summary>What people read on it.</summary>
    public DateTime Local => GetLocalNow().DateTime;

    public override DateTimeOffset GetUtcNow() => now;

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

    /// <summary>Summer time from March to October. Where it changes at midnight, one day has no beginning and another has two.</summary>
    public static TimeZoneInfo MakeZone(int hourOfChange)
    {
        var time = DateTime.MinValue.AddHours(hourOfChange);
        var summer = TimeZoneInfo.AdjustmentRule.CreateAdjustmentRule(
            DateTime.MinValue.Date, DateTime.MaxValue.Date, TimeSpan.FromHours(1),
            TimeZoneInfo.TransitionTime.CreateFloatingDateRule(time, 3, 5, DayOfWeek.Sunday),
            TimeZoneInfo.TransitionTime.CreateFloatingDateRule(time, 10, 5, DayOfWeek.Sunday));
        return TimeZoneInfo.CreateCustomTimeZone("town", TimeSpan.FromHours(1), "town", "town", "town", [summer]);
    }
}
