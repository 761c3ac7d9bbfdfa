using Microsoft.Data.Sqlite;
using MorvelUtils.Log;
using Vorn.Client;
using Vorn.LocalServer.Storage;

namespace Vorn.LocalServer.Periods;

/// <summary>
/// The one place where the servers' time passes. Before any work on what is stored begins, everything that is due has ended, in
/// order of time: nobody needs to ask whether a day is over, and an absence changes nothing.
/// </summary>
/// <remarks>
/// Clocks are turned, by people and by themselves. Each end counts once, whichever way the clock goes: one that has rewarded
/// somebody, or after which somebody was here, is passed over when it comes again. What is earned meanwhile counts for the next
/// one. So nothing is given twice, nothing is lost, and nobody waits until a clock that was ahead is right again. One that was behind
/// for a while, as after its battery has died, changes nothing: it goes on from where it had been.
/// <para>
/// What belongs to a day without ending with it is kept under its date instead: the quests and offers of a player, which
/// <see cref="Economy.DailyReset"/> brings with the first login, and the matches of the tournament.
/// </para>
/// </remarks>
internal sealed class Timetable(Components components, Database database, DocumentStore documents, TimeProvider clock)
{
    private const int EndsOfAbsence = 8; // so many at its beginning and at its end: nobody had a part in the others

    private static readonly TimeSpan TimeToRetry = TimeSpan.FromMinutes(1);

    private readonly LastingTrouble diskTrouble = new();
    private Course[]? courses;

    // Between the two there is nothing to do.
    private DateTime reached = DateTime.MaxValue;
    private DateTime due;

    private bool isPassing;

    internal Func<Period[]> Periods { get; init; } = () => components.Get<Almanac>().Periods;

    /// <summary>Ends what is due. Quick when there is nothing.</summary>
    public void GoOn()
    {
        var now = clock.GetLocalNow().DateTime;
        if ((now >= reached && now < due) || isPassing || !JsonLoader.IsJsonLoaded) // nobody has asked for anything yet that needs the tables
            return;

        isPassing = true;
        try
        {
            courses ??= database.Transact(() => Array.ConvertAll(Periods(), Find));
            foreach (var course in courses)
                Turn(course, now);
            while (courses.MinBy(static course => course.Due) is { } next && next.Due <= now)
                GoOn(next, now);
            reached = courses.Max(static course => course.KnownUntil);
            due = courses.Min(static course => course.Due);
            if (Array.TrueForAll(courses, static course => course.FailedAt is null))
                diskTrouble.End();
        }
        catch (Exception error) // keeps nobody from playing
        {
            Tell("the servers' time cannot go on", error);
            (reached, due) = (now, now + TimeToRetry);
        }
        finally
        {
            isPassing = false;
        }
    }

    private Course Find(Period period)
    {
        var name = "time/" + period.Name;
        return new Course(period, name, documents.Find<Progress>(name));
    }

    private void GoOn(Course course, DateTime now)
    {
        try
        {
            course.Progress = database.Transact(() => Save(course, course.Progress is null ? Begin(course.Period, now) : End(course.Period, course.Progress, now)));
            course.FailedAt = null;
        }
        catch (Exception error)
        {
            Tell($"{course.Period.Name} cannot end", error);
            course.FailedAt = now;
        }
    }

    private void Tell(string what, Exception error)
    {
        if (error is SqliteException refusal && Database.IsOfDisk(refusal))
            diskTrouble.Tell($"nothing can end or begin: {refusal.Message}"); // the same for all of them
        else
            Log.Error($"{what}: {error}");
    }

    private static Progress Begin(Period period, DateTime now)
    {
        period.Begin();
        return Progress.Begin(period.EndAfter, now);
    }

    private static Progress End(Period period, Progress progress, DateTime now)
    {
        var moment = period.EndAfter(progress.Reached);
        var hasGiven = (period.KnowsReceivers || !progress.Passed.Contains(moment)) && period.End(moment);
        var following = period.EndAfter(moment);
        var isSeen = following > now;
        progress = progress with { Reached = moment, Unseen = isSeen ? 0 : progress.Unseen + 1 };
        var next = Progress.LastEnd(period.EndAfter, now) - ((EndsOfAbsence - 1) * (following - moment));
        if (progress.Unseen >= EndsOfAbsence && next > following)
            progress = progress with { Reached = next.AddTicks(-1) };
        return hasGiven || isSeen ? progress.Remember(moment) : progress;
    }

    private void Turn(Course course, DateTime now)
    {
        if (now < course.FailedAt)
            course.FailedAt = null;
        if (course.Progress is { } progress && progress.Turn(course.Period.EndAfter, now) is var turned && turned != progress)
            course.Progress = database.Transact(() => Save(course, turned));
    }

    private Progress Save(Course course, Progress progress)
    {
        documents.Save(course.Document, progress);
        return progress;
    }

    /// <summary>A kind of period, and how far it has come.</summary>
    private sealed class Course(Period period, string document, Progress? progress)
    {
        public Period Period => period;

        public string Document => document;

        /// <summary>Null until the first period has begun.</summary>
        public Progress? Progress { get; set; } = progress;

        /// <summary>Set while the next step waits for another try.</summary>
        public DateTime? FailedAt { get; set; }

        public DateTime Due => FailedAt + TimeToRetry ?? (Progress is null ? DateTime.MinValue : period.EndAfter(Progress.Reached));

        /// <summary>Before this, the clock was turned back.</summary>
        public DateTime KnownUntil => FailedAt ?? Progress?.Reached ?? DateTime.MinValue;
    }
}
