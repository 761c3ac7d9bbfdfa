namespace Runner.Year;

/// <summary>
/// When the periods of one kind end, by the rule that everybody expects: each end counts once, however the clock is turned. One
/// that has given something, or after which somebody was here, doesn't come again, nor does any when a clock that was behind is right again.
/// </summary>
internal sealed class Ends(Func<DateTime, DateTime> beginOf)
{
    private const int EndsToRemember = 100; // whoever has seen one by a clock that was far ahead has it again when its time comes

    private readonly List<DateTime> past = [];
    private DateTime reached = DateTime.UnixEpoch;
    private DateTime former = DateTime.UnixEpoch;

    /// <param name="now">To which the clock goes at once.</param>
    public bool Counts(DateTime midnight, DateTime now) => IsAhead(midnight, now) && !past.Contains(midnight);

    /// <summary>Whether it ends on the way there, for the first time or again.</summary>
    public bool IsAhead(DateTime midnight, DateTime now) =>
        midnight > (former <= now && beginOf(former.AddTicks(-1)) > reached ? former : reached) && midnight == beginOf(midnight);

    public void Give(DateTime end)
    {
        if (past.Contains(end))
            return;

        past.Add(end);
        if (past.Count > EndsToRemember)
            past.RemoveAt(0);
    }

    /// <summary>Somebody is here.</summary>
    public void Reach(DateTime now)
    {
        if (now < beginOf(reached))
            former = beginOf(reached);
        reached = now;
        Give(beginOf(now));
    }
}
