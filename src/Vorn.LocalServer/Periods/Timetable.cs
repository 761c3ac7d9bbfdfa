using MorvelUtils.Log;
using Vorn.Client;
using Vorn.LocalServer.Residents;
using Vorn.LocalServer.Storage;
using Vorn.LocalServer.Wars;

namespace Vorn.LocalServer.Periods;

/// <summary>
/// The one place where the servers' time passes. Before any work on what is stored begins, everything that is due has ended, in
/// order of time: nobody needs to ask whether a day is over, and an absence changes nothing.
/// </summary>
/// <remarks>
/// Clocks are turned, by people and by themselves. Each end counts once, whichever way the clock goes: one that has rewarded
/// somebody, or after which somebody was here, is passed over when it comes again. What is earned meanwhile counts for the next
/// one. So nothing is given twice, nothing is lost, and nobody waits until a clock that was wrong is right again.
/// </remarks>
internal sealed class Timetable(Components components, Database database, DocumentStore documents, TimeProvider clock)
{
    private const int EndsToRemember = 100;
    private const int MostEndsInARow = 100;

    private static readonly TimeSpan TimeToRetry = TimeSpan.FromMinutes(1);

    // What ends at the same moment ends in this order.
    private static readonly Type[] Order =
    [
        typeof(ClanWarDay),
        typeof(RankingWarDay),
        typeof(ResidentsDay), // last: they play in the new periods already
    ];

    private Course[]? courses;

    // Between the two there is nothing to do.
    private DateTime reached = DateTime.MaxValue;
    private DateTime due;

    private bool isPassing;

    /// <summary>Ends what is due. Quick when there is nothing.</summary>
    public void GoOn()
    {
        var now = clock.GetLocalNow().DateTime;
        if ((now >= reached && now < due) || isPassing || !JsonLoader.IsJsonLoaded) // nobody has asked for anything yet that needs the tables
            return;

        isPassing = true;
        try
        {
            courses ??= database.Transact(() => Array.ConvertAll(Order, type => Find((IPeriod)components.Make(type), now)));
            foreach (var course in courses.Where(course => now < course.State.Reached))
                TurnBack(course, now);
            while (courses.MinBy(static course => course.Due) is { } next && next.Due <= now)
                End(next, now);
            reached = courses.Max(static course => course.State.Reached);
            due = courses.Min(static course => course.Due);
        }
        catch (Exception error) // keeps nobody from playing
        {
            Log.Error($"the servers' time cannot go on: {error}");
        }
        finally
        {
            isPassing = false;
        }
    }

    private Course Find(IPeriod period, DateTime now)
    {
        var name = "time/" + period.Name;
        var state = documents.Find<State>(name);
        if (state is null)
            documents.Save(name, state = new State(now, []));
        return new Course(period, name, documents, state);
    }

    private void End(Course course, DateTime now)
    {
        var moment = course.NextEnd;
        try
        {
            course.State = database.Transact(() =>
            {
                var hasGiven = !course.State.Passed.Contains(moment) && course.Period.End(moment);
                var following = course.Period.EndAfter(moment);
                var earliest = now - (MostEndsInARow * (following - moment)); // nobody had a part in what went by in so long an absence
                var state = course.State with { Reached = moment > earliest ? moment : earliest };
                return course.Save(hasGiven || following > now ? state.Remember(moment) : state);
            });
            course.RetryAt = null;
        }
        catch (Exception error)
        {
            Log.Error($"{course.Period.Name} cannot end: {error}");
            course.RetryAt = now + TimeToRetry;
        }
    }

    private void TurnBack(Course course, DateTime now)
    {
        // The period in which somebody was until now doesn't begin again.
        var latest = now;
        for (var end = course.Period.EndAfter(now); end <= course.State.Reached; end = course.Period.EndAfter(end))
            latest = end;
        course.State = database.Transact(() => course.Save(course.State.Remember(latest) with { Reached = now }));
        course.RetryAt = null;
    }

    /// <param name="Reached">Everything up to here has ended.</param>
    /// <param name="Passed">Ends that don't count again.</param>
    private sealed record State(DateTime Reached, List<DateTime> Passed)
    {
        public State Remember(DateTime moment) =>
            Passed.Contains(moment) ? this : this with { Passed = [.. Passed.TakeLast(EndsToRemember - 1), moment] };
    }

    /// <summary>A kind of period, and how far it has come.</summary>
    private sealed class Course(IPeriod period, string document, DocumentStore documents, State state)
    {
        public IPeriod Period => period;

        public State State { get; set; } = state;

        /// <summary>Set when the next end has failed.</summary>
        public DateTime? RetryAt { get; set; }

        public DateTime NextEnd => period.EndAfter(State.Reached);

        public DateTime Due => RetryAt ?? NextEnd;

        public State Save(State changed)
        {
            documents.Save(document, changed);
            return changed;
        }
    }
}
