namespace Runner.Year;

/// <summary>
/// When the periods of one kind end, by the rule that everybody expects: each end counts once, however the clock is turned. One
/// that has given something, or after which somebody was here, doesn't come again.
/// </summary>
internal sealed class Ends(Func<DateTime, DateTime> beginOf)
{
    private readonly HashSet<DateTime> past = [];
    private DateTime reached;

    public bool Counts(DateTime midnight) => midnight > reached && midnight == beginOf(midnight) && !past.Contains(midnight);

    public void Give(DateTime end) => past.Add(end);

    /// <summary>Somebody is here.</summary>
    public void Reach(DateTime now)
    {
        reached = now;
        past.Add(beginOf(now));
    }
}
