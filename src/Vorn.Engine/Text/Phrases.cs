using System.Collections.Concurrent;
using System.Text.Json;
using MorvelUtils.Framework;

namespace Vorn.Engine.Text;

/// <summary>
/// Finds the phrases of a language that writes no blanks. Its table knows what stands around the place between two of them: a few
/// characters, where they are, and how much they speak for such a place.
/// </summary>
internal sealed class Phrases
{
    /// <summary>The table's names for where characters stand: the first of them, counted from the place, and how many they are.</summary>
    private static readonly (string Name, int First, int Length)[] Groups =
    [
        ("UW1", -3, 1), ("UW2", -2, 1), ("UW3", -1, 1), ("UW4", 0, 1), ("UW5", 1, 1), ("UW6", 2, 1),
        ("BW1", -2, 2), ("BW2", -1, 2), ("BW3", 0, 2),
        ("TW1", -3, 3), ("TW2", -2, 3), ("TW3", -1, 3), ("TW4", 0, 3),
    ];

    private static readonly ConcurrentDictionary<Script, Phrases?> Known = new();

    private readonly Dictionary<ulong, int> weights = [];
    private readonly int threshold;

    private Phrases(Dictionary<string, Dictionary<string, int>> table)
    {
        for (var group = 0; group < Groups.Length; group++)
        {
            foreach (var (characters, weight) in table[Groups[group].Name])
                weights.Add(characters.Aggregate((ulong)group, static (key, character) => Key(key, character)), weight);
        }

        threshold = weights.Values.Sum() / 2;
    }

    /// <summary>Those of the interface's language, if it needs any.</summary>
    public static Phrases? Current => Known.GetOrAdd(Fonts.Script, static script =>
        ContentFolder.PathOf("phrases", script + ".json") is var file && File.Exists(file)
            ? new Phrases(JsonSerializer.Deserialize<Dictionary<string, Dictionary<string, int>>>(File.ReadAllBytes(file))!)
            : null);

    /// <summary>Whether one begins with this letter.</summary>
    public bool BeginsWith(ReadOnlySpan<Letter> letters, int next)
    {
        var sum = 0;
        for (var group = 0; group < Groups.Length; group++)
        {
            var (_, first, length) = Groups[group];
            if (next + first < 0 || next + first + length > letters.Length)
                continue;

            var key = (ulong)group;
            foreach (var letter in letters.Slice(next + first, length))
                key = Key(key, letter.Codepoint);
            sum += weights.GetValueOrDefault(key);
        }

        return sum > threshold;
    }

    private static ulong Key(ulong before, int codepoint) => (before << 20) | (uint)codepoint;
}
