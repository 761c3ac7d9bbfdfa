/*
 * Tests what is worked out from the current time: the limits of days, weeks and months, resources
 * that refill, and the days of a season. The clock is static, so the constructor stops it at a
 * known moment before each test and Dispose gives the system's back. A test that needs another
 * moment sets it before it calls the calculator.
 */
using Protocol.GameWebAndClient;

namespace ClientDataContainer.Tests;

[Collection(nameof(ResourceCalculator.Clock))] // the process has only one
public sealed class ResourceCalculatorTests : IDisposable
{
    private const int CoolTime = 600;

    private static readonly DateTime Start = new(2025, 3, 5, 14, 30, 0); // a Wednesday

    public ResourceCalculatorTests() => SetTime(Start);

    public void Dispose() => ResourceCalculator.Clock = TimeProvider.System;

    [Fact]
    public void Days_weeks_and_months_begin_at_midnight()
    {
        Assert.Equal(new DateTime(2025, 3, 5), ResourceCalculator.GetDayChangedTime());
        // The day ends with its last second, while the next week and month are given as their
        // first midnight.
        Assert.Equal(new DateTime(2025, 3, 5, 23, 59, 59), ResourceCalculator.GetNextDayChangeTime());
        Assert.Equal(new DateTime(2025, 3, 3), ResourceCalculator.GetWeekChangedTime());
        // Weeks begin on Monday, so Sunday the 9th still belongs to the 3rd.
        Assert.Equal(new DateTime(2025, 3, 3), ResourceCalculator.GetWeekChangedTime(new DateTime(2025, 3, 9))); // a Sunday
        Assert.Equal(new DateTime(2025, 3, 10), ResourceCalculator.GetNextWeekChangeTime());
        Assert.Equal(new DateTime(2025, 3, 1), ResourceCalculator.GetMonthChangedTime());
        Assert.Equal(new DateTime(2025, 4, 1), ResourceCalculator.GetNextMonthChangeTime());
        Assert.Equal(GameMode.PVEScarecrow, ResourceCalculator.GetGameModeOfToday());
    }

    [Theory]
    [InlineData(2, 1500, 1, true, 3, 300, 1200)] // two units came back, half of the third stays
    [InlineData(0, 100, 1, false, 0, 500, 0)]
    [InlineData(5, 1500, 1, true, 4, 600, 1500)] // at the maximum time does not count
    [InlineData(2, 60000, 1, true, 4, 0, 60000)] // nor does what is beyond it
    public void A_resource_comes_back_unit_by_unit(int current, int elapsed, int consumed, bool isEnough, int left, int toNext, int updatedAfter)
    {
        SetTime(Start.AddSeconds(elapsed));

        // In the first row 1500 seconds hold two units of 600 and a rest of 300: 2 + 2 - 1 = 3,
        // and the time of update moves on by 1200 only, which keeps the rest.
        var answer = ResourceCalculator.CheckUserChargeResource(current, consumed, Start.Ticks, CoolTime, 5, out var value, out var remaining, out var updated);

        Assert.Equal((isEnough, left, toNext), (answer, value, remaining));
        Assert.Equal(Start.AddSeconds(updatedAfter).Ticks, updated);
    }

    [Theory]
    [InlineData(-36, 132, TournamentPeriodType.Day, 1, 5)]
    [InlineData(-36, 132, TournamentPeriodType.Hour, 36, 132)]
    [InlineData(1, 132, TournamentPeriodType.Day, -1, 5)]
    [InlineData(2, 132, TournamentPeriodType.Month, -1, 5)]
    public void A_season_counts_its_days_from_its_start(int startsInHours, int hours, TournamentPeriodType period, int day, int lastDay)
    {
        var now = new DateTime(2026, 3, 10, 12, 0, 0);
        SetTime(now);
        var start = now.AddHours(startsInHours);

        // Days are full 24 hours counted from 0: 36 hours are day 1, and 132 hours end in day 5.
        // Before the start the day is -1.
        Assert.Equal((day, lastDay), TournamentInfo.GetDayAndEndDayIndex(start.Ticks, start.AddHours(hours).Ticks, period));
    }

    private static void SetTime(DateTime local) => ResourceCalculator.Clock = new StandingClock(local);

    private sealed class StandingClock(DateTime local) : TimeProvider
    {
        /// <summary>
        /// UTC has no offset and no summer time, so the calculator reads the very time a test has
        /// set, on any machine.
        /// </summary>
        public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

        public override DateTimeOffset GetUtcNow() => new(local, TimeSpan.Zero);
    }
}
