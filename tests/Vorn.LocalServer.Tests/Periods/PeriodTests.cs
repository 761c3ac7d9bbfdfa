/*
 * Checks what the servers do when a season, a day or a tournament is over, and how they catch up
 * after a long absence. Nothing waits for real time: a test changes a player through
 * servers.Change, moves the test clock, and reads the outcome from the next login or request. The
 * countdown that a login returns also serves to move the clock exactly onto an end. Only the test
 * of summer time runs without servers and asks ResetTimes directly.
 */
using System.Globalization;
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Storage;

namespace Vorn.LocalServer.Tests;

/// <summary>What the servers' periods do at their ends.</summary>
public sealed class PeriodTests
{
    [Theory]
    [InlineData(1_000_000, 1, "Arena season: rank 1", "ChestLegendary", "Labyrinth season: rank #", "ChestWood")] // nobody is worse
    [InlineData(0, 1_000_000, "Labyrinth season: rank 1", "ChestLegendary")] // on one of the boards
    public async Task When_the_countdown_on_the_doors_is_over_a_season_brings_a_chest_for_the_place(int trophies, int record, params string[] mails)
    {
        await using var servers = await TestServers.StartAsync(static settings => settings with { HasResidents = true });
        var client = await TestClient.CreateAsync(servers);
        servers.Change(client.Nickname, player => (player.Resources.TrophyPoint, player.Resources.HighestPveRecord) = (trophies, record));
        var left = (await client.Login()).LeftSecondsToArenaSeasonEnd;
        Assert.Equal(left, client.State.LeftSecondsToLabyrinthSeasonEnd);

        servers.Clock.Move(TimeSpan.FromSeconds(left - 1));
        Assert.Empty((await client.Login()).PostDatas);
        // Counted one second before the end, as the records of the others are not known
        // beforehand. With 40 better players the # becomes 41; equal records are not counted and
        // cost no place.
        var better = servers.Running.Players.Transact(() => servers.Running.Get<RankingBoards>().Top(Board.Labyrinth, int.MaxValue).Count(other => other.Resources.HighestPveRecord > record));
        servers.Clock.Move(TimeSpan.FromSeconds(1));
        // Each mail becomes two strings, its text and the StringId of its box, in the order of the
        // row. With 0 trophies the arena sends nothing, so that row has a single pair.
        Assert.Equal(mails.Select(mail => mail.Replace("#", $"{better + 1}", StringComparison.Ordinal)), (await client.Login()).PostDatas.SelectMany(static mail => (string[])[mail.Content, TemplateContainer<BoxesTemplate>.Find((int)mail.ObjectId).StringId]));
        Assert.Equal((trophies, record), (client.State.UserData.TrophyPoint, client.State.UserData.HighestPveRecord));
        Assert.All(servers.Running.Players.Transact(() => servers.Running.Get<RankingBoards>().Top(Board.Labyrinth, 100)), other => Assert.True(!other.IsComputer || other.Mails.Count == 0));
    }

    /// <summary>Ann has looked in once with the clock a year ahead, and got a chest for that. Bob comes later.</summary>
    [Fact]
    public async Task Each_season_has_one_chest_for_everybody_whatever_the_clock_has_shown()
    {
        await using var servers = await TestServers.StartAsync();
        var ann = await CreateRankedAsync();
        servers.Clock.Move(TimeSpan.FromDays(365));
        Assert.Equal(1, await CountChestsAsync(ann));
        servers.Clock.Move(TimeSpan.FromDays(-365));
        var bob = await CreateRankedAsync();
        for (var month = 1; month <= 13; month++)
        {
            servers.Clock.Move(TimeSpan.FromSeconds((await bob.Login()).LeftSecondsToArenaSeasonEnd));
            // Ann's chest from 365 days ahead was for the last season over by then, the twelfth
            // from the start. She gets none when the clock reaches that end again, while Bob, who
            // never saw it early, does.
            Assert.Equal((month, month == 12 ? 0 : 1, 1), (month, await CountChestsAsync(ann), await CountChestsAsync(bob)));
        }

        async Task<TestClient> CreateRankedAsync()
        {
            var client = await TestClient.CreateAsync(servers);
            servers.Change(client.Nickname, static player => player.Resources.TrophyPoint = 100);
            return client;
        }

        async Task<int> CountChestsAsync(TestClient client)
        {
            var mails = (await client.Login()).PostDatas;
            // Collects the mails, so that the next count holds new ones only.
            await client.Ask(new ReceivePosts(mails.ConvertAll(static mail => mail.Id)));
            return mails.Count;
        }
    }

    /// <summary>
    /// Berlin's 29th of March begins at 23:00Z and its 25th of October at 22:00Z; they last 82800
    /// and 90000 seconds. In Havana the first of the two midnights counts, hence 24 hours and not
    /// 25.
    /// </summary>
    [Theory]
    [InlineData("Europe/Berlin", "2026-03-28T23:00Z", 23)]
    [InlineData("Europe/Berlin", "2026-10-24T22:00Z", 25)]
    [InlineData("America/Havana", "2026-10-31T04:00Z", 24)] // the next midnight comes twice
    public void The_countdown_to_the_next_day_knows_summer_time(string zone, string midnight, int hours)
    {
        var clock = new TestClock { Zone = TimeZoneInfo.FindSystemTimeZoneById(zone) };
        clock.Move(DateTimeOffset.Parse(midnight, CultureInfo.InvariantCulture) - clock.GetUtcNow());
        Assert.Equal(hours * 3600, ResetTimes.From(clock).Day);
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

        // The lower limit proves that the absence was caught up with at all.
        Assert.InRange(CountWrites() - before, 1, 2500); // records that are read and written take nearly all of the time
        Assert.Equal(1, client.State.PreviousTournamentInfo!.Own!.Rank);
        Assert.True((await client.Ask(new LoadHighestClanDungeonRankers())).ClanDungeonUserRecords.Count > 50);

        long CountWrites() => servers.Running.Get<Database>().Transact(() => servers.Running.Get<Database>().Changes);
    }
}
