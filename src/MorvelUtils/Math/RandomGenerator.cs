namespace MorvelUtils.Math;

/// <summary>
/// Draws that nobody has to reproduce: tips, animations, the seed of a local game. Every thread has a generator of
/// its own, made at its first draw.
/// </summary>
public sealed class RandomGenerator : IRandomGenerator
{
    private static readonly SubtractiveGenerator SeedSource = new(Environment.TickCount);

    [ThreadStatic]
    private static SubtractiveGenerator? threadSafeRandom;

    private static SubtractiveGenerator Random => threadSafeRandom ??= CreateForThisThread();

    /// <summary>After the same seed this thread draws the same numbers.</summary>
    public static void Restart(int seed) => threadSafeRandom = new SubtractiveGenerator(seed);

    public int GetRandomPercentage() => Random.Next(100);

    public int GetRandom(int max) => Random.Next(max);

    /// <summary>From 0 to below 2147483647.</summary>
    public int GetRandom() => Random.NextSample();

    public int GetRandom(int min, int max) => Random.Next(min, max);

    public int GetIndexRange(int count) => Random.Next(0, count);

    /// <summary>From 0 to below 1.</summary>
    public double NextFloat() => Random.NextUnit();

    public double Range(double min, double max) => min + (max - min) * Random.NextUnit();

    private static SubtractiveGenerator CreateForThisThread()
    {
        lock (SeedSource)
            return new SubtractiveGenerator(SeedSource.NextSample());
    }
}
