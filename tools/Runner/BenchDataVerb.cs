/*
 * Loads all data tables ten times in one process and prints the time of the first load, the
 * typical later one and the memory still held.
 */
using System.Diagnostics;
using ClientDataContainer;
using MorvelUtils.Framework;

namespace Runner;

internal sealed class BenchDataVerb : IVerb
{
    public string Name => "bench data";

    public string Help => "how long it takes to load all tables: at the start of a process, then again";

    public int Run(string[] args)
    {
        var folder = ContentFolder.PathOf("data");
        var times = new List<double>();
        for (var i = 0; i < 10; i++)
        {
            var start = Stopwatch.GetTimestamp();
            GeneratedTemplateLoader.Reload(folder);
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }

        // Nine later loads remain, so index 4 of the sorted times is their median.
        Console.WriteLine($"first {times[0]:F0} ms, later {times.Skip(1).Order().ElementAt(4):F0} ms, {GC.GetTotalMemory(forceFullCollection: true) / 1e6:F1} MB kept");
        return 0;
    }
}
