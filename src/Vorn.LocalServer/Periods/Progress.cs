namespace Vorn.LocalServer.Periods;

/// <summary>How far a kind of period has come, whichever way the clock was turned. <see cref="Timetable"/> has the rule.</summary>
/// <param name="Reached">Everything up to here has ended.</param>
/// <param name="Passed">Ends that don't count again.</param>
/// <param name="Unseen">How many ends in a row nobody was here after.</param>
internal sealed record Progress(DateTime Reached, List<DateTime> Passed, int Unseen = 0)
{
    private const int EndsToRemember = 100;

    public Progress Remember(DateTime end) =>
        Passed.Contains(end) ? this : this with { Passed = [.. Passed.TakeLast(EndsToRemember - 1), end] };

    /// <summary>After the clock was turned back: the period in which somebody was until now doesn't begin again.</summary>
    public Progress TurnBack(Func<DateTime, DateTime> endAfter, DateTime now)
    {
        var last = now;
        for (var end = endAfter(now); end <= Reached; end = endAfter(end))
            last = end;
        return Remember(last) with { Reached = now };
    }
}
