/*
 * Checks how the servers are shared through their data folder and whom they answer. A second start
 * on the same folder yields nothing while the first runs, FindRunning leads to the running one,
 * and after a stop another can take over at a new address. Requests have to survive such a move,
 * and one repeated with the same key must take effect once. The last test varies the path, content
 * type and host of a request and expects just the right combination to be served.
 */
using System.Net;
using System.Net.Http.Json;
using System.Text;
using MorvelCore.Network;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Tests;

/// <summary>Several windows of one user, and other users of the same computer.</summary>
public class SharingTests
{
    [Fact]
    public async Task One_window_serves_the_others_find_it_and_one_of_them_takes_over()
    {
        // Capturing begins before the start, so that whatever the servers log about their address
        // is caught.
        using var log = LogCapture.Start();
        await using var first = await TestServers.StartAsync();
        var address = first.Running.Address;
        Assert.Null(await LocalServers.TryStartAsync(first.Settings));
        Assert.Equal(address, LocalServers.FindRunning(first.Settings));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Path.Combine(first.Settings.DataFolder, "servers.json")));

        // Every TestServers has a folder of its own, which here stands for another user.
        await using (var ofAnotherUser = await TestServers.StartAsync())
            Assert.NotEqual(address, ofAnotherUser.Running.Address);

        await first.Running.DisposeAsync();
        Assert.Null(LocalServers.FindRunning(first.Settings));
        // RestartAsync disposes the stopped servers once more, so their DisposeAsync has to bear a
        // second call.
        await first.RestartAsync();
        Assert.NotEqual(address.Web, LocalServers.FindRunning(first.Settings)!.Web);
        // The path of the address is what tells the owner's clients from others, so it must not
        // get into the log.
        Assert.DoesNotContain(log.Lines, line => line.Line.Contains(new Uri(address.Web).AbsolutePath));
    }

    [Fact]
    public async Task A_request_waits_while_the_servers_move()
    {
        await using var servers = await TestServers.StartAsync();
        var client = await TestClient.CreateAsync(servers);
        await servers.Running.DisposeAsync();

        // Sent while nothing listens, and awaited only after the restart. The address is passed as
        // a delegate because the new servers have another one, which a fixed string would miss.
        var waiting = HttpRequester.PostByJson<LoginResponse>(
            () => servers.Running.Address.Web + nameof(Login), new Login(0) { AuthInfo = client.Auth }, TimeSpan.FromMinutes(1));
        await servers.RestartAsync();

        Assert.True((await waiting)!.Ok);
    }

    [Fact]
    public async Task A_request_that_is_repeated_because_its_answer_was_lost_is_done_once()
    {
        await using var servers = await TestServers.StartAsync(settings => settings with { LevelOfNewAccounts = AccountAdminLevel.Administrator });
        var client = await TestClient.CreateAsync(servers);
        var answers = new List<string>();
        // Two requests share key a, and b is new, so two of the three grants count: 1000 + 5 + 5 =
        // 1010. The restart after each one shows that the answer kept for a key outlives the
        // process's servers.
        foreach (var key in (string[])["a", "a", "b"])
        {
            using var http = new HttpClient();
            using var content = JsonContent.Create(new CreateGoldByAdmin(5) { AuthInfo = client.Auth }, options: WireJson.Messages);
            content.Headers.Add(HttpRequester.KeyHeader, key);
            using var answer = await http.PostAsync(servers.Running.Address.Web + nameof(CreateGoldByAdmin), content);
            answers.Add(await answer.Content.ReadAsStringAsync());
            await servers.RestartAsync();
        }

        Assert.Equal(answers[0], answers[1]);
        Assert.Equal(1010, (await client.Login()).UserData.Gold);
    }

    [Theory]
    [InlineData("", "application/json", "127.0.0.1", HttpStatusCode.NotFound)] // another user of the computer
    [InlineData("secret", "text/plain", "127.0.0.1", HttpStatusCode.UnsupportedMediaType)] // a web page can send this without asking
    [InlineData("secret", "application/json", "page.example", HttpStatusCode.NotFound)] // a web page whose name leads to this machine
    [InlineData("secret", "application/json", "127.0.0.1", HttpStatusCode.OK)]
    public async Task Only_the_owners_clients_are_answered(string key, string type, string host, HttpStatusCode expected)
    {
        await using var servers = await TestServers.StartAsync();
        // Only whether the key is empty matters: its text is not sent. An empty one cuts the
        // address down to scheme, host and port, without the path.
        var address = new Uri(key.Length > 0 ? servers.Running.Address.Web : new Uri(servers.Running.Address.Web).GetLeftPart(UriPartial.Authority) + "/");
        using var http = new HttpClient();
        using var request = new HttpRequestMessage(HttpMethod.Post, new Uri(address, nameof(RequestCDNAddress)));
        // Changes the header alone. The connection still goes to the real address.
        request.Headers.Host = host;
        request.Content = new StringContent("{}", Encoding.UTF8, type);

        using var answer = await http.SendAsync(request);

        Assert.Equal(expected, answer.StatusCode);
    }
}
