namespace Vorn.LocalServer.Handlers.Admin;

internal static class Amounts
{
    /// <summary>Leaves room for all that the account will ever earn on top of it.</summary>
    private const int Most = 1_000_000_000;

    public static int Add(int amount, int change) => (int)Math.Clamp((long)amount + change, 0, Most);
}
