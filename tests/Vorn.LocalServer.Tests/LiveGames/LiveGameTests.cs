using Vorn.LocalServer.Games;

namespace Vorn.LocalServer.Tests.LiveGames;

public class LiveGameTests
{
    private static readonly LiveGameSettings Quick = new()
    {
        JoinWait = TimeSpan.FromSeconds(5),
        HeroPhase = TimeSpan.FromMilliseconds(50),
        RoundPause = TimeSpan.FromMilliseconds(50),
        UnwatchedTurn = TimeSpan.FromMilliseconds(20),
    };

    [Fact]
    public async Task Six_players_play_an_arena_game_and_every_machine_has_the_same_battles()
    {
        await using var servers = await TestServers.StartAsync(static settings => settings with { Games = Quick });
        var states = new StateComparer();
        states.Watch(servers.Running.Games);
        var bots = await Bots.Create(servers, states, 6, static settings => settings with { WishesPerHundredTurns = 50 });

        var ends = await Task.WhenAll(bots.Select(static bot => bot.PlayGame())).WaitAsync(TimeSpan.FromSeconds(60));

        Assert.Empty(states.Differences);
        Assert.Equal(3, ends.Count(static end => end!.Win));
        Assert.True(states.Compared > 500, $"{states.Compared} states");
    }

    [Fact]
    public async Task Delays_broken_lines_and_returns_change_no_battle_and_lose_nobody()
    {
        await using var servers = await TestServers.StartAsync(static settings => settings with
        {
            Games = Quick,
            MatchWait = TimeSpan.FromMilliseconds(200),
        });
        var states = new StateComparer();
        states.Watch(servers.Running.Games);
        var bots = await Bots.Create(servers, states, 40, static settings => settings with
        {
            MaxReportDelay = TimeSpan.FromMilliseconds(10),
            WishesPerHundredTurns = 50,
            LossesPerThousandTurns = 10,
            TimeAway = TimeSpan.FromMilliseconds(50),
        });

        var games = await Task.WhenAll(bots.Select(PlayGames)).WaitAsync(TimeSpan.FromSeconds(100));

        Assert.Empty(states.Differences);
        Assert.True(games.Sum() > 0);
        File.WriteAllText("/tmp/games-live.txt", $"{games.Sum()} ends seen, {bots.Sum(bot => bot.Returns)} returns, {states.Compared} states");

        static async Task<int> PlayGames(Vorn.Client.Dummy.DummyClient bot)
        {
            var ends = 0;
            for (var i = 0; i < 5; i++)
                ends += await bot.PlayGame() is null ? 0 : 1;
            return ends;
        }
    }
}
