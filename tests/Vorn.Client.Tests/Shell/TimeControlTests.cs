/*
 * Tests how times are written and how the daily reset is told, with a clock that stands still
 * until a test sets it. The reset time is kept in the static TimeControl and counts against the
 * clock given to the client, so the constructor installs the clock before a test sets the seconds.
 */
using Vorn.Client.Framework;

namespace Vorn.Client.Tests.Shell;

public sealed class TimeControlTests : IDisposable
{
    private readonly ClientScreen client = new();
    private readonly SetClock clock = new();

    public TimeControlTests() => ClientScreen.SetClock(clock);

    public void Dispose() => client.Dispose();

    /// <summary>
    /// The first form names the largest unit alone: 90061 seconds are 1d 1h 1m 1s and give "1d".
    /// The second drops whole days, so 86400 starts again at zero.
    /// </summary>
    [Theory]
    [InlineData(59, "0m", "00:00:59")]
    [InlineData(3600, "1h", "01:00:00")]
    [InlineData(86400, "1d", "00:00:00")]
    [InlineData(90061, "1d", "01:01:01")] // the day is left out
    public void Short_times(int seconds, string dhm, string hms)
    {
        Assert.Equal(dhm, TimeControl.GetDHM(seconds));
        Assert.Equal(hms, TimeControl.GetHMS(seconds));
    }

    [Fact]
    public void Countdowns_are_silent_beyond_what_they_are_meant_for()
    {
        // The day counts in ticks, the week and the month in seconds. The limit itself still gives
        // a text; anything above gives null.
        Assert.Equal("00:00:00", TimeControl.GetResetCountDownDay(TimeSpan.TicksPerDay));
        Assert.Null(TimeControl.GetResetCountDownDay(TimeSpan.TicksPerDay + TimeSpan.TicksPerSecond));
        Assert.Equal("07d 00h 00m", TimeControl.GetResetCountDownWeek(TimeControl.WEEK));
        Assert.Null(TimeControl.GetResetCountDownWeek(TimeControl.WEEK + 1));
        Assert.Null(TimeControl.GetResetCountDownMonth(TimeControl.MONTH + 1));
        Assert.Equal("2021/3/5", TimeControl.GetYMD(new DateTime(2021, 3, 5).Ticks));
    }

    [Theory]
    [InlineData(SceneType.MainScene)]
    [InlineData(SceneType.ClanWarLobbyScene)]
    public void The_daily_reset_sends_the_lobby_back_to_the_start_once(SceneType atMidnight)
    {
        TimeControl.SetContentsResetSeconds(10);
        clock.Now += TimeSpan.FromSeconds(1.5);
        // 10 - 1.5 = 8.5 seconds are left, rounded up to 9.
        Assert.Equal(9, TimeControl.GetContentsResetSeconds());

        JinterSceneManager.SetCurrentScene(atMidnight);
        TimeControl.ResetCountDown();
        Assert.Equal(0, JinterUIManager.PopupCount);
        // 10.5 seconds have now passed, so the reset is due. In the main scene it is told at once,
        // elsewhere it has to wait.
        clock.Now += TimeSpan.FromSeconds(9);
        TimeControl.ResetCountDown();
        Assert.Equal(atMidnight == SceneType.MainScene ? 1 : 0, JinterUIManager.PopupCount);

        JinterSceneManager.SetCurrentScene(SceneType.MainScene);
        // Back in the main scene the waiting notice appears. Where it was already told, neither of
        // the two calls may add a second one.
        TimeControl.ResetCountDown();
        TimeControl.ResetCountDown();
        Assert.Equal(1, JinterUIManager.PopupCount);
    }

    private sealed class SetClock : TimeProvider
    {
        public DateTimeOffset Now { get; set; } = new(2026, 3, 29, 0, 30, 0, TimeSpan.Zero);

        public override DateTimeOffset GetUtcNow() => Now;
    }
}
