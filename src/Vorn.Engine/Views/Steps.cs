using MorvelUtils.Log;

namespace Vorn.Engine.Views;

/// <summary>What the player and the client do, a line for each step, such as "[ShopUI] OnClickDaily()". Costs nothing while nobody traces.</summary>
public static class Steps
{
    public static void Trace(object place, string operation) => Log.Trace($"[{place.GetType().Name}] {operation}()");

    /// <param name="handler">As it stands in the code. One without a name is called after what was clicked.</param>
    internal static void TraceClick(View view, string handler, string source)
    {
        if (Log.IsTracing)
            Trace(view, FindHandler(handler) ?? $"OnClick{char.ToUpperInvariant(LastNameOf(source)[0])}{LastNameOf(source)[1..]}");
    }

    private static string? FindHandler(string code) =>
        code.Split([' ', '.', '(', ')', ',']).LastOrDefault(static name => name.Length > 2 && name.StartsWith("On", StringComparison.Ordinal) && char.IsUpper(name[2]));

    private static string LastNameOf(string code) => code[(code.LastIndexOf('.') + 1)..];
}
