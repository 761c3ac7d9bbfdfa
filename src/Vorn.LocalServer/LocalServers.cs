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
    private readonly Parts parts;
    private readonly WebServer web;
    private readonly MatchServer match;
    private readonly GameServer game;

    private LocalServers(Parts parts)
    {
        this.parts = parts;
        match = parts.Get<MatchServer>();
        game = parts.Get<GameServer>();
        web = parts.Get<WebServer>();
    }

    /// <summary>The base address of the web API. Ends with a slash.</summary>
    public string WebAddress => web.Address;

    public int MatchPort => match.Port;

    public int GamePort => game.Port;

    /// <summary>Throws an <see cref="IOException"/> when a port is taken, as a rule by the servers of another client, which serve this one as well.</summary>
    public static async Task<LocalServers> StartAsync(LocalServerSettings settings)
    {
        var parts = new Parts(
            (typeof(LocalServerSettings), settings), (typeof(TimeProvider), settings.Clock), (typeof(IRandomGenerator), new RandomGenerator()));
        try
        {
            // The game's start waits for this, so the two that take longest run side by side.
            await Task.WhenAll(Task.Run(parts.Get<PlayerStore>), Task.Run(() => parts.Get<WebServer>().ListenAsync()));

            var servers = new LocalServers(parts);
            if (!servers.match.Start() || !servers.game.Start())
                throw new IOException($"port {settings.MatchPort} or {settings.GamePort} is taken");
            servers.web.Open();
            Log.Info($"local servers at {servers.WebAddress}, {servers.MatchPort} and {servers.GamePort}");
            return servers;
        }
        catch
        {
            await parts.DisposeAsync();
            throw;
        }
    }

    public async ValueTask DisposeAsync()
    {
        await web.DisposeAsync(); // first: running requests need all the others
        await parts.DisposeAsync();
    }
}
