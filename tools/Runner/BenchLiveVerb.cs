/*
 * Finds out how many live games the servers can carry by adding bots in steps until turns come
 * late. The same verb plays several roles: unless it already has server garbage collection it
 * starts itself again with it and waits; that process drives the bots in RunAsync; a further one,
 * started with --serve, holds the servers in ServeAsync. FillAsync adds the games and prints a
 * line per step, while TurnWaits collects the delays through callbacks of the bots. The two sides
 * find each other by the data folder.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;
using System.Runtime;
using GameContents.Live;
using MorvelUtils.Log;
using Runner.Simulation;
using Vorn.Client;
using Vorn.Client.Dummy;
using Vorn.LocalServer;
using Vorn.LocalServer.Games;

namespace Runner;

/// <summary>
/// Fills the servers with arena games of six bots each, who need as long for a turn as people, until the next turn comes late.
/// The servers run in a process of their own, so that its memory is theirs alone.
/// </summary>
internal sealed class BenchLiveVerb : IVerb
{
    private const int PlayersOfGame = 6;
    private const double LongestWait = 20; // milliseconds, for 99 of 100 turns

    /// <summary>
    /// The time over which the games of one step are started.
    /// </summary>
    private static readonly TimeSpan Arriving = TimeSpan.FromSeconds(30);
    private static readonly TimeSpan Settling = TimeSpan.FromSeconds(5);
    private static readonly TimeSpan Watched = TimeSpan.FromSeconds(15);

    public string Name => "bench live";

    public string Help => "live games at once until the servers are late: [--games 1500] [--step 250] [--pace 2000, ms for a turn]";

    public int Run(string[] args)
    {
        // Comes before Options.Parse, which does not know --serve.
        if (args is ["--serve", var folder])
            return ServeAsync(folder).GetAwaiter().GetResult();
        if (Options.Parse(args, ["--games", "--step", "--pace"], []) is not { } options)
            return 2;

        // The bots must not keep the servers waiting while their own memory is cleared up.
        if (!GCSettings.IsServerGC)
        {
            // The verb's name goes in front again, since args holds only what follows it.
            using var again = StartAgain(["bench", "live", .. args]);
            again.WaitForExit();
            return again.ExitCode;
        }

        return RunAsync(options.Number("--games", 1500), options.Number("--step", 250), options.Number("--pace", 2000)).GetAwaiter().GetResult();
    }

    /// <summary>With the memory settings that the servers have as a program of their own.</summary>
    private static Process StartAgain(string[] args)
    {
        // The child's input is a pipe from this process. It closes when this process ends, which
        // is what ServeAsync waits for.
        var start = new ProcessStartInfo("dotnet", [typeof(BenchLiveVerb).Assembly.Location, .. args]) { RedirectStandardInput = true };
        // The runtime reads these variables when it starts, so the kind of garbage collection
        // cannot be switched in a running process; hence the new one.
        start.Environment["DOTNET_gcServer"] = "1";
        start.Environment["DOTNET_GCDynamicAdaptationMode"] = "0";
        return Process.Start(start)!;
    }

    private static async Task<int> ServeAsync(string folder)
    {
        Log.Sink = new TextLogSink(TextWriter.Null);
        GCSettings.LatencyMode = GCLatencyMode.SustainedLowLatency; // as in the servers' own program
        await using var servers = await LocalServers.StartAsync(SettingsOf(folder));
        await Console.In.ReadLineAsync(); // ends with the process that started this one
        return 0;
    }

    /// <summary>
    /// Both processes build their settings here: one starts the servers with them, the other looks
    /// for the servers with them, so they must agree.
    /// </summary>
    private static LocalServerSettings SettingsOf(string folder) => new()
    {
        DataFolder = folder,
        MatchWait = TimeSpan.FromMinutes(1),
        Games = new LiveGameSettings { HeroPhase = TimeSpan.FromSeconds(5) },
    };

    private static async Task<int> RunAsync(int mostGames, int step, int pace)
    {
        Log.Sink = new TextLogSink(TextWriter.Null);
        // Lets the pool open up to 64 threads at once instead of adding them slowly, which would
        // delay the bots and look like late servers.
        ThreadPool.SetMinThreads(64, 64);
        JsonLoader.InitializeJsonData();
        var folder = Directory.CreateTempSubdirectory("bench-live");
        using var server = StartAgain(["bench", "live", "--serve", folder.FullName]);
        try
        {
            LocalServerAddress? address;
            // Asks every 50 ms until the servers can be found, and gives up only if their process
            // has ended.
            while ((address = LocalServers.FindRunning(SettingsOf(folder.FullName))) is null)
            {
                if (server.HasExited)
                    throw new InvalidOperationException($"The servers ended with code {server.ExitCode} before they served anybody");
                await Task.Delay(50);
            }

            // The delay lies a quarter around the pace: 2000 gives 1500 to 2500 ms, so the bots do
            // not answer in step.
            var settings = new DummyClientSettings(address.Web, address.MatchPort, address.GamePort)
            {
                MinReportDelay = TimeSpan.FromMilliseconds(pace * 0.75),
                MaxReportDelay = TimeSpan.FromMilliseconds(pace * 1.25),
                WishesPerHundredTurns = 10,
            };
            await FillAsync(server, settings, mostGames, step);
        }
        finally
        {
            // The process must be gone before its folder is deleted, as it may still hold files
            // there open.
            server.Kill();
            await server.WaitForExitAsync();
            folder.Delete(recursive: true);
        }

        return 0;
    }

    private static async Task FillAsync(Process server, DummyClientSettings settings, int mostGames, int step)
    {
        var waits = new TurnWaits();
        var faults = new ConcurrentQueue<string>();
        // Process keeps the figures it has read; without Refresh the later readings would repeat
        // old ones.
        server.Refresh();
        var emptyMemory = server.WorkingSet64;
        // Earlier games keep running, so games is the total and each pass adds only step new ones.
        for (var games = step; games <= mostGames; games += step)
        {
            var bots = Enumerable.Range(0, step * PlayersOfGame).Select(_ => new DummyClient(settings) { Connecting = waits.Watch }).ToArray();
            await Parallel.ForEachAsync(bots, new ParallelOptions { MaxDegreeOfParallelism = 16 }, async (bot, _) => await bot.CreateAccount());
            foreach (var players in bots.Chunk(PlayersOfGame))
            {
                // Not awaited, because a bot plays on until it fails.
                foreach (var bot in players)
                    _ = PlayForEver(bot, faults);
                // With a step of 250 a new game begins every 120 ms.
                await Task.Delay(Arriving / step); // else all games would begin their rounds together
            }

            while (!Array.TrueForAll(bots, static bot => bot.Game?.Replica.Battle is not null))
                await Task.Delay(100); // they find each other and choose heroes
            GC.Collect(); // the bots must not stand still for it while they are watched
            await Task.Delay(Settling);
            // Throws away the waits from arriving and settling, so that only the watched time
            // counts.
            waits.Take();

            server.Refresh();
            var busy = server.TotalProcessorTime;
            await Task.Delay(Watched);

            server.Refresh();
            var taken = waits.Take();
            taken.Sort();
            // Processor time over clock time: 30 s of work within the 15 s watched are 2.0 cores.
            var cores = (server.TotalProcessorTime - busy) / Watched;
            // Growth since before the first bot, shared among all games so far and not just those
            // of this step.
            var memory = (server.WorkingSet64 - emptyMemory) / 1024.0 / games;
            Console.WriteLine(string.Create(
                CultureInfo.InvariantCulture,
                $"{games,5} games: {taken.Count / Watched.TotalSeconds,6:0} turns/s, next turn after {At(50):0.0} ms, 99 of 100 within {At(99):0.0} ms, {cores:0.0} cores, {memory:0} KB a game, {faults.Count} faults"));
            foreach (var fault in faults.Distinct().Take(5))
                Console.WriteLine($"      {fault}");
            if (taken.Count == 0 || At(99) > LongestWait)
                break;

            // Relies on taken being sorted already. Of 2000 waits, 99 picks index 1980; without
            // waits it gives 0.
            double At(int percent) => taken.Count == 0 ? 0 : taken[taken.Count * percent / 100];
        }
    }

    private static async Task PlayForEver(DummyClient bot, ConcurrentQueue<string> faults)
    {
        try
        {
            while (true)
                await bot.PlayGame();
        }
        catch (Exception error) when (error is BotStoppedException or InvalidOperationException)
        {
            // The bot stops playing here. The messages pile up over all steps, so the printed
            // number of faults never falls.
            faults.Enqueue(error.Message);
        }
    }

    /// <summary>How long after the last of a battle's players has seen a turn the next one comes.</summary>
    private sealed class TurnWaits
    {
        private readonly ConcurrentDictionary<string, StrongBox> lastReports = new();
        private ConcurrentBag<double> waits = [];

        public void Watch(DummyCGMessageHandler handler)
        {
            // Each player's report overwrites the time of the one before, so the last player's
            // remains.
            handler.Reported = replica => LastReportOf(replica).Ticks = Stopwatch.GetTimestamp();
            // Every bot adds its own wait, so one turn of a battle enters once for each bot that
            // sees it.
            handler.TurnReleased = replica => waits.Add(Stopwatch.GetElapsedTime(LastReportOf(replica).Ticks).TotalMilliseconds);
        }

        /// <summary>
        /// Swaps in an empty bag in a single step while bots go on adding, so no wait is handed out
        /// twice.
        /// </summary>
        public List<double> Take() => [.. Interlocked.Exchange(ref waits, [])];

        /// <summary>
        /// Each bot has its own replica, so the players' names joined together serve as the key
        /// that the bots of one battle share. This needs the units in the same order in every
        /// replica, and a battle that is under way.
        /// </summary>
        private StrongBox LastReportOf(GameReplica replica) => lastReports.GetOrAdd(
            string.Join(' ', replica.Battle!.GetAllUnitsInBattle().Where(static unit => !unit.IsNpc).Select(static unit => unit.Nickname)), static _ => new StrongBox());

        /// <summary>
        /// A box that can be changed in place, so that all bots of a battle write to the same time.
        /// </summary>
        private sealed class StrongBox
        {
            public long Ticks { get; set; }
        }
    }
}
