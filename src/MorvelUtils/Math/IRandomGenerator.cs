namespace MorvelUtils.Math;

public interface IRandomGenerator
{
    /// <summary>From 0 to 99.</summary>
    int GetRandomPercentage();

    /// <summary>From 0 to below <paramref name="max"/>.</summary>
    int GetRandom(int max);

    /// <summary>From <paramref name="min"/> to below <paramref name="max"/>.</summary>
    int GetRandom(int min, int max);
}
