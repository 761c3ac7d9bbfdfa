using MorvelUtils.Log;

namespace Vorn.Engine.Views;

/// <summary>What the player and the client do, a line for each step, such as "[ShopUI] OnClickDaily()". Costs nothing while nobody traces.</summary>
public static class Steps
{
    public static void Trace(object place, string operation) => Log.Trace($"[{place.GetType().Name}] {operation}()");

    /// <summary>Called after its handler or, when that is named for another purpose or not at all, after what was clicked.</summary>
    internal static void TraceClick(View view, Node clicked, Delegate handler)
    {
        if (!Log.IsTracing)
            return;

        var name = handler.Method.Name;
        if (!name.StartsWith("On", StringComparison.Ordinal))
            name = "OnClick" + (clicked.Name.Length > 0 ? clicked.Name : clicked.GetType().Name);
        Trace(view, name);
    }
}
