/*
 * Runs many bots at once against local servers and compares what the servers and the bots saw of
 * each battle. The servers' game hooks and the bots feed the same two comparers, one for states
 * and one for fields. Each bot creates an account, is equipped and plays its games in a row, on a
 * slowed line if asked. When the servers are down, the totals are printed, and a difference or
 * fault makes the exit code 1. With a log to replay, none of this runs and the round's turns are
 * printed instead.
 */
using System.Collections.Concurrent;
using GameContents.Live;
using MorvelUtils.Framework;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Runner.Simulation;
using Vorn.Client;
using Vorn.Client.Dummy;
using Vorn.LocalServer;
using Vorn.LocalServer.Games;

namespace Runner;

/// <summary>
/// Live games of bots who hesitate, want anything, shop in the breaks, lose the line and come back. Fails when two machines ever
/// differ, when a game hangs, and when a bot is thrown out.
/// </summary>
internal sealed class LiveVerb : IVerb
{
    private const int StrongHero = 100_000;

    /// <summary>For one game on a short line. Each turn of it goes there and back.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(4);

    /// <summary>
    /// Used only to stretch the patience when there is lag; it does not end a game.
    /// </summary>
    private const int MostTurns = 400;

    public string Name => "live";

    public string Help => "live games with delays, broken lines and returns: [--bots 60] [--games 20, for each bot] [--losses 10, of 1000 turns] [--lag 0, in milliseconds each way, up to three times as much] [--stops 0, of 10000 messages, each for 20 seconds]; or one round again: [--replay LOG, of a player whose battle differed from the server's]";

    public int Run(string[] args)
    {
        if (Options.Parse(args, ["--bots", "--games", "--losses", "--lag", "--stops", "--replay"], []) is not { } options)
            return 2;

        return options.Text("--replay") is { } log
            ? Replay(log)
            : RunAsync(options.Number("--bots", 60), options.Number("--games", 20), options.Number("--losses", 10), options.Number("--lag", 0), options.Number("--stops", 0)).GetAwaiter().GetResult();
    }

    /// <summary>Where the cause lies in the code and not in the player's machine, the battle differs here, too, and the log says so.</summary>
    private static int Replay(string log)
    {
        JsonLoader.InitializeJsonData();
        RoundRecording.Replay(File.ReadLines(log), TimeProvider.System, static replica =>
            Console.WriteLine($"round {replica.Game!.Round}, turn {replica.Battle!.CurrentTurn}: {replica.Battle.GetStateHash():x16}"));
        return 0;
    }

