using System.Diagnostics;

namespace Runner.Simulation;

/// <summary>Times one piece of work many times over on the calling thread.</summary>
internal static class Measurement
{
    private static readonly TimeSpan WarmUp = TimeSpan.FromSeconds(3);

    /// <param name="run">Gets the number of the run; says whether the run counts.</param>
    public static void Print(string name, int runs, Func<int, bool> run)
    {
        var warm = Stopwatch.StartNew();
        for (var i = 0; i < 30 || warm.Elapsed < WarmUp; i++) // until the code is compiled for good
            run(i);

        var times = new List<double>();
        var allocated = 0L;
        for (var i = 0; times.Count < runs; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            if (!run(i))
                continue;

            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            allocated += GC.GetAllocatedBytesForCurrentThread() - before;
        }

        times.Sort();
        Console.WriteLine($"{name}: {runs} runs, median {times[runs / 2]:0.00} ms, 95 of 100 below {times[runs * 95 / 100]:0.00} ms, longest {times[^1]:0.00} ms, {allocated / 1024.0 / runs:0} KB each");
    }
}
