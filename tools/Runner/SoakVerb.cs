using System.Collections.Concurrent;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Runner.Simulation;

namespace Runner;

/// <summary>
/// Plays games of every mode and random battles, everything twice. Fails when a run doesn't come to its end, when its
/// second hash differs from the first, and when the simulation logs an error that normal play has no reason for.
/// </summary>
internal sealed class SoakVerb : IVerb
{
    // Summoned companions roll for drops like everybody, a trap may find no cell within reach, summoned enemies may crowd a
    // cell, and a random request may name one item twice.
    private static readonly string[] ExpectedErrors = ["npc cannot have item ", "invalid x", "invalid factor! -", "It is the same item.!"];

    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(1);

    public string Name => "soak";

    public string Help => "games of every mode and random battles, each twice: [--games 1000] [--battles 10000] [--seed 0]";

    public int Run(string[] args)
    {
        if (Options.Parse(args, ["--games", "--battles", "--seed", "--data"], ["--verbose"]) is not { } options)
            return 2;

        GameData.Load(options);
        var firstSeed = options.Number("--seed", 0);
        var games = options.Number("--games", 1000);
        var sound = true;
        for (var mode = GameMode.PVP; mode <= GameMode.PVEClanDungeon; mode++)
        {
            var played = mode;
            sound &= Repeat($"{mode} games", firstSeed, games, (seed, log) => log.WriteEnd(new GameRun(SettingsOf(played, seed), log).Play()));
        }

        sound &= Repeat("battles", firstSeed, options.Number("--battles", 10000), (seed, log) =>
        {
            var (blue, red) = RandomTeams.Draw(seed, RandomTeams.Levelled);
            BattleRun.Play(new BattleSettings { Seed = seed, Blue = blue, Red = red, Requests = true, Gold = 500, Shopping = true }, log);
        });
        return sound ? 0 : 1;
    }

    /// <summary>Other heroes, another stage with every seed, and everything on that a game can have.</summary>
    private static GameSettings SettingsOf(GameMode mode, int seed)
    {
        var (blue, red) = RandomTeams.Draw(seed, RandomTeams.Beginner);
        var settings = GameSettings.Default(mode, seed);
        return settings with
        {
            Blue = blue,
            Red = mode == GameMode.PVP ? red : [],
            StageNo = settings.StageNo < 0 ? -1 : settings.StageNo + (seed % (mode == GameMode.PVEStory ? 25 : 12)),
            Trades = true,
            Retry = true,
            Requests = true,
        };
    }

    private static bool Repeat(string name, int firstSeed, int count, Action<int, EventLog> run)
    {
        var faults = new ConcurrentQueue<string>();
        Parallel.For(firstSeed, firstSeed + count, new ParallelOptions { MaxDegreeOfParallelism = Environment.ProcessorCount }, seed =>
        {
            // On a thread of its own: one of the pool might come up so late that the run seems to hang.
            var task = Task.Factory.StartNew(() => (HashOf(seed), HashOf(seed)), TaskCreationOptions.LongRunning);
            if (!task.Wait(Patience))
                faults.Enqueue($"{seed} hangs");
            else if (task.Result.Item1 != task.Result.Item2)
                faults.Enqueue($"{seed} gives {task.Result.Item1}, then {task.Result.Item2}");
        });

        Console.WriteLine($"{count} {name}: {(faults.IsEmpty ? "sound" : $"{faults.Count} faults")}");
        foreach (var fault in faults.Take(10))
            Console.WriteLine($"  {fault}");
        return faults.IsEmpty;

        string HashOf(int seed)
        {
            using var errors = LogCapture.Start();
            using var log = new EventLog(TextWriter.Null, quiet: true, namesBattles: true);
            run(seed, log);
            foreach (var (level, line) in errors.Lines)
            {
                if (level >= LogLevel.Error && !ExpectedErrors.Any(line.StartsWith))
                    faults.Enqueue($"{seed} logs {line}");
            }

            return log.TakeHash();
        }
    }
}
