using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Storage;

namespace Vorn.LocalServer.Tests;

/// <summary>What the servers' periods do at their ends.</summary>
public sealed class PeriodTests
{
    private const int WeeklyGoods = 1002;
    private const int MonthlyGoods = 1001;

    [Fact]
    public async Task What_earlier_versions_have_stored_of_the_running_week_goes_on()
    {
        const int Week = 113; // since the beginning of 2024
        await using var servers = await TestServers.StartAsync();
        var (idle, active) = (await TestClient.CreateAsync(servers), await TestClient.CreateAsync(servers));
        await servers.FoundClanAsync("Foxes");
        await servers.FoundClanAsync("Cats");
        servers.Running.Get<Database>().Transact(() =>
        {
            var (documents, clans) = (servers.Running.Get<DocumentStore>(), servers.Running.Get<ClanStore>());
            documents.Forget("time/", "time0");
            documents.Save("dungeon/week", new { Week = Week - 1 });
            foreach (var name in (string[])["Foxes", "Cats"])
            {
                var clan = clans.Find(name)!;
                clan.DungeonFloor = 1005;
                clans.Save(clan);
            }
        });
        servers.Change(idle.Nickname, player =>
        {
            player.ClanName = "Cats";
            player.ClanDungeonScore = ((Week - 1) * 1_000_000) + 300;
            player.ClanPurchases = [new(WeeklyGoods) { Count = 2, Since = new DateOnly(2026, 2, 23) }, new(MonthlyGoods) { Count = 1, Since = new DateOnly(2026, 3, 1) }];
        });
        servers.Change(active.Nickname, player =>
        {
            player.ClanName = "Foxes";
            player.ClanDungeonScore = (Week * 1_000_000) + 200;
            player.ClanPurchases = [new(WeeklyGoods) { Count = 2, Since = new DateOnly(2026, 3, 2) }];
        });
        await servers.RestartAsync();

        Assert.Equal([MonthlyGoods], (await idle.Login()).ClanGoodsPurchasedInfo.Select(static info => info.TemplateId));
        Assert.Equal([WeeklyGoods], (await active.Login()).ClanGoodsPurchasedInfo.Select(static info => info.TemplateId));
        Assert.Equal((0, 1001), await RankOf(idle));
        Assert.Equal((200, 1005), await RankOf(active));

        servers.Clock.Move(TimeSpan.FromDays(7));
        Assert.Empty((await idle.Login()).PostDatas);
        Assert.NotEmpty((await active.Login()).PostDatas);
        Assert.Equal((0, 1001), await RankOf(active));

        static async Task<(int, int)> RankOf(TestClient client) => (await client.Ask(new LoadClanDungeonMyRank())).MyRank is var own ? (own.Point, own.TemplateId) : default;
    }

    [Fact]
    public async Task Three_months_without_anybody_are_soon_caught_up_with()
    {
        await using var servers = await TestServers.StartAsync(static settings => settings with { HasResidents = true });
        var client = await TestClient.CreateAsync(servers);
        servers.Change(client.Nickname, static player => player.ClanDungeonScore = player.Tournament.Point = 1_000_000);
        var before = CountWrites();

        servers.Clock.Move(TimeSpan.FromDays(90));
        await client.Login();

        Assert.InRange(CountWrites() - before, 1, 2500); // records that are read and written take nearly all of the time
        Assert.Equal(1, client.State.PreviousTournamentInfo!.Own!.Rank);
        Assert.True((await client.Ask(new LoadHighestClanDungeonRankers())).ClanDungeonUserRecords.Count > 50);

        long CountWrites() => servers.Running.Get<Database>().Transact(() => servers.Running.Get<Database>().Changes);
    }
}
