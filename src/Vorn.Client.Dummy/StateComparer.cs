using System.Collections.Concurrent;
using GameContents.Battle;
using GameContents.Live;
using MorvelUtils.Log;

namespace Vorn.Client.Dummy;

/// <summary>
/// Compares the state of the server with that of every bot after each turn of every battle. All machines must have the same: the
/// messages carry no state, only what players did.
/// </summary>
/// <param name="folder">Where the round is kept in which machines differed, to be played again.</param>
public sealed class StateComparer(string folder)
{
    private readonly ConcurrentDictionary<(int Seed, int Round, string Players, int Turn), ulong> states = new();
    private readonly ConcurrentQueue<string> differences = new();
    private int compared;

    /// <summary>States that another machine had before.</summary>
    public int Compared => compared;

    public IReadOnlyCollection<string> Differences => differences;

    /// <param name="recording">None for the server.</param>
    public void Add(string machine, Battle battle, int round, RoundRecording? recording = null)
    {
        var players = battle.GetAllUnitsInBattle().FindAll(static unit => !unit.IsNpc).ConvertAll(static unit => unit.Nickname);
        players.Sort(StringComparer.Ordinal);
        var key = (battle.GetRandomGeneratorSeed(), round, string.Join(' ', players), battle.CurrentTurn);
        var state = battle.GetStateHash();
        if (states.TryAdd(key, state))
            return;

        Interlocked.Increment(ref compared);
        if (states[key] == state)
            return;

        var difference = $"{machine} differs from others in turn {battle.CurrentTurn} of round {round}, seed {battle.GetRandomGeneratorSeed()}, players {key.Item3}";
        if (differences.IsEmpty && recording is not null)
        {
            var path = Path.Combine(Directory.CreateDirectory(folder).FullName, $"{battle.GetRandomGeneratorSeed()}-{machine}.txt");
            File.WriteAllText(path, recording.ToString());
            difference += $"; the round is in {path}";
        }

        differences.Enqueue(difference);
        Log.Error(difference);
    }
}
