namespace Vorn.LocalServer.Periods;

/// <summary>How far a kind of period has come, whichever way the clock was turned. <see cref="Timetable"/> has the rule.</summary>
/// <param name="Reached">The last end.</param>
/// <param name="Passed">Ends that don't count again.</param>
/// <param name="Unseen">How many ends in a row nobody was here after.</param>
/// <param name="Former">The last end before the clock was turned back.</param>
internal sealed record Progress(DateTime Reached, List<DateTime> Passed, int Unseen = 0, DateTime Former = default)
{
    private const int EndsToRemember = 100;

    public static Progress Begin(Func<DateTime, DateTime> endAfter, DateTime now) => new Progress(default, []).TurnBack(endAfter, now);

    public Progress Remember(DateTime end) =>
        Passed.Contains(end) ? this : this with { Passed = [.. Passed.TakeLast(EndsToRemember - 1), end] };

    /// <summary>Wherever the clock was turned to. The same as before when it just went on.</summary>
    public Progress Turn(Func<DateTime, DateTime> endAfter, DateTime now)
    {
        if (now < Reached)
            return TurnBack(endAfter, now) with { Former = Reached };
        return endAfter(Reached) < Former && Former <= now ? this with { Reached = Former } : this;
    }

    public static DateTime LastEnd(Func<DateTime, DateTime> endAfter, DateTime now)
    {
        var next = endAfter(now);
        var last = endAfter(now - (2 * (endAfter(next) - next)));
        while (endAfter(last) <= now)
            last = endAfter(last);
        return last;
    }

    /// <summary>The period in which somebody is now doesn't begin again.</summary>
    private Progress TurnBack(Func<DateTime, DateTime> endAfter, DateTime now)
    {
        var last = LastEnd(endAfter, now);
        return Remember(last) with { Reached = last };
    }
}
