using System.Collections.Concurrent;
using System.Text.Json;
using MorvelUtils.Framework;
using MorvelUtils.Log;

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

    /// <summary>The group of the two characters around the place.</summary>
    private const ulong AcrossPlace = 7;

    private const int Never = -1_000_000;

    private static readonly ConcurrentDictionary<Script, Phrases?> Known = new();

    private readonly Dictionary<ulong, int> weights = [];
    private readonly int threshold;

    private Phrases(Table table)
    {
        for (var group = 0; group < Groups.Length; group++)
        {
            foreach (var (characters, weight) in table.Weights[Groups[group].Name])
                weights.Add(characters.Aggregate((ulong)group, static (key, character) => Key(key, character)), weight);
        }

        threshold = weights.Values.Sum() / 2;
        foreach (var word in table.Words)
        {
            for (var i = 1; i < word.Length; i++)
                weights[Key(Key(AcrossPlace, word[i - 1]), word[i])] = Never;
        }
    }

    /// <summary>Those of the interface's language. Korean and English write blanks.</summary>
    public static Phrases? Current => Fonts.Script is Script.Korean or Script.English ? null : Known.GetOrAdd(Fonts.Script, Load);

    /// <summary>Without its table a language is still readable: then lines end between any two characters.</summary>
    private static Phrases? Load(Script script)
    {
        var file = ContentFolder.PathOf("phrases", script + ".json");
        try
        {
            return new Phrases(JsonSerializer.Deserialize<Table>(File.ReadAllBytes(file))!);
        }
        catch (Exception error) when (error is IOException or JsonException)
        {
            Log.Error($"{file} can't be read, so lines may end within words: {error.Message}");
            return null;
        }
    }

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

    /// <param name="Words">Of the game; the weights alone would tear them.</param>
    private sealed record Table(string[] Words, Dictionary<string, Dictionary<string, int>> Weights);

    private static ulong Key(ulong before, int codepoint) => (before << 20) | (uint)codepoint;
}
