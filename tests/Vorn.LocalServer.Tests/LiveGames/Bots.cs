/*
 * Provides the bots for tests with live games and gathers what differs between their battles and
 * the server's. Watch hooks two comparers into the games the servers open, and Create hands the
 * same two to the bots, so both sides report to one Comparison. Watch has to come before the first
 * game opens, or that game is missed.
 */
using Vorn.Client.Dummy;

namespace Vorn.LocalServer.Tests.LiveGames;

internal static class Bots
{
    /// <summary>With a game, also on a machine that has much else to do.</summary>
    public static readonly TimeSpan Patience = TimeSpan.FromSeconds(90);

    private static readonly string Differences = Path.Combine(MorvelUtils.Framework.ContentFolder.Root, "..", "artifacts", "live");

    /// <summary>Compares the games of these servers with those of the bots that are made with it.</summary>
    public static Comparison Watch(TestServers servers)
    {
        var comparison = new Comparison(new StateComparer(Differences), new FieldComparer());
        // This replaces what was set before. A test that assigns Opened later loses the
        // comparison, one that uses += keeps it.
        servers.Running.Games.Opened = game =>
        {
            game.TurnPlayed = (battle, round) => comparison.States.Add("server", battle, round);
            game.Reached = comparison.Fields.Add;
        };
        return comparison;
    }

    /// <summary>Players with accounts of their own.</summary>
    public static async Task<DummyClient[]> Create(
        TestServers servers, Comparison comparison, int count, Func<DummyClientSettings, DummyClientSettings>? change = null,
        Action<DummyCGMessageHandler>? connecting = null)
    {
        var address = servers.Running.Address;
        var settings = new DummyClientSettings(address.Web, address.MatchPort, address.GamePort);
        settings = change?.Invoke(settings) ?? settings;
        var bots = Enumerable.Range(0, count).Select(_ => new DummyClient(settings) { Watch = comparison.States, Fields = comparison.Fields, Connecting = connecting }).ToArray();
        await Task.WhenAll(bots.Select(static bot => bot.CreateAccount()));
        return bots;
    }

    /// <summary>
    /// Asks every 20 ms and fails the test after Patience. The condition is asked once more at the
    /// end, so it has to stay true once it is: a state that lasts only for a moment can be missed.
    /// </summary>
    public static async Task Wait(Func<bool> condition)
    {
        for (var waiting = DateTime.UtcNow; !condition() && DateTime.UtcNow - waiting < Patience;)
            await Task.Delay(20);
        Assert.True(condition());
    }

    public sealed record Comparison(StateComparer States, FieldComparer Fields)
    {
        public IEnumerable<string> Differences => States.Differences.Concat(Fields.Differences);
    }
}
