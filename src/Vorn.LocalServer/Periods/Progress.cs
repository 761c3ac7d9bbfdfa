namespace Vorn.LocalServer.Periods;

/// <summary>How far a kind of period has come, whichever way the clock was turned. <see cref="Timetable"/> has the rule.</summary>
/// <param name="Reached">Everything up to here has ended.</param>
/// <param name="Passed">Ends that don't count again.</param>
/// <param name="Unseen">How many ends in a row nobody was here after.</param>
internal sealed record Progress(DateTime Reached, List<DateTime> Passed, int Unseen = 0)
{
    private const int EndsToRemember = 100;

    public static Progress Begin(Func<DateTime, DateTime> endAfter, DateTime now) => new Progress(now, []).TurnBack(endAfter, now);

    public Progress Remember(DateTime end) =>
        Passed.Contains(end) ? this : this with { Passed = [.. Passed.TakeLast(EndsToRemember - 1), end] };

    /// <summary>After the clock was turned back. Neither the period in which somebody was until now begins again, nor the one in which they are.</summary>
    public Progress TurnBack(Func<DateTime, DateTime> endAfter, DateTime now)
    {
        var next = endAfter(now);
        var before = now - (2 * (endAfter(next) - next));
        return RememberLast(endAfter, before, now).RememberLast(endAfter, now, Reached) with { Reached = now };
    }

    private Progress RememberLast(Func<DateTime, DateTime> endAfter, DateTime after, DateTime until)
    {
        var last = after;
        for (var end = endAfter(after); end <= until; end = endAfter(end))
            last = end;
        return last == after ? this : Remember(last);
    }
}
