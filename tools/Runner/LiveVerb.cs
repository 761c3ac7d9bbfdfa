using System.Collections.Concurrent;
using MorvelUtils.Framework;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Runner.Simulation;
using Vorn.Client.Dummy;
using Vorn.LocalServer;
using Vorn.LocalServer.Games;

namespace Runner;

/// <summary>
/// Live games of bots who hesitate, want anything, lose the line and come back. Fails when two machines ever differ, when a game
/// hangs, and when a bot is thrown out.
/// </summary>
internal sealed class LiveVerb : IVerb
{
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(2);

    public string Name => "live";

    public string Help => "live games with delays, broken lines and returns: [--bots 60] [--games 20, for each bot] [--losses 10, of 1000 turns]";

    public int Run(string[] args) => Options.Parse(args, ["--bots", "--games", "--losses"], []) is { } options
        ? RunAsync(options.Number("--bots", 60), options.Number("--games", 20), options.Number("--losses", 10)).GetAwaiter().GetResult()
        : 2;

    private static async Task<int> RunAsync(int count, int games, int losses)
    {
        Log.Sink = new TextLogSink(TextWriter.Null);
        var folder = Directory.CreateTempSubdirectory("live");
        var faults = new ConcurrentQueue<string>();
        var states = new StateComparer(Path.Combine(ContentFolder.Root, "..", "artifacts", "live"));
        var opened = 0;
        var (ends, returns) = (0, 0);
        await using (var servers = await LocalServers.StartAsync(new LocalServerSettings
        {
            DataFolder = folder.FullName,
            MatchWait = TimeSpan.FromMilliseconds(300),
            Games = new LiveGameSettings
            {
                HeroPhase = TimeSpan.FromMilliseconds(100), RoundPause = TimeSpan.FromMilliseconds(100), UnwatchedTurn = TimeSpan.FromMilliseconds(30),
            },
        }))
        {
            servers.Games.Opened = game =>
            {
                Interlocked.Increment(ref opened);
                game.TurnPlayed = (battle, round) => states.Add("server", battle, round);
            };
            var settings = new DummyClientSettings(servers.Address.Web, servers.Address.MatchPort, servers.Address.GamePort)
            {
                MaxReportDelay = TimeSpan.FromMilliseconds(10),
                WishesPerHundredTurns = 50,
                LossesPerThousandTurns = losses,
                TimeAway = TimeSpan.FromMilliseconds(100),
            };

            await Parallel.ForAsync(0, count, new ParallelOptions { MaxDegreeOfParallelism = count }, async (index, cancelled) =>
            {
                // Every sixth bot explores the dungeons; entries are given back, or it would have one a day.
                var mode = index % 6 == 0 ? GameMode.PVE : GameMode.PVP;
                var bot = new DummyClient(settings with { Mode = mode }) { Watch = states };
                try
                {
                    await bot.CreateAccount();
                    for (var game = 0; game < games; game++)
                    {
                        GiveEntry(servers, bot);
                        if (await bot.PlayGame().WaitAsync(Patience, cancelled) is not null)
                            Interlocked.Increment(ref ends);
                    }
                }
                catch (Exception error) when (error is TimeoutException or IOException or InvalidOperationException)
                {
                    faults.Enqueue($"{bot.UserInfo.Nickname}: {error.Message}");
                }

                Interlocked.Add(ref returns, bot.Returns);
            });
        }

        folder.Delete(recursive: true);
        Console.WriteLine($"{opened} games, {ends} ends seen, {returns} returns, {states.Compared} states compared, {states.Differences.Count} differ, {faults.Count} faults");
        foreach (var fault in states.Differences.Concat(faults).Take(10))
            Console.WriteLine($"  {fault}");
        return states.Differences.Count + faults.Count == 0 ? 0 : 1;
    }

    private static void GiveEntry(LocalServers servers, DummyClient bot) => servers.Players.Transact(() =>
    {
        var player = servers.Players.FindByNickname(bot.UserInfo.Nickname)!;
        player.Resources.PveCardChance = 1;
        servers.Players.Save(player);
        return player;
    });
}
