using System.Diagnostics;
using System.Reflection;
using MorvelUtils.Log;

namespace Vorn.Client.Utils;

/// <summary>Brings what libraries write to the system trace into the game's log.</summary>
public sealed class DebugTraceListener : TraceListener
{
    private static readonly string Header = Assembly.GetEntryAssembly()?.GetName().Name + " Information: 0 : ";

    private DebugTraceListener()
    {
    }

    /// <summary>From now on.</summary>
    public static void Activate()
    {
        System.Diagnostics.Trace.Listeners.Add(new DebugTraceListener());
        Log.Trace("<color=green>서버 디버그 로깅 : Enabled!!! </color>");
        Log.Trace("Debug Trace Listener Activated.");
    }

    /// <summary>The header that the system puts before each line says nothing.</summary>
    public override void Write(string? message)
    {
        if (message != Header)
            Log.Sink.Write(LogLevel.Trace, $"<color=grey>{message}</color>");
    }

    public override void WriteLine(string? message) => Log.Sink.Write(LogLevel.Trace, $"<color=teal>{message}</color>");
}
