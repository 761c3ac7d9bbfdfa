using ClientDataContainer;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Storage;

namespace Vorn.LocalServer.Tests;

/// <summary>The servers of one test, with free ports, a fresh folder and a clock that moves only when told.</summary>
internal sealed class TestServers : IAsyncDisposable
{
    /// <summary>It tells which dungeon is open today, to all servers of the process.</summary>
    static TestServers() => ResourceCalculator.Clock = new TestClock();

    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("servers");

    private TestServers(Func<LocalServerSettings, LocalServerSettings>? change)
    {
        var settings = new LocalServerSettings { DataFolder = folder.FullName, Clock = Clock, HasResidents = false, Random = new Luck((ulong)Chance.Seed) };
        Settings = change?.Invoke(settings) ?? settings;
    }

    public LocalServerSettings Settings { get; }

    public TestClock Clock { get; } = new();

    public LocalServers Running { get; private set; } = null!;

    /// <summary>Without it the disk is full as soon as the players' file needs to grow.</summary>
    public bool HasRoom
    {
        set => Running.Get<Database>().Execute($"PRAGMA max_page_count = {(value ? int.MaxValue : 1)}");
    }

    public static async Task<TestServers> StartAsync(Func<LocalServerSettings, LocalServerSettings>? change = null)
    {
        var servers = new TestServers(change);
        servers.Running = await LocalServers.StartAsync(servers.Settings);
        return servers;
    }

    public async Task RestartAsync()
    {
        await Running.DisposeAsync();
        Running = await LocalServers.StartAsync(Settings);
    }

    public Player Find(string nickname) => Running.Players.Transact(() => Running.Players.FindByNickname(nickname)!);

    /// <summary>Gives a player what it would take a test too long to earn.</summary>
    public void Change(string nickname, Action<Player> change) => Running.Players.Transact(() =>
    {
        var player = Running.Players.FindByNickname(nickname)!;
        change(player);
        Running.Players.Save(player);
        return player;
    });

    /// <summary>By somebody who plays no other part.</summary>
    public async Task FoundClanAsync(string name)
    {
        var founder = await TestClient.CreateAsync(this);
        Change(founder.Nickname, static player => player.Resources.Cash = Consts.ClanCreateGem);
        Assert.True((await founder.Ask(new CreateClan(name, Regions.Korea))).Ok);
    }

    public async ValueTask DisposeAsync()
    {
        await Running.DisposeAsync();
        folder.Delete(recursive: true);
    }
}

/// <summary>Begins on a Wednesday at noon.</summary>
internal sealed class TestClock : TimeProvider
{
    private DateTimeOffset now = new(2026, 3, 4, 12, 0, 0, TimeSpan.Zero);

    public override TimeZoneInfo LocalTimeZone => Zone;

    public TimeZoneInfo Zone { get; init; } = TimeZoneInfo.Utc;

    public override DateTimeOffset GetUtcNow() => now;

    public void Move(TimeSpan time) => now += time;
}