    private static async Task<int> RunAsync(int count, int games, int losses, int lag, int stops)
    {
        Log.Sink = new TextLogSink(TextWriter.Null);
        var folder = Directory.CreateTempSubdirectory("live");
        var faults = new ConcurrentQueue<string>();
        var states = new StateComparer(Path.Combine(ContentFolder.Root, "..", "artifacts", "live"));
        var fields = new FieldComparer();
        var opened = 0;
        var (ends, returns) = (0, 0);
        // The block ends before the report, so the servers are disposed before their folder is
        // deleted and the comparers are read.
        await using (var servers = await LocalServers.StartAsync(new LocalServerSettings
        {
            DataFolder = folder.FullName,
            MatchWait = TimeSpan.FromMilliseconds(300),
            Games = new LiveGameSettings
            {
                HeroPhase = TimeSpan.FromMilliseconds(100), RoundPause = TimeSpan.FromMilliseconds(200), UnwatchedTurn = TimeSpan.FromMilliseconds(30),
            },
        }))
        {
            // Set before the first bot starts, so that no game opens without its hooks. Games may
            // open at the same time, hence the interlocked count.
            servers.Games.Opened = game =>
            {
                Interlocked.Increment(ref opened);
                game.TurnPlayed = (battle, round) => states.Add("server", battle, round);
                game.Reached = fields.Add;
            };
            // A lag of 50 ms adds 50 * 4 * 400 = 80,000 ms, so a game may take 5 minutes and 20
            // seconds.
            var patience = Patience + TimeSpan.FromMilliseconds(lag) * 4 * MostTurns;
            // The line is always set up, but the bots connect through it only when lag or stops
            // are asked for; otherwise they go straight to the game port.
            using var line = new SlowLine(servers.Address.GamePort) { Delay = TimeSpan.FromMilliseconds(lag), StopsPerTenThousand = stops };
            var settings = new DummyClientSettings(servers.Address.Web, servers.Address.MatchPort, lag + stops > 0 ? line.Port : servers.Address.GamePort)
            {
                MaxReportDelay = TimeSpan.FromMilliseconds(10),
                WishesPerHundredTurns = 50,
                LossesPerThousandTurns = losses,
                TimeAway = TimeSpan.FromMilliseconds(100),
                LongestSilence = stops > 0 ? TimeSpan.FromSeconds(5) : null,
            };

            // All bots must run side by side, since those in PVP need opponents. Of 60 bots, 10
            // play PVE, 10 the clan dungeon and 40 PVP.
            await Parallel.ForAsync(0, count, new ParallelOptions { MaxDegreeOfParallelism = count }, async (index, cancelled) =>
            {
                // Most fight each other; the others explore the labyrinth and the dungeon of their clan.
                var mode = (index % 6) switch { 0 => GameMode.PVE, 1 => GameMode.PVEClanDungeon, _ => GameMode.PVP };
                var bot = new DummyClient(settings with { Mode = mode }) { Watch = states, Fields = fields };
                try
                {
                    await bot.CreateAccount();
                    // Needed before the clan is founded, because it supplies the cash that
                    // founding costs.
                    Equip(servers, bot);
                    if (mode == GameMode.PVEClanDungeon)
                        await bot.FoundClan($"Foxes{index}");
                    for (var game = 0; game < games; game++)
                    {
                        Equip(servers, bot);
                        // A game that outlasts the patience throws a TimeoutException, which is
                        // caught below. A null result counts as no end seen, but not as a fault.
                        if (await bot.PlayGame().WaitAsync(patience, cancelled) is not null)
                            Interlocked.Increment(ref ends);
                    }
                }
                catch (Exception error) when (error is TimeoutException or BotStoppedException or InvalidOperationException)
                {
                    // A fault costs this bot its remaining games while the others play on.
                    // Exceptions of other kinds are not caught and make the whole run fail.
                    faults.Enqueue($"{bot.UserInfo.Nickname}: {error.Message}");
                }

                // Stands after the catch, so that the returns of a bot that failed are counted
                // too.
                Interlocked.Add(ref returns, bot.Returns);
            });
        }

        folder.Delete(recursive: true);
        var differences = states.Differences.Concat(fields.Differences).ToList();
        Console.WriteLine($"{opened} games, {ends} ends seen, {returns} returns, {states.Compared} states and {fields.Compared.Values.Sum()} sets of fields compared, {differences.Count} differ, {faults.Count} faults");
        Console.WriteLine($"  {string.Join(", ", fields.Compared.OrderBy(static phase => phase.Key, StringComparer.Ordinal).Select(static phase => $"{phase.Key} {phase.Value}"))}");
        // Differences come first, so faults are listed only if fewer than 30 differ. The counts
        // above remain complete.
        foreach (var fault in differences.Concat(faults).Take(30))
            Console.WriteLine($"  {fault}");
        return differences.Count + faults.Count == 0 ? 0 : 1;
    }

    /// <summary>Entries for a day are soon used up, and weak heroes never see the later rounds.</summary>
    private static void Equip(LocalServers servers, DummyClient bot) => servers.Players.Transact(() =>
    {
        // The account must exist by now. The values are set and not added, so repeated calls leave
        // the same amounts.
        var player = servers.Players.FindByNickname(bot.UserInfo.Nickname)!;
        (player.Resources.PveCardChance, player.Resources.ClanDungeonChance, player.Resources.Cash) = (1, 1, Consts.ClanCreateGem);
        player.Heroes.ForEach(static hero => (hero.EarnedExp, hero.IncreasedExp) = (StrongHero, StrongHero));
        servers.Players.Save(player);
        return player;
    });
}
