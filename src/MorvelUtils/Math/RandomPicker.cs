using MorvelUtils.Framework;

namespace MorvelUtils.Math;

public sealed class RandomPicker : Singleton<RandomPicker>
{
    /// <summary>
    /// Picks distinct elements and keeps their order. An index that was drawn before is drawn again, and at least one
    /// element is picked: battles count on exactly these draws.
    /// </summary>
    public List<T> GetSomeOfCandidates<T>(int toPick, IReadOnlyList<T> candidates, IRandomGenerator randomGenerator)
    {
        if (candidates.Count <= toPick)
            return [.. candidates];

        var isPicked = new bool[candidates.Count];
        var picks = 0;
        do
        {
            int index;
            do
            {
                index = randomGenerator.GetRandom(candidates.Count);
            }
            while (isPicked[index]);

            isPicked[index] = true;
            picks++;
        }
        while (picks < toPick);

        return [.. candidates.Where((_, index) => isPicked[index])];
    }
}
