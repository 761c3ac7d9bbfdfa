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
    private DateTime former;

    /// <summary>Of those that pass at once only the first and the last count: nobody had a part in the seasons between them.</summary>
    public bool HasSeasons { get; init; }

    /// <param name="now">To which the clock goes at once.</param>
    public bool Counts(DateTime midnight, DateTime now)
    {
        var begin = reached < former && former <= now ? former : reached;
        return midnight > begin && midnight == beginOf(midnight) && !past.Contains(midnight)
            && (!HasSeasons || beginOf(midnight.AddTicks(-1)) <= begin || midnight == beginOf(now));
    }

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
