/*
 * Drives a Timetable with two periods, a week and a day, over a real database in a temporary
 * folder and a clock that is moved by hand. Start hangs the timetable into Database.Beginning, so
 * an empty transaction is enough to make it look at the clock and run the ends that are due. Each
 * end writes itself into the diary, which the tests compare with what they expect. The diary's
 * switches make the day give something or fail. Calling Start again replaces the timetable but
 * keeps database, clock and diary, so the new one has only stored knowledge.
 */
using MorvelUtils.Log;
using MorvelUtils.Math;
using Vorn.Client;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Periods;
using Vorn.LocalServer.Storage;

namespace Vorn.LocalServer.Tests;

/// <summary>
/// xUnit creates a new instance for every test and every row, so each begins with its own folder,
/// clock and diary.
/// </summary>
public sealed class TimetableTests : IAsyncDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("time");
    private readonly TestClock clock = new();
    private readonly Diary diary = new();
    private readonly Components components;

    public TimetableTests()
    {
        JsonLoader.InitializeJsonData();
        var settings = new LocalServerSettings { DataFolder = folder.FullName, Clock = clock };
        components = new Components(
            (typeof(LocalServerSettings), settings), (typeof(TimeProvider), clock), (typeof(IRandomGenerator), new RandomGenerator()), (typeof(Diary), diary));
        Start();
    }

    public async ValueTask DisposeAsync()
    {
        // The components go first, so that the database no longer uses the folder when it is
        // deleted.
        await components.DisposeAsync();
        folder.Delete(recursive: true);
    }

    /// <summary>
    /// Each step turns the clock by some days, and names those that end then. It begins on the 4th of March at noon. Killing the servers in between
    /// changes nothing.
    /// </summary>
    [Theory]
    [InlineData(false, "1: 5|0.4:|1: 6|3: 7 8 9")]
    [InlineData(false, "1: 5|-1:|1:|1: 6")] // somebody was there
    [InlineData(false, "3: 5 6 7|-1:|-1:|1:|1:|1: 8")] // on each of them by now
    [InlineData(false, "-1:|1:|1: 5")]
    [InlineData(false, "0.51: 5|-0.04:|0.04:|0.97:|0.04: 6")] // summer time ends at midnight
    [InlineData(false, "3: 5 6 7|-3:|1: 5|1: 6|1:|1: 8")] // nobody was there on the first two
    [InlineData(true, "3: 5 6 7|-3:|1:|1:|1:|1: 8")] // but they had something to give
    [InlineData(false, "-10:|1: 23|1: 24|9: 5|1: 6")] // the days until the 4th had been before
    [InlineData(false, "1: 5|-9000:|9000:|1: 6")] // without a battery
    public void Each_end_counts_once_however_the_clock_is_turned(bool gives, string steps)
    {
        diary.Gives = gives;
        // Traced for "3: 5 6 7|-3:|1: 5|1: 6|1:|1: 8": three days from noon of the 4th pass the
        // midnights of the 5th, 6th and 7th. After the way back, the 5th and 6th count again,
        // since they gave nothing and no step had stopped there. The 7th had a visit and does not.
        foreach (var step in steps.Split('|'))
        {
            var (days, ends) = step.Split(':') is [var turn, var expected] ? (double.Parse(turn, System.Globalization.CultureInfo.InvariantCulture), expected.Trim()) : default;
            Start();
            clock.Move(TimeSpan.FromDays(days));
            diary.Ends.Clear();
            components.Get<Database>().Transact(static () => { });
            // The second transaction at the same moment must add nothing; an end that ran twice
            // would show up twice in the diary.
            components.Get<Database>().Transact(static () => { });
            Assert.Equal((step, ends), (step, string.Join(' ', diary.Ends.Where(static end => end.Period == "day").Select(static end => end.Moment.Day))));
        }
    }

    [Fact]
    public void After_an_absence_all_ends_come_in_order_and_the_first_one_after_years_still_does()
    {
        clock.Move(TimeSpan.FromDays(12));
        components.Get<Database>().Transact(static () => { });
        // "week" sorts after "day", so the descending order expects the week before the day where
        // both end at the same midnight.
        Assert.Equal(diary.Ends.OrderBy(static end => end.Moment).ThenByDescending(static end => end.Period), diary.Ends); // the week first
        Assert.Equal((12, 2), (diary.Ends.Count(static end => end.Period == "day"), diary.Ends.Count(static end => end.Period == "week")));

        diary.Ends.Clear();
        clock.Move(TimeSpan.FromDays(3000));
        components.Get<Database>().Transact(static () => { });
        // The 16th was the last end before the diary was cleared, so the 17th is the first one
        // missed.
        Assert.Equal(new DateTime(2026, 3, 17), diary.Ends[0].Moment);
        Assert.Equal(32, diary.Ends.Count); // the first and the last eight of each
        Assert.Equal(clock.GetLocalNow().Date, diary.Ends[^1].Moment);
    }

    [Fact]
    public void An_end_that_fails_leaves_nothing_behind_stops_nobody_and_is_tried_again()
    {
        using var log = LogCapture.Start();
        var database = components.Get<Database>();
        diary.Fails = true;
        // The second number counts the failures logged so far. The first try is at midnight; 59
        // seconds later there is none, after the full minute the second. An hour back no end is
        // due, and on return the third try comes at once.
        foreach (var (seconds, tries) in ((int, int)[])[(12 * 3600, 1), (59, 1), (1, 2), (-3600, 2), (3600, 3)]) // the clock that is turned back doesn't make it wait
        {
            clock.Move(TimeSpan.FromSeconds(seconds));
            // The caller's own transaction still gives its result, although the end before it has
            // failed.
            Assert.Equal(7, database.Transact(static () => 7));
            Assert.Equal((seconds, tries), (seconds, log.Lines.Count(static line => line.Line.Contains("day cannot end", StringComparison.Ordinal))));
        }

        // The day saves its trace before it throws, so a missing trace shows that the failed end
        // was undone.
        Assert.False(database.Transact(() => components.Get<DocumentStore>().Exists("traces/5")));
        clock.Move(TimeSpan.FromDays(5)); // over the end of a week
        database.Transact(static () => { });
        Assert.Equal("week", Assert.Single(diary.Ends).Period);

        diary.Fails = false;
        clock.Move(TimeSpan.FromMinutes(1));
        Assert.True(database.Transact(() => components.Get<DocumentStore>().Exists("traces/5")));
        Assert.Equal([5, 6, 7, 8, 9, 10], diary.Ends.Skip(1).Select(static end => end.Moment.Day));
    }

    [Fact]
    public void One_that_cannot_begin_holds_up_no_other()
    {
        using var log = LogCapture.Start();
        // '0' is the character right after '/', so all names that start with "time/" sort between
        // these two. Without them the next timetable has to begin its periods anew, and the day's
        // Begin throws.
        components.Get<Database>().Transact(() => components.Get<DocumentStore>().Forget("time/", "time0"));
        diary.Fails = true;
        Start();
        clock.Move(TimeSpan.FromDays(5));
        components.Get<Database>().Transact(static () => { });
        Assert.Equal("week", Assert.Single(diary.Ends).Period);

        diary.Fails = false;
        clock.Move(TimeSpan.FromDays(1));
        components.Get<Database>().Transact(static () => { });
        clock.Move(TimeSpan.FromDays(1));
        components.Get<Database>().Transact(static () => { });
        // The day could begin only on the 10th. What ended before that is not made up for, so the
        // 11th is its first end.
        Assert.Equal([11], diary.Ends.Skip(1).Select(static end => end.Moment.Day));
    }

    /// <summary>It is tried every minute, and there are many periods.</summary>
    [Fact]
    public void A_disk_that_refuses_is_told_of_once_each_time()
    {
        using var log = LogCapture.Start();
        for (var time = 1; time <= 2; time++)
        {
            Lock(true);
            // Seven days make both periods due, and three tries follow, yet each round may add
            // only one line to the log.
            clock.Move(TimeSpan.FromDays(7));
            for (var minute = 0; minute < 3; minute++)
            {
                components.Get<Database>().Beginning!();
                clock.Move(TimeSpan.FromMinutes(1));
            }

            Assert.Equal(time, log.Lines.Count);
            Lock(false);
            // A try that succeeds ends the trouble, so the refusal in the next round is told of
            // again.
            components.Get<Database>().Beginning!();
        }

        void Lock(bool isLocked) => components.Get<Database>().Execute($"PRAGMA query_only = {isLocked}");
    }

    /// <summary>As after a kill: it knows only what is stored.</summary>
    private void Start()
    {
        var database = components.Get<Database>();
        var timetable = new Timetable(components, database, components.Get<DocumentStore>(), clock) { Periods = () => [Week(), Day()] };
        database.Beginning = timetable.GoOn;
        // Lets the new timetable take up its periods at the present time, before a test moves the
        // clock.
        database.Transact(static () => { });
    }

    private sealed class Diary
    {
        public List<(string Period, DateTime Moment)> Ends { get; } = [];

        /// <summary>
        /// What the end of a day returns. An end that gave something is not repeated when the clock
        /// comes by again; the week always returns false.
        /// </summary>
        public bool Gives { get; set; }

        /// <summary>The end of a day.</summary>
        public bool Fails { get; set; }
    }

    private Period Week() => new("week", ResetTimes.WeekAfter, moment =>
    {
        diary.Ends.Add(("week", moment));
        return false;
    });

    private Period Day() => new("day", ResetTimes.DayAfter, moment =>
    {
        components.Get<DocumentStore>().Save("traces/" + moment.Day, "there");
        if (diary.Fails)
            throw new InvalidOperationException("no day ends");

        diary.Ends.Add(("day", moment));
        return diary.Gives;
    })
    {
        // Runs when the day has nothing stored to go on from. The constructor's Start gets past
        // it, as Fails is still false then.
        Begin = () =>
        {
            if (diary.Fails)
                throw new InvalidOperationException("no day begins");
        },
    };
}
