using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Periods;

/// <summary>
/// Tells which of a player's visits were made with a wrong clock, and gives what runs out the time that it should have. Nothing else needs a guard for that.
/// </summary>
/// <remarks>
/// What the clock shows now counts as right. Of the earlier visits, those were made with a wrong clock that don't fit in with most others and with now: what
/// began there counts from the next visit that fits. It is judged anew each time, so when a clock that was behind is right again, all is as it had been.
/// </remarks>
internal sealed class VisitJudge(TimeProvider clock)
{
    private const int VisitsToRemember = 50;

    /// <summary>Whoever stays longer makes another one.</summary>
    private static readonly TimeSpan LengthOfVisit = TimeSpan.FromHours(1);

    private static readonly TimeSpan Month = TimeSpan.FromDays(30);

    /// <summary>At each contact, before anything asks how much time is left.</summary>
    public void Judge(Player player)
    {
        var (visits, now) = (player.Visits, clock.GetUtcNow());
        var terms = player.Terms.Where(static term => term.Begun != default).ToList();
        var last = terms.Select(static term => term.Start).Concat(visits.TakeLast(1)).DefaultIfEmpty().Max();
        if (visits.Count > 0 && now >= last && now < visits[^1] + LengthOfVisit)
            return;

        foreach (var term in terms)
            term.Visit ??= visits.Count - 1;
        if (now < last)
            visits.Add(last);
        visits.Add(now);

        var right = FindRight(visits);
        foreach (var term in terms)
        {
            var next = visits[right.Find(visit => visit > term.Visit)];
            var isRight = (term.Visit < 0 || right.Contains(term.Visit!.Value)) && term.Begun <= next;
            term.Until = (isRight ? term.Begun : next) + term.Length;
        }

        if (right.Count <= VisitsToRemember)
            return; // it may be now that the clock is wrong

        // The wrong ones first: without those before them nothing would show that they were wrong.
        foreach (var visit in Enumerable.Range(0, visits.Count).OrderBy(right.Contains).Take(visits.Count - VisitsToRemember).OrderDescending())
            Forget(visit, visits, terms);
    }

    /// <summary>
    /// The places of the visits that fit in with the last one: the longest row in which time goes on. A clock is wrong more often than somebody stays away
    /// for months, so a row that begins a month later is as good as one with a visit more.
    /// </summary>
    private static List<int> FindRight(List<DateTimeOffset> visits)
    {
        var rows = new List<List<int>>();
        for (var i = 0; i < visits.Count; i++)
        {
            var before = rows.Where((_, earlier) => visits[earlier] <= visits[i]).MaxBy(row => row.Count + ((visits[row[0]] - DateTimeOffset.MinValue) / Month));
            rows.Add([.. before ?? [], i]);
        }

        return rows[^1];
    }

    private static void Forget(int visit, List<DateTimeOffset> visits, List<Term> terms)
    {
        visits.RemoveAt(visit);
        foreach (var term in terms)
        {
            if (term.Visit == visit)
                term.Begun = term.Start;
            if (term.Visit >= visit)
                term.Visit--;
        }
    }
}
