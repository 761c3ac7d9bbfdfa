namespace Runner.Year;

/// <summary>
/// When the periods of one kind end, by the rule that everybody expects: each end counts once, however the clock is turned. One
/// that has given something, or after which somebody was here, doesn't come again.
/// </summary>
internal sealed class Ends(DateTime begin, Func<DateTime, DateTime> endAfter)
{
    private readonly HashSet<DateTime> past = [];
    private DateTime reached = begin;

    /// <summary>Those that count on the way from the last moment at which somebody was here.</summary>
    public IEnumerable<DateTime> Until(DateTime now)
    {
        for (var end = endAfter(reached); end <= now; end = endAfter(end))
        {
            if (!past.Contains(end))
                yield return end;
        }
    }

    /// <summary>Somebody is here.</summary>
    public void Reach(DateTime now, IEnumerable<DateTime> given)
    {
        past.UnionWith(given);
        for (var end = endAfter(reached); end <= now; end = endAfter(end))
        {
            if (endAfter(end) > now)
                past.Add(end);
        }

        reached = now;
    }
}
