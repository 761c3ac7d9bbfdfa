namespace Runner.Year;

/// <summary>Something is not as it has to be.</summary>
internal sealed class Difference(string expected, object? actual) : Exception($"  expected: {expected}\n  is:       {actual}")
{
    public static void Unless(bool isRight, string expected, object? actual)
    {
        if (!isRight)
            throw new Difference(expected, actual);
    }
}
