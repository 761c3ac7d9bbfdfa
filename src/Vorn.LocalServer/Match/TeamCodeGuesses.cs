/*
 * Keeps, per nickname, the times of recent wrong guesses in a sliding one-minute window, which
 * MayTry trims and AddWrong fills.
 */
namespace Vorn.LocalServer.Match;

/// <summary>A team code is six digits, which is few: whoever keeps trying has to wait.</summary>
internal sealed class TeamCodeGuesses(TimeProvider clock)
{
    private const int Most = 5;

    private static readonly TimeSpan Period = TimeSpan.FromMinutes(1);

    private readonly Dictionary<string, Queue<DateTimeOffset>> wrong = [];

    public bool MayTry(string nickname)
    {
        if (!wrong.TryGetValue(nickname, out var times))
            return true;

        while (times.TryPeek(out var first) && clock.GetUtcNow() - first > Period)
            times.Dequeue();
        return times.Count < Most;
    }

    public void AddWrong(string nickname)
    {
        if (!wrong.TryGetValue(nickname, out var times))
            wrong.Add(nickname, times = []);
        // Times past the limit aren't stored, so they don't lengthen the wait. Only MayTry drops
        // old ones, so it must be called first.
        if (times.Count < Most)
            times.Enqueue(clock.GetUtcNow());
    }
}
