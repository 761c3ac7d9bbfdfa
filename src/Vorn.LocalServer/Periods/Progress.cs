namespace Vorn.LocalServer.Periods;

/// <summary>How far a kind of period has come, whichever way the clock was turned. <see cref="Timetable"/> has the rule.</summary>
/// <param name="Reached">Everything up to here has ended.</param>
/// <param name="Passed">Ends that don't count again.</param>
internal sealed record Progress(DateTime Reached, List<DateTime> Passed)
{
    private const int EndsToRemember = 100;

    public Progress Remember(DateTime end) =>
        Passed.Contains(end) ? this : this with { Passed = [.. Passed.TakeLast(EndsToRemember - 1), end] };

    /// <summary>After the clock was turned back: the period in which somebody was until now doesn't begin again.</summary>
    public Progress TurnBack(Func<DateTime, DateTime> endAfter, DateTime now) => RememberLast(endAfter, now, Reached) with { Reached = now };

    /// <summary>Whether an end lies behind that counts.</summary>
    public bool IsOver(Func<DateTime, DateTime> endAfter, DateTime now)
    {
        for (var end = endAfter(Reached); end <= now; end = endAfter(end))
        {
            if (!Passed.Contains(end))
                return true;
        }

        return false;
    }

    /// <summary>The period that is running now, with all before it ended.</summary>
    public Progress Begin(Func<DateTime, DateTime> endAfter, DateTime now) => RememberLast(endAfter, Reached, now) with { Reached = now };

    private Progress RememberLast(Func<DateTime, DateTime> endAfter, DateTime after, DateTime until)
    {
        var last = after;
        for (var end = endAfter(after); end <= until; end = endAfter(end))
            last = end;
        return last == after ? this : Remember(last);
    }
}
