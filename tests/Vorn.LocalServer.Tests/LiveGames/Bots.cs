using Vorn.Client.Dummy;

namespace Vorn.LocalServer.Tests.LiveGames;

internal static class Bots
{
    /// <summary>Players with accounts of their own, whose battles are compared with those of the server.</summary>
    public static async Task<DummyClient[]> Create(
        TestServers servers, StateComparer states, int count, Func<DummyClientSettings, DummyClientSettings>? change = null)
    {
        var address = servers.Running.Address;
        var settings = new DummyClientSettings(address.Web, address.MatchPort, address.GamePort);
        settings = change?.Invoke(settings) ?? settings;
        var bots = Enumerable.Range(0, count).Select(_ => MakeBot()).ToArray();
        await Task.WhenAll(bots.Select(static bot => bot.CreateAccount()));
        return bots;

        DummyClient MakeBot()
        {
            DummyClient bot = null!;
            bot = new DummyClient(settings)
            {
                MakeGameHandler = () => new DummyCGMessageHandler(settings, bot.UserInfo.Nickname)
                {
                    TurnPlayed = replica => states.Add(bot.UserInfo.Nickname, replica),
                },
            };
            return bot;
        }
    }
}
