namespace Vorn.LocalServer;

/// <summary>Codes that people type can be found by trying, unless whoever tries too often has to wait. Of each kind of code for itself.</summary>
internal sealed class Guesses(TimeProvider clock)
{
    private const int Most = 5;

    private static readonly TimeSpan Period = TimeSpan.FromMinutes(1);

    private readonly Dictionary<string, Queue<DateTimeOffset>> wrong = [];

    /// <param name="guesser">The kind of code and who tries.</param>
    public bool MayTry(string guesser)
    {
        lock (wrong)
        {
            if (!wrong.TryGetValue(guesser, out var times))
                return true;

            while (times.TryPeek(out var first) && (clock.GetUtcNow() - first).Duration() > Period)
                times.Dequeue();
            return times.Count < Most;
        }
    }

    public void AddWrong(string guesser)
    {
        lock (wrong)
        {
            if (!wrong.TryGetValue(guesser, out var times))
                wrong.Add(guesser, times = []);
            if (times.Count < Most)
                times.Enqueue(clock.GetUtcNow());
        }
    }
}
