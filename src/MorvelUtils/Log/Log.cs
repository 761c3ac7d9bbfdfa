using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace MorvelUtils.Log;

/// <summary>
/// The one way the game writes diagnostic lines. Each line carries the file and line of the call, filled in by the
/// compiler. Logging never fails toward the caller.
/// </summary>
public static class Log
{
    private static volatile bool neverExit;
    private static volatile bool isTracing;
    private static volatile ILogSink sink = new TextLogSink(Console.Error);

    /// <summary>Where the lines of the whole process go; a <see cref="LogCapture"/> has precedence in its own flow.</summary>
    public static ILogSink Sink
    {
        get => sink;
        set => sink = value;
    }

    /// <summary>Every step of the program, for whoever looks for a fault. Off by itself: it would bury what players send in.</summary>
    public static bool IsTracing
    {
        get => isTracing || LogCapture.Current is not null;
        set => isTracing = value;
    }

    public static void Trace(string message, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    {
        if (IsTracing)
            Write(LogLevel.Trace, message, file, line);
    }

    /// <summary>While nobody traces, the message isn't even put together.</summary>
    public static void Trace(ref TraceMessage message, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    {
        if (message.IsWanted)
            Write(LogLevel.Trace, message.ToString(), file, line);
    }

    /// <summary>Silent: no build defines the symbol, so the compiler drops the call together with the work of building its message.</summary>
    [Conditional("NEVER")]
    public static void Debug(string message, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    {
    }

    public static void Info(string message, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        Write(LogLevel.Info, message, file, line);

    public static void Warn(string message, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        Write(LogLevel.Warn, message, file, line);

    public static void Error(string message, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        Write(LogLevel.Error, message, file, line);

    /// <summary>An assertion failed, and the program goes on.</summary>
    public static void AssertAndError(string message, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        Write(LogLevel.Error, message, file, line);

    public static void Fatal(string message, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        Write(LogLevel.Fatal, message, file, line);

    public static void ErrorAndExit(string message, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        WriteAndExit(message, file, line);

    public static void AssertAndErrorAndExit(string message, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        WriteAndExit(message, file, line);

    /// <summary>The client must outlive a broken rule; a server had better stop.</summary>
    public static void SetNeverExit(bool neverExit) => Log.neverExit = neverExit;

    /// <summary>Nothing to prepare; callers of every platform may rely on the call being there.</summary>
    public static void Initialize()
    {
    }

    private static void WriteAndExit(string message, string file, int line)
    {
        Write(LogLevel.Error, message, file, line);
        if (LogCapture.Current is not null)
            return; // whoever collects the lines deals with them

        try
        {
            sink.Flush();
        }
        catch (Exception)
        {
            // As below.
        }

        if (!neverExit)
            Environment.Exit(1);
    }

    private static void Write(LogLevel level, string message, string file, int line)
    {
        var text = $"{message} ({FileNameOf(file)}:{line})";
        if (LogCapture.Current is { } capture)
        {
            capture.Add(level, text);
            return;
        }

        try
        {
            sink.Write(level, text);
        }
        catch (Exception)
        {
            // A full disk or a closed console must not take the game down, and there is nowhere left to tell it.
        }
    }

    // The compiler writes the path as the machine that built the program spells it, which may use the other separator.
    private static ReadOnlySpan<char> FileNameOf(string path) => path.AsSpan(path.AsSpan().LastIndexOfAny('/', '\\') + 1);
}
