/*
 * Runs the servers in a process of their own, which can be killed without any chance to tidy up,
 * and checks what the folder holds afterwards. One test kills and restarts them three times while
 * four clients work; the other tries to open the folder a second time. Both use a temporary folder
 * that is deleted after the test.
 */
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Tests;

public sealed class DurabilityTests : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("killed");

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public async Task A_killed_server_has_lost_nothing_that_it_had_answered()
    {
        using var log = LogCapture.Start();
        var settings = new LocalServerSettings
        {
            DataFolder = folder.FullName,
            LevelOfNewAccounts = AccountAdminLevel.Administrator,
        };
        using var first = await ServerProcess.StartAsync(settings);
        var server = first;
        // The clients ask for the address through the variable, so they follow when server is
        // replaced by the next process.
        var clients = await Task.WhenAll(Enumerable.Range(0, 4).Select(_ => TestClient.CreateAsync(() => server.WebAddress)));
        foreach (var answersUntilKilled in (int[])[5, 50, 200])
        {
            using var answers = new SemaphoreSlim(0);
            var answered = clients.Select(client => client.State.UserData.Gold).ToArray();
            var work = clients.Select((client, i) => Task.Run(async () =>
            {
                // Send gives null once the process is dead, and that ends the loop.
                while (await client.Send(new CreateGoldByAdmin(1) { AuthInfo = client.Auth }) is { } answer)
                {
                    answered[i] = answer.Gold;
                    answers.Release();
                }
            })).ToArray();
            // Counts the answers of the four clients together, so the kill falls into the middle
            // of their work.
            for (var i = 0; i < answersUntilKilled; i++)
                await answers.WaitAsync();
            server.Kill();
            await Task.WhenAll(work);

            server = await ServerProcess.StartAsync(settings);
            for (var i = 0; i < clients.Length; i++)
            {
                // One more may have been stored without its answer getting out.
                var stored = (await clients[i].Login()).UserData.Gold;
                Assert.InRange(stored, answered[i], answered[i] + 1);
            }
        }

        // The using above covers only the first process; this ends the last one.
        server.Dispose();
    }

    /// <summary>Two at a time would each undo what the other one writes.</summary>
    [Fact]
    public async Task No_other_servers_get_the_folder_while_a_server_runs()
    {
        var settings = new LocalServerSettings { DataFolder = folder.FullName };
        using var server = await ServerProcess.StartAsync(settings);
        for (var i = 0; i < 20; i++)
            await TestClient.CreateAsync(() => server.WebAddress); // meanwhile it tidies up its memory many times

        // An occupied folder is reported with null and not with an exception.
        await using var others = await LocalServers.TryStartAsync(settings);
        Assert.Null(others);
    }
}
