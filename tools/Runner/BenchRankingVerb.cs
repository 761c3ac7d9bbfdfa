/*
 * Fills fresh local servers with accounts, then times how soon each ranking board answers one of
 * them. RunAsync creates the accounts eight at a time, gives each its trophy points, and asks for
 * every board twice. The local functions Measure and Ask share the running servers: Measure signs
 * a request as the chosen player and keeps the longest time in slowest, which decides the exit
 * code.
 */
using System.Diagnostics;
using System.Globalization;
using MorvelCore.Network;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.LocalServer;

namespace Runner;

/// <summary>How soon a ranking opens among many players.</summary>
internal sealed class BenchRankingVerb : IVerb
{
    private const int GoalMilliseconds = 300;

    public string Name => "bench ranking";

    public string Help => "N accounts (10000), then every board as the last of them sees it; each has to come within 300 ms";

    public int Run(string[] args) => RunAsync(args.Length > 0 ? int.Parse(args[0], CultureInfo.InvariantCulture) : 10000).GetAwaiter().GetResult();

    private static async Task<int> RunAsync(int count)
    {
        Log.Sink = new TextLogSink(TextWriter.Null);
        var folder = Directory.CreateTempSubdirectory("bench-ranking");
        var settings = new LocalServerSettings { DataFolder = folder.FullName, LevelOfNewAccounts = AccountAdminLevel.Administrator };
        var slowest = 0.0;
        await using (var servers = await LocalServers.StartAsync(settings))
        {
            AuthInfo last = new();
            await Parallel.ForAsync(0, count, new ParallelOptions { MaxDegreeOfParallelism = 8 }, async (i, _) =>
            {
                var name = "player" + i.ToString(CultureInfo.InvariantCulture);
                var created = await Ask(new CreateAccountRandomNickname(name, "", DeviceType.PcType, ""));
                var auth = new AuthInfo { AccountName = name, Password = created.Password };
                // Points run from 1 to 3000 and begin again: account 2999 gets 3000, account 3000
                // gets 1.
                await Ask(new ModifyTrophyPointByAdmin(1 + (i % 3000)) { AuthInfo = auth });
                // Account 0 has a single point, the least that is given here, so it stands at the
                // low end of the trophy board.
                if (i == 0)
                    last = auth;
            });
            Console.WriteLine($"{count} accounts");

            // This comes before the measuring, so that what the servers do at the first chat
            // request isn't charged to a board.
            await Ask(new GetNewGlobalChats(0, null) { AuthInfo = last });
            for (var round = 0; round < 2; round++) // the first one makes the indexes, too
            {
                await Measure(new LoadTrophyRankers());
                await Measure(new LoadHighestPveRecordRankers());
                await Measure(new LoadTournamentRankers());
                await Measure(new LoadHighestClanDungeonRankers());
            }

            async Task Measure<T>(CommonRequest<T> request) where T : class, ICommonResponse
            {
                request.AuthInfo = last;
                var watch = Stopwatch.StartNew();
                await Ask(request);
                Console.WriteLine($"{watch.Elapsed.TotalMilliseconds,6:0} ms  {request.GetType().Name}");
                // Both rounds count, so the goal also holds for the round that makes the indexes.
                slowest = Math.Max(slowest, watch.Elapsed.TotalMilliseconds);
            }

            // The name of the request's type is the end of its address, so renaming such a type
            // changes where it is sent.
            async Task<T> Ask<T>(IWebRequest<T> request) where T : class =>
                await HttpRequester.PostByJson<T>(servers.Address.Web + request.GetType().Name, request)
                ?? throw new InvalidOperationException($"no answer to {request}");
        }

        folder.Delete(recursive: true);
        return slowest <= GoalMilliseconds ? 0 : 1;
    }
}
