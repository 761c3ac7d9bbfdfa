namespace MorvelUtils.Math;

/// <summary>
/// Knuth's subtractive generator. All players of a match draw from it, so its numbers must never change: not with the
/// platform, not with a new version of the standard library. That is why it is written out here.
/// </summary>
internal sealed class SubtractiveGenerator
{
    private const int Modulus = int.MaxValue;
    private const int SeedConstant = 161803398;

    private readonly int[] table = new int[56]; // entry 0 is never used
    private int first;
    private int second = 21;

    public SubtractiveGenerator(int seed)
    {
        unchecked
        {
            var previous = SeedConstant - (seed == int.MinValue ? int.MaxValue : System.Math.Abs(seed));
            table[55] = previous;
            var value = 1;
            for (var i = 1; i < 55; i++)
            {
                var index = 21 * i % 55;
                table[index] = value;
                value = previous - value;
                if (value < 0)
                    value += Modulus;
                previous = table[index];
            }

            for (var pass = 0; pass < 4; pass++)
            {
                for (var i = 1; i < 56; i++)
                {
                    table[i] -= table[1 + (i + 30) % 55]; // may wrap around for large seeds; the sequence relies on it
                    if (table[i] < 0)
                        table[i] += Modulus;
                }
            }
        }
    }

    /// <summary>From 0 to below 2147483647.</summary>
    public int NextSample()
    {
        if (++first == 56)
            first = 1;
        if (++second == 56)
            second = 1;

        var sample = unchecked(table[first] - table[second]);
        if (sample == Modulus)
            sample--;
        else if (sample < 0)
            sample += Modulus;

        table[first] = sample;
        return sample;
    }

    /// <summary>From 0 to below 1. A product, not a division: the two differ in the last bit for some samples.</summary>
    public double NextUnit() => NextSample() * (1.0 / Modulus);

    public int Next(int max) => (int)(NextUnit() * max);

    public int Next(int min, int max)
    {
        var range = (long)max - min;
        return range <= int.MaxValue
            ? (int)(NextUnit() * range) + min
            : unchecked((int)((long)(NextUnitForLargeRange() * range) + min));
    }

    // One sample has 31 bits, too few for such a range: a second one gives the sign.
    private double NextUnitForLargeRange()
    {
        var sample = NextSample();
        if (NextSample() % 2 == 0)
            sample = -sample;
        return (sample + (Modulus - 1.0)) / (2.0 * Modulus - 1.0);
    }
}
