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
}
