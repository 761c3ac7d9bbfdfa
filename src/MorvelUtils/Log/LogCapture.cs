using System.Collections.Concurrent;

namespace MorvelUtils.Log;

/// <summary>
/// Collects what the current flow of execution logs (with the tasks it starts) in place of the sink, until disposed.
/// The exit forms only log meanwhile. So tests running side by side each see their own lines, and checks go on.
/// </summary>
public sealed class LogCapture : IDisposable
{
    private static readonly AsyncLocal<LogCapture?> Active = new();

    private readonly LogCapture? outer = Active.Value;
    private readonly ConcurrentQueue<(LogLevel Level, string Line)> lines = new();

    private LogCapture()
    {
    }

    public IReadOnlyCollection<(LogLevel Level, string Line)> Lines => lines;

    internal static LogCapture? Current => Active.Value;

    public static LogCapture Start()
    {
        var capture = new LogCapture();
        Active.Value = capture;
        return capture;
    }

    public void Dispose() => Active.Value = outer;

    internal void Add(LogLevel level, string line) => lines.Enqueue((level, line));
}
