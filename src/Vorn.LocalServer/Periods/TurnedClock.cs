using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Periods;

/// <summary>
/// Computers' clocks are wrong at times. Here, at each contact, what runs out for a player gets the time that it has by today's clock, so that nothing needs a
/// guard of its own.
/// </summary>
/// <remarks>
/// Today's clock counts as right. So do those of earlier visits, as many as can be, as long as time goes on from one to the next: a visit that doesn't fit in
/// was made by a clock that was ahead or behind. What began there counts from the next visit that fits. Nothing is forgotten by that: when a clock that was
/// behind is right again, all is as it had been.
/// </remarks>
internal sealed class TurnedClock(TimeProvider clock)
{
    private const int VisitsToRemember = 50;

    private static readonly TimeSpan LengthOfVisit = TimeSpan.FromHours(1);

    public void Follow(Player player)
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

        while (visits.Count > VisitsToRemember)
            Forget(visits, terms);
    }

    /// <summary>The places of the visits whose clocks were right if the last one is: the longest row in which time goes on.</summary>
    private static List<int> FindRight(List<DateTimeOffset> visits)
    {
        var rows = new List<List<int>>();
        for (var i = 0; i < visits.Count; i++)
        {
            var before = rows.Where((_, earlier) => visits[earlier] <= visits[i]).MaxBy(static row => row.Count);
            rows.Add([.. before ?? [], i]);
        }

        return rows[^1];
    }

    private static void Forget(List<DateTimeOffset> visits, List<Term> terms)
    {
        visits.RemoveAt(0);
        foreach (var term in terms)
        {
            if (term.Visit == 0)
                term.Begun = term.Start;
            term.Visit = Math.Max(-1, term.Visit!.Value - 1);
        }
    }
}
