/*
 * Collects battle state hashes from the server's games and from client replicas, and queues a text
 * for a hash that disagrees with the first one stored for the same seed, round, players and turn.
 * Both sources end in one private Add, whose collections can be used from several threads at once.
 */
using System.Collections.Concurrent;
using GameContents.Battle;
using GameContents.Live;
using Vorn.LocalServer.Games;

namespace Vorn.LocalServer.Tests.LiveGames;

/// <summary>Compares the state of the server with that of every client after each turn of a battle.</summary>
internal sealed class StateComparer
{
    private readonly ConcurrentDictionary<(int Seed, int Round, string Battle, int Turn), ulong> states = new();
    private readonly ConcurrentQueue<string> differences = new();
    private int compared;

    public int Compared => compared;

    public IReadOnlyCollection<string> Differences => differences;

    public void Watch(GameRegistry games) => games.Opened = game => game.TurnPlayed = (battle, round) => Add("server", battle, round);

    public void Add(string player, GameReplica replica) => Add(player, replica.Battle!, replica.Game!.Round);

    private void Add(string machine, Battle battle, int round)
    {
        var players = battle.GetAllUnitsInBattle().FindAll(static unit => !unit.IsNpc).ConvertAll(static unit => unit.Nickname);
        // Sorted so that the key doesn't depend on the order in which a machine lists its units.
        players.Sort(StringComparer.Ordinal);
        var key = (battle.GetRandomGeneratorSeed() - round, round, string.Join(' ', players), battle.CurrentTurn);
        var hash = battle.GetStateHash();
        Interlocked.Increment(ref compared);
        // GetOrAdd returns what was stored first, so the first hash for a key is compared with
        // itself and can't differ.
        if (states.GetOrAdd(key, hash) != hash)
            differences.Enqueue($"{machine} differs in {key}");
    }
}
