/*
 * Checks over plain HTTP what the content address hands out: notices with their pictures, and
 * nothing from outside its folder. The second test follows how the servers, when they end, wait
 * for a browser to fetch a page.
 */
using System.Net;
using System.Net.Http.Json;
using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Tests;

public class ContentTests
{
    [Fact]
    public async Task The_client_finds_the_notices_with_their_pictures_and_nothing_outside_the_folder()
    {
        await using var servers = await TestServers.StartAsync();
        var client = new TestClient(() => servers.Running.Address.Web);
        var content = (await client.Send(new RequestCDNAddress()))!.CDNAddress[0];

        using var http = new HttpClient();
        var notices = await http.GetFromJsonAsync<List<ImageNoticeModel>>(content + "imagenotices/imagenoticelist.json");
        // A PNG file starts with these four bytes, so an error page sent in place of a picture
        // would fail.
        foreach (var address in notices!.SelectMany(notice => notice.ImageUrls).Distinct())
            Assert.Equal([0x89, (byte)'P', (byte)'N', (byte)'G'], (await http.GetByteArrayAsync(address))[..4]);

        foreach (var path in (string[])["missing.png", "", "..%2fdata%2fGoods.json", "%2e%2e/data/Goods.json", "/etc/passwd"])
            Assert.Equal(HttpStatusCode.NotFound, (await http.GetAsync(content + path)).StatusCode);
    }

    [Fact]
    public async Task Servers_that_end_wait_for_the_browser_that_is_still_starting()
    {
        await using var servers = await TestServers.StartAsync();
        var content = (await new TestClient(() => servers.Running.Address.Web).Send(new RequestCDNAddress()))!.CDNAddress[0];
        using var http = new HttpClient();

        // The argument is the moment from which the wait is counted, in milliseconds of
        // TickCount64. Fetching the list leaves the wait open; the HTML page ends it.
        var waiting = servers.Running.WaitForReaderAsync(Environment.TickCount64);
        await http.GetStringAsync(content + "imagenotices/imagenoticelist.json"); // the game's own doing
        Assert.False(waiting.IsCompleted);
        await http.GetStringAsync(content + "update_en.html");
        await waiting.WaitAsync(TimeSpan.FromSeconds(10));
        // Counted from a minute ago the wait is already over, even without a reader.
        Assert.True(servers.Running.WaitForReaderAsync(Environment.TickCount64 - 60_000).IsCompleted); // nobody comes any more
    }
}
