using MorvelUtils.Math;

namespace Runner.Year;

/// <summary>The servers' random numbers. A copy of the servers draws the same ones from here on.</summary>
internal sealed class Luck(ulong state) : IRandomGenerator
{
    private readonly Lock gate = new();
    private ulong state = state;

    public int GetRandomPercentage() => GetRandom(100);

    public int GetRandom(int max) => GetRandom(0, max);

    public int GetRandom(int min, int max)
    {
        lock (gate)
        {
            state += 0x9E3779B97F4A7C15;
            var mixed = (state ^ (state >> 30)) * 0xBF58476D1CE4E5B9;
            mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
            return max <= min ? min : min + (int)((mixed ^ (mixed >> 31)) % (ulong)(max - min));
        }
    }

    public Luck Copy()
    {
        lock (gate)
            return new Luck(state);
    }
}
