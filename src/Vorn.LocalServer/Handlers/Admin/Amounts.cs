namespace Vorn.LocalServer.Handlers.Admin;

internal static class Amounts
{
    public static int Add(int amount, int change) => (int)Math.Clamp((long)amount + change, 0, int.MaxValue);
}
