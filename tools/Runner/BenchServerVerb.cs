/*
 * Measures local servers in two phases: how long the first requests take after a cold start, then
 * how many logins a minute they bear. RunAsync makes 200 accounts one after another, reporting the
 * steps of the first, and then lets eight logins run at a time over these accounts. One stopwatch
 * serves both phases and is restarted between them. A refused login gives exit code 1, while a
 * missing answer throws in Ask.
 */
using System.Diagnostics;
using System.Globalization;
using MorvelCore.Network;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.LocalServer;

namespace Runner;

/// <summary>How soon the servers of one machine answer, and how many logins they take.</summary>
internal sealed class BenchServerVerb : IVerb
{
    private const int Players = 200;

    public string Name => "bench server";

    public string Help => "start of the local servers, then N logins (10000) of many players, eight at a time";

    public int Run(string[] args) => RunAsync(args.Length > 0 ? int.Parse(args[0], CultureInfo.InvariantCulture) : 10000).GetAwaiter().GetResult();

    private static async Task<int> RunAsync(int logins)
    {
        Log.Sink = new TextLogSink(TextWriter.Null); // each answer logs lines, and the console would be measured
        var folder = Directory.CreateTempSubdirectory("bench-server");
        var settings = new LocalServerSettings { DataFolder = folder.FullName };
        // Runs on through the reports below, so each of them tells the time since the start and
        // not since the line before.
        var watch = Stopwatch.StartNew();
        await using (var servers = await LocalServers.StartAsync(settings))
        {
            Report("servers listen", watch);
            await Ask(servers, new RequestCDNAddress());
            Report("first answer", watch);

            var accounts = new AuthInfo[Players];
            for (var i = 0; i < Players; i++)
            {
                var name = "player" + i.ToString(CultureInfo.InvariantCulture);
                var created = await Ask(servers, new CreateAccountRandomNickname(name, "", DeviceType.PcType, ""));
                accounts[i] = new AuthInfo { AccountName = name, Password = created.Password };
                // Only the first account goes through these steps, since it pays for work that
                // later requests find done.
                if (i == 0)
                {
                    Report("first account (loads the tables)", watch);
                    await Ask(servers, new Login(0) { AuthInfo = accounts[0] });
                    Report("first login", watch);
                    await Ask(servers, new GetNewGlobalChats(0, null) { AuthInfo = accounts[0] });
                    Report("residents have moved in", watch);
                }
            }

            // Leaves the start and the making of the other accounts out of the login rate.
            watch.Restart();
            var failed = 0;
            await Parallel.ForAsync(0, logins, new ParallelOptions { MaxDegreeOfParallelism = 8 }, async (i, _) =>
            {
                // The accounts take turns, so login 200 is account 0 again. Several logins can
                // fail at once, hence the interlocked count.
                if (!(await Ask(servers, new Login(0) { AuthInfo = accounts[i % Players] })).Ok)
                    Interlocked.Increment(ref failed);
            });
            // For example, 10000 logins in 30 seconds are half a minute's work, so 20000 a minute.
            var perMinute = logins / watch.Elapsed.TotalMinutes;
            Console.WriteLine($"{logins} logins in {watch.Elapsed.TotalSeconds:0.0} s, {perMinute:0} a minute, {failed} failed");
            if (failed > 0)
                return 1;
        }

        folder.Delete(recursive: true);
        return 0;
    }

    /// <summary>
    /// Throws only where no answer comes; a refusal is returned like any other answer, and the
    /// caller has to look at Ok.
    /// </summary>
    private static async Task<T> Ask<T>(LocalServers servers, IWebRequest<T> request) where T : class =>
        await HttpRequester.PostByJson<T>(servers.Address.Web + request.GetType().Name, request)
        ?? throw new InvalidOperationException($"no answer to {request}");

    private static void Report(string what, Stopwatch watch) => Console.WriteLine($"{watch.ElapsedMilliseconds,6} ms  {what}");
}
