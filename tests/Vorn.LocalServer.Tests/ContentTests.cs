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
        foreach (var address in notices!.SelectMany(notice => notice.ImageUrls).Distinct())
            Assert.Equal([0x89, (byte)'P', (byte)'N', (byte)'G'], (await http.GetByteArrayAsync(address))[..4]);
        foreach (var page in (string[])["tos_ko.html", "tos_en.html", "tos_ja.html", "tos_zh-hans.html", "tos_zh-hant.html", "store.html"])
            Assert.Contains("<html", await http.GetStringAsync(content + page));

        foreach (var path in (string[])["missing.png", "", "..%2fdata%2fGoods.json", "%2e%2e/data/Goods.json", "/etc/passwd"])
            Assert.Equal(HttpStatusCode.NotFound, (await http.GetAsync(content + path)).StatusCode);
    }
}
