using Protocol.GameWebAndClient;
using Vorn.LocalServer.Storage;

namespace Vorn.LocalServer.Tests;

/// <summary>What the servers' periods do at their ends.</summary>
public sealed class PeriodTests
{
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
