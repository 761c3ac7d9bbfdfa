using System.Net;
using Microsoft.Extensions.DependencyInjection;
using MorvelUtils.Log;
using MorvelUtils.Math;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Handlers.Accounts;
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

    private LocalServers(ServiceProvider services, WebServer web)
    {
        this.services = services;
        this.web = web;
    }

    /// <summary>The base address of the web API. Ends with a slash.</summary>
    public string WebAddress => web.Address;

    /// <summary>Throws an <see cref="IOException"/> when a port is taken, as a rule by the servers of another client, which serve this one as well.</summary>
    public static async Task<LocalServers> StartAsync(LocalServerSettings settings)
    {
        var services = new ServiceCollection()
            .AddSingleton(settings)
            .AddSingleton(settings.Clock)
            .AddSingleton<IRandomGenerator, RandomGenerator>()
            .AddSingleton<ServerAddresses>()
            .AddSingleton(_ => new PlayerStore(settings.DataFolder))
            .AddSingleton<NewPlayers>()
            .AddSingleton<DailyReset>()
            .AddSingleton<RewardGiver>()
            .AddSingleton<Mailbox>()
            .AddSingleton<TrophyRoads>()
            .AddSingleton<Identities>()
            .BuildServiceProvider();
        var web = new WebServer(services, settings.WebPort);
        try
        {
            await web.StartAsync();
        }
        catch
        {
            await services.DisposeAsync();
            throw;
        }

        services.GetRequiredService<ServerAddresses>().Content = web.ContentAddress;
        Log.Info($"local servers at {web.Address}");
        return new LocalServers(services, web);
    }

    public async ValueTask DisposeAsync()
    {
        await web.DisposeAsync();
        await services.DisposeAsync();
    }
}
