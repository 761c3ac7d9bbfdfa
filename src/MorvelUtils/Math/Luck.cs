namespace MorvelUtils.Math;

/// <summary>
/// Random numbers for servers whose days shall go alike again, drawn from any thread. A copy draws the same ones from here on. Each kind of
/// draw has a sequence of its own, so that the residents play alike whether or not somebody has looked at a war.
/// </summary>
public sealed class Luck : IRandomGenerator
{
    private readonly Lock gate = new();
    private readonly ulong seed;
    private readonly Dictionary<(int Min, int Max), ulong> draws;

    public Luck(ulong seed)
        : this(seed, [])
    {
    }

    private Luck(ulong seed, Dictionary<(int Min, int Max), ulong> draws) => (this.seed, this.draws) = (seed, draws);

    public int GetRandomPercentage() => GetRandom(100);

    public int GetRandom(int max) => GetRandom(0, max);

    public int GetRandom(int min, int max)
    {
        lock (gate)
        {
            var count = draws[(min, max)] = draws.GetValueOrDefault((min, max)) + 1;
            var drawn = Mix(Mix(Mix(seed) + (((ulong)(uint)min << 32) | (uint)max)) + count);
            return max <= min ? min : min + (int)(drawn % (ulong)((long)max - min));
        }
    }

    public Luck Copy()
    {
        lock (gate)
            return new Luck(seed, new(draws));
    }

    private static ulong Mix(ulong number)
    {
        number += 0x9E3779B97F4A7C15;
        number = (number ^ (number >> 30)) * 0xBF58476D1CE4E5B9;
        number = (number ^ (number >> 27)) * 0x94D049BB133111EB;
        return number ^ (number >> 31);
    }
}
