/*
 * Prints, on one line, ten percentages drawn in turn from a single RandomGeneratorByFixedSeed.
 * Anything but one whole number as the seed gets the usage line and exit code 2.
 */
using System.Globalization;
using MorvelUtils.Math;

namespace Runner;

internal sealed class RandomVerb : IVerb
{
    public string Name => "random";

    public string Help => "SEED: the first ten percentages that battles draw from it";

    public int Run(string[] args)
    {
        if (args is not [var text] || !int.TryParse(text, CultureInfo.InvariantCulture, out var seed))
        {
            Console.Error.WriteLine($"Runner {Name} {Help}");
            return 2;
        }

        var random = new RandomGeneratorByFixedSeed(seed);
        Console.WriteLine(string.Join(' ', Enumerable.Range(0, 10).Select(_ => random.GetRandomPercentage())));
        return 0;
    }
}
