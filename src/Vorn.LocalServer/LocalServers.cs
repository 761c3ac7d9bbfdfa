using MorvelUtils.Log;
using MorvelUtils.Math;
using Vorn.LocalServer.Games;
using Vorn.LocalServer.Match;
using Vorn.LocalServer.Periods;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Storage;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer;

/// <summary>
/// The servers for one machine. They run inside the client, so that one program is the whole game, or as a program of
/// their own, and can be stopped and started again while clients run: everything they know is on the disk.
/// </summary>
public sealed class LocalServers : IAsyncDisposable
{
    private const int LongestBrowserStart = 30_000;

    private readonly ServerFolder folder;
    private readonly Components components;
    private readonly WebServer web;
    private readonly MatchServer match;
    private readonly GameServer game;

    private LocalServers(ServerFolder folder, Components components)
    {
        this.folder = folder;
        this.components = components;
        match = components.Get<MatchServer>();
        game = components.Get<GameServer>();
        web = components.Get<WebServer>();
    }

    public LocalServerAddress Address => new(web.Address, match.Port, game.Port);

    internal GameRegistry Games => components.Get<GameRegistry>();

    internal PlayerStore Players => components.Get<PlayerStore>();

    /// <summary>For tools and tests that do what a live game would take too long for.</summary>
    internal T Get<T>() => components.Get<T>();

    /// <summary>Set when the players' file was damaged. They should hear of it.</summary>
    public ProgressDamage? Damage => components.Get<DatabaseFile>().Damage;

    /// <summary>Where the servers are reached that have the folder of these settings. Null while there are none.</summary>
    public static LocalServerAddress? FindRunning(LocalServerSettings settings) => ServerFolder.FindAddress(settings.DataFolder);

    public static async Task<LocalServers> StartAsync(LocalServerSettings settings) =>
        await TryStartAsync(settings) ?? throw new IOException($"other servers have {settings.DataFolder}");

    /// <summary>Null when other servers have the folder: they serve every client that finds them.</summary>
    public static async Task<LocalServers?> TryStartAsync(LocalServerSettings settings)
    {
        if (ServerFolder.TryTake(settings.DataFolder) is not { } folder)
            return null;

        var components = new Components(
            (typeof(LocalServerSettings), settings), (typeof(TimeProvider), settings.Clock), (typeof(IRandomGenerator), settings.Random));
        try
        {
            // The game's start waits for this, so the two that take longest run side by side.
            await Task.WhenAll(Task.Run(components.Get<PlayerStore>), Task.Run(() => components.Get<WebServer>().ListenAsync()));

            components.Get<Database>().Beginning = () => components.Get<Timetable>().GoOn();
            var servers = new LocalServers(folder, components);
            if (!servers.match.Start() || !servers.game.Start())
                throw new IOException("no free port was found");
            servers.web.Open();
            folder.Announce(servers.Address);
            Log.Info($"local servers at ports {servers.web.Port}, {servers.match.Port} and {servers.game.Port}");
            return servers;
        }
        catch
        {
            await components.DisposeAsync();
            folder.Dispose();
            throw;
        }
    }

    /// <summary>Until no live game is left that somebody plays or waits for.</summary>
    /// <param name="alsoAway">And none that somebody has left who may still come back, as after a broken line.</param>
    public async Task WaitForPlayersAsync(bool alsoAway)
    {
        while (Games.IsAnybodyPlaying(orAway: alsoAway) || match.IsAnybodyWaiting)
            await Task.Delay(TimeSpan.FromSeconds(0.5));
    }

    /// <summary>Until a page that was opened at this moment has been fetched: a browser may only just be starting.</summary>
    /// <param name="opened">In milliseconds as <see cref="Environment.TickCount64"/>.</param>
    public async Task WaitForReaderAsync(long opened)
    {
        while (web.LastPageSent < opened && Environment.TickCount64 < opened + LongestBrowserStart)
            await Task.Delay(TimeSpan.FromSeconds(0.1));
    }

    public async ValueTask DisposeAsync()
    {
        folder.WithdrawAddress();
        await web.DisposeAsync(); // first: running requests need all the others
        await Games.PlayOutAsync();
        components.Get<Database>().NeedsCopy = true; // damage while nobody plays then costs nobody anything
        await components.DisposeAsync();
        folder.Dispose();
    }
}
