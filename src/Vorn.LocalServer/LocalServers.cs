using MorvelUtils.Log;
using MorvelUtils.Math;
using Vorn.LocalServer.Games;
using Vorn.LocalServer.Match;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer;

/// <summary>
/// The servers for one machine. They run inside the client, so that one program is the whole game, or as a program of
/// their own, and can be stopped and started again while clients run: everything they know is on the disk.
/// </summary>
public sealed class LocalServers : IAsyncDisposable
{
    private readonly Components components;
    private readonly WebServer web;
    private readonly MatchServer match;
    private readonly GameServer game;

    private LocalServers(Components components)
    {
        this.components = components;
        match = components.Get<MatchServer>();
        game = components.Get<GameServer>();
        web = components.Get<WebServer>();
    }

    /// <summary>The base address of the web API. Ends with a slash.</summary>
    public string WebAddress => web.Address;

    public int MatchPort => match.Port;

    public int GamePort => game.Port;

    /// <summary>Throws an <see cref="IOException"/> when a port is taken, as a rule by the servers of another client, which serve this one as well.</summary>
    public static async Task<LocalServers> StartAsync(LocalServerSettings settings)
    {
        var components = new Components(
            (typeof(LocalServerSettings), settings), (typeof(TimeProvider), settings.Clock), (typeof(IRandomGenerator), new RandomGenerator()));
        try
        {
            // The game's start waits for this, so the two that take longest run side by side.
            await Task.WhenAll(Task.Run(components.Get<PlayerStore>), Task.Run(() => components.Get<WebServer>().ListenAsync()));

            var servers = new LocalServers(components);
            if (!servers.match.Start() || !servers.game.Start())
                throw new IOException($"port {settings.MatchPort} or {settings.GamePort} is taken");
            servers.web.Open();
            Log.Info($"local servers at {servers.WebAddress}, {servers.MatchPort} and {servers.GamePort}");
            return servers;
        }
        catch
        {
            await components.DisposeAsync();
            throw;
        }
    }

    public async ValueTask DisposeAsync()
    {
        await web.DisposeAsync(); // first: running requests need all the others
        await components.DisposeAsync();
    }
}
