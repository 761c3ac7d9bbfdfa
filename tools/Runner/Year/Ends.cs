namespace Runner.Year;

/// <summary>
/// When the periods of one kind end, by the rule that everybody expects: each end counts once, however the clock is turned. One
/// that has given something, or after which somebody was here, doesn't come again.
/// </summary>
internal sealed class Ends(DateTime begin, Func<DateTime, DateTime> endAfter)
{
    private readonly HashSet<DateTime> past = [];
    private DateTime reached = begin;

    public bool Counts(DateTime midnight) => endAfter(midnight.AddTicks(-1)) == midnight && midnight > reached && !past.Contains(midnight);

    public void Give(DateTime end) => past.Add(end);

    /// <summary>Somebody is here.</summary>
    public void Reach(DateTime now)
    {
        for (var end = endAfter(reached); end <= now; end = endAfter(end))
        {
            if (endAfter(end) > now)
                past.Add(end);
        }

        reached = now;
    }
}
