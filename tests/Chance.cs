using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Xunit.Abstractions;

/// <summary>
/// What tests leave to chance goes alike in every run: the dice, the day on which they are played, the order of their classes. Other numbers
/// look for what this one doesn't bring to light: SEED=2 ./test
/// </summary>
internal sealed class Chance : Xunit.ITestCollectionOrderer
{
    public static int Seed { get; } = int.Parse(Environment.GetEnvironmentVariable("SEED") ?? "1", CultureInfo.InvariantCulture);

    /// <summary>At noon of a Wednesday; with other seeds of any day.</summary>
    public static DateTimeOffset Start { get; } = new DateTimeOffset(2026, 3, 4, 12, 0, 0, TimeSpan.Zero).AddDays(11 * (Seed - 1));

    /// <summary>A new class moves none of the others.</summary>
    public IEnumerable<ITestCollection> OrderTestCollections(IEnumerable<ITestCollection> testCollections) =>
        testCollections.OrderBy(static classes => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(Seed + classes.DisplayName))), StringComparer.Ordinal);
}
