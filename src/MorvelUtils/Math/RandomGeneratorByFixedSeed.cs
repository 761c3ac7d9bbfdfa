namespace MorvelUtils.Math;

/// <summary>
/// The source of every draw that all players of a match must make alike: same seed, same order of draws, same numbers.
/// Belongs to the thread that runs its battle.
/// </summary>
public sealed class RandomGeneratorByFixedSeed(int seed) : IRandomGenerator
{
    private readonly SubtractiveGenerator random = new(seed);
    private List<UsedRandom> usedRandoms = [];
    private bool isRecordingUsedRandom;

    public int Seed { get; } = seed;

    /// <summary>The number of draws so far. Writing it does not move the sequence.</summary>
    public int Index { get; set; }

    public int GetRandomPercentage() => GetRandom(0, 100);

    public int GetRandom(int max) => GetRandom(0, max);

    /// <summary>A <paramref name="max"/> below <paramref name="min"/> gives min without a draw; an equal one still draws.</summary>
    public int GetRandom(int min, int max)
    {
        if (max < min)
            return min;

        if (isRecordingUsedRandom)
            usedRandoms.Add(new UsedRandom(min, max, Index, Seed));

        Index++;
        return random.Next(min, max);
    }

    public void StartRecordingUsedRandom() => isRecordingUsedRandom = true;

    /// <summary>Hands out the recorded draws in their order and ends the recording.</summary>
    public List<UsedRandom> GetUsedRandoms()
    {
        var used = usedRandoms;
        usedRandoms = [];
        isRecordingUsedRandom = false;
        return used;
    }

    /// <param name="Index">The generator's count before the draw.</param>
    public sealed record UsedRandom(int Min, int Max, int Index, int Seed);
}
