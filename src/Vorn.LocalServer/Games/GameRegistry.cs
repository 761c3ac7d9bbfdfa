using System.Collections.Concurrent;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Games;

/// <summary>All live games that are not decided yet. The match server opens them, the game server leads the players in.</summary>
internal sealed class GameRegistry(LocalServerSettings settings, GameResults results, TimeProvider clock, IRandomGenerator random)
{
    private readonly ConcurrentDictionary<long, LiveGame> games = new();

    // Continues where an earlier run of the servers cannot have been: clients may still hold ids of it.
    private long lastId = clock.GetUtcNow().UtcTicks;

    /// <summary>Told about every new game before anything happens in it.</summary>
    public Action<LiveGame>? Opened { get; set; }

    public LiveGame Open(GameMode mode, int stageNo, List<UserGameData> blue, List<UserGameData> red, LiveGameSettings? ownSettings = null)
    {
        var game = new LiveGame(Interlocked.Increment(ref lastId), mode, stageNo, blue, red, ownSettings ?? settings.Games, results, clock, random, Remove);
        games[game.Id] = game;
        if (ownSettings is null) // tournaments settle their games themselves
            results.Begin(game);
        Opened?.Invoke(game);
        return game;
    }

    public LiveGame? Find(long id) => games.GetValueOrDefault(id);

    /// <summary>The game that the player has to finish before another one.</summary>
    public LiveGame? FindOf(string nickname) => games.Values.FirstOrDefault(game => game.Expects(nickname));

    /// <summary>A game knows its players by their names until it has its results, also those who have left it or may still come.</summary>
    public bool IsKnown(string nickname) => games.Values.Any(game => game.FindPerson(nickname) is not null);

    /// <param name="orAway">Those count, too, who may still come back.</param>
    public bool IsAnybodyPlaying(bool orAway) => games.Values.Any(game => game.IsPlayed || (orAway && game.IsOpen));

    /// <inheritdoc cref="LiveGame.PlayOutAsync"/>
    public Task PlayOutAsync() => Task.WhenAll(games.Values.Select(static game => game.PlayOutAsync()));

    private void Remove(LiveGame game) => games.TryRemove(game.Id, out _);
}
