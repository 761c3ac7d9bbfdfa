using System.Diagnostics;
using Runner.Simulation;

namespace Runner.Year;

/// <summary>
/// A few people live through a year on the real servers: they come and stay away, play over midnight, change their clans and
/// turn the clock, and the servers are killed in between. Whatever they earn they have to get, once.
/// </summary>
internal sealed class YearVerb : IVerb
{
    public string Name => "year";

    public string Help => "a simulated year of days, weeks, seasons and wars; exit code 1 when anybody gets too much or too little: [--seed 0] [--seeds 1, from there] [--days 365] [--verbose]";

    public int Run(string[] args)
    {
        if (Options.Parse(args, ["--seed", "--seeds", "--days", "--data"], ["--verbose"]) is not { } options)
            return 2;

        GameData.Load(options);
        var first = options.Number("--seed", 0);
        var faults = 0;
        for (var seed = first; seed < first + options.Number("--seeds", 1); seed++)
        {
            var watch = Stopwatch.StartNew();
            var year = new TownYear(seed, options.Number("--days", 365), options.Has("--verbose") ? Console.Out : TextWriter.Null);
            var found = year.LiveAsync().GetAwaiter().GetResult();
            found.ForEach(Console.WriteLine);
            Console.WriteLine($"seed {seed}: {year}, {found.Count} faults, {watch.Elapsed.TotalSeconds:0} s");
            faults += found.Count;
        }

        return faults == 0 ? 0 : 1;
    }
}
