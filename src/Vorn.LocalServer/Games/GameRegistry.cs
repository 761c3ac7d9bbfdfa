using System.Collections.Concurrent;
using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Games;

/// <summary>Hands the games that the match server has formed to the game server.</summary>
internal sealed class GameRegistry(TimeProvider clock)
{
    private readonly ConcurrentDictionary<long, FormedGame> games = new();

    // Continues where an earlier run of the servers cannot have been: clients may still hold ids of it.
    private long lastId = clock.GetUtcNow().UtcTicks;

    public FormedGame Add(GameMode mode, List<UserGameData> blue, List<UserGameData> red)
    {
        var game = new FormedGame(Interlocked.Increment(ref lastId), mode, blue, red);
        games[game.Id] = game;
        return game;
    }

    public FormedGame? Find(long id) => games.GetValueOrDefault(id);

    public void Remove(long id) => games.TryRemove(id, out _);
}
