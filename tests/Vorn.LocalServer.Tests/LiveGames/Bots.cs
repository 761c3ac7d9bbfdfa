using Vorn.Client.Dummy;

namespace Vorn.LocalServer.Tests.LiveGames;

internal static class Bots
{
    private static readonly string Differences = Path.Combine(MorvelUtils.Framework.ContentFolder.Root, "..", "artifacts", "live");

    /// <summary>Compares the battles of these servers with those of the bots that are made with it.</summary>
    public static StateComparer Watch(TestServers servers)
    {
        var states = new StateComparer(Differences);
        servers.Running.Games.Opened = game => game.TurnPlayed = (battle, round) => states.Add("server", battle, round);
        return states;
    }

    /// <summary>Players with accounts of their own.</summary>
    public static async Task<DummyClient[]> Create(
        TestServers servers, StateComparer states, int count, Func<DummyClientSettings, DummyClientSettings>? change = null)
    {
        var address = servers.Running.Address;
        var settings = new DummyClientSettings(address.Web, address.MatchPort, address.GamePort);
        settings = change?.Invoke(settings) ?? settings;
        var bots = Enumerable.Range(0, count).Select(_ => new DummyClient(settings) { Watch = states }).ToArray();
        await Task.WhenAll(bots.Select(static bot => bot.CreateAccount()));
        return bots;
    }
}
