using Microsoft.Extensions.DependencyInjection;
using MorvelUtils.Log;
using MorvelUtils.Math;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Games;
using Vorn.LocalServer.Handlers.Accounts;
using Vorn.LocalServer.Match;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer;

/// <summary>
/// The servers for one machine. They run inside the client, so that one program is the whole game, or as a program of
/// their own, and can be stopped and started again while clients run: everything they know is on the disk.
/// </summary>
public sealed class LocalServers : IAsyncDisposable
{
    private readonly ServiceProvider services;
    private readonly WebServer web;
    private readonly MatchServer match;
    private readonly GameServer game;

    private LocalServers(ServiceProvider services)
    {
        this.services = services;
        match = services.GetRequiredService<MatchServer>();
        game = services.GetRequiredService<GameServer>();
        web = services.GetRequiredService<WebServer>(); // last: what is made last is stopped first, and the players' file must outlive all requests
    }

    /// <summary>The base address of the web API. Ends with a slash.</summary>
    public string WebAddress => web.Address;

    public int MatchPort => match.Port;

    public int GamePort => game.Port;

    /// <summary>Throws an <see cref="IOException"/> when a port is taken, as a rule by the servers of another client, which serve this one as well.</summary>
    public static async Task<LocalServers> StartAsync(LocalServerSettings settings)
    {
        var services = new ServiceCollection()
            .AddSingleton(settings)
            .AddSingleton(settings.Clock)
            .AddSingleton<IRandomGenerator, RandomGenerator>()
            .AddSingleton<ServerAddresses>()
            .AddSingleton<PlayerStore>()
            .AddSingleton<NewPlayers>()
            .AddSingleton<DailyReset>()
            .AddSingleton<RewardGiver>()
            .AddSingleton<Mailbox>()
            .AddSingleton<TrophyRoads>()
            .AddSingleton<Identities>()
            .AddSingleton<GameRegistry>()
            .AddSingleton<ComputerPlayers>()
            .AddSingleton<WebServer>()
            .AddSingleton<MatchServer>()
            .AddSingleton<GameServer>()
            .BuildServiceProvider();
        try
        {
            var servers = new LocalServers(services);
            await servers.web.StartAsync();
            if (!servers.match.Start() || !servers.game.Start())
                throw new IOException($"port {settings.MatchPort} or {settings.GamePort} is taken");
            Log.Info($"local servers at {servers.WebAddress}, {servers.MatchPort} and {servers.GamePort}");
            return servers;
        }
        catch
        {
            await services.DisposeAsync();
            throw;
        }
    }

    public ValueTask DisposeAsync() => services.DisposeAsync();
}
