using System.Collections.Concurrent;

namespace MorvelUtils.Log;

/// <summary>
/// Writes lines to consoles and files from a thread of its own, so that a battle never waits for the disk. The order
/// is the order of the calls.
/// </summary>
public sealed class TextLogSink : ILogSink
{
    // Some seconds of the worst chatter. A console that nobody reads any more must not fill the memory.
    private const int MaxWaitingEntries = 10_000;

    /// <summary>
    /// Of one place in the code, in a minute. Some of them a peer can bring about without end, and the files keep only so much. Steps were
    /// asked for, all of them.
    /// </summary>
    private const int MostLinesOfPlace = 1000;

    private readonly BlockingCollection<Entry> entries = new(MaxWaitingEntries);
    private readonly TextWriter[] writers;
    private readonly Dictionary<string, int> linesOfPlaces = []; // in the running minute
    private long minute;
    private int lost;

    public TextLogSink(params TextWriter[] writers)
    {
        this.writers = writers;
        new Thread(WriteEntries) { IsBackground = true, Name = "Log" }.Start();
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Flush();
    }

    public void Write(LogLevel level, string line)
    {
        if (!entries.TryAdd(new Entry(level, line, null)))
            Interlocked.Increment(ref lost);
    }

    public void Flush()
    {
        using var written = new ManualResetEventSlim();
        if (entries.TryAdd(new Entry(default, null, written), TimeSpan.FromSeconds(2)))
            written.Wait(TimeSpan.FromSeconds(2)); // a console that nobody reads any more must not keep the process alive
    }

    private void WriteEntries()
    {
        foreach (var (level, line, written) in entries.GetConsumingEnumerable())
        {
            if (Interlocked.Exchange(ref lost, 0) is > 0 and var count)
                WriteLine(LogLevel.Warn, $"{count} lines were lost here");
            if (line is not null && (level == LogLevel.Trace || MayBeSaid(line)))
                WriteLine(level, line);
            if (written is not null || entries.Count == 0)
                ForEachWriter(static (writer, _) => writer.Flush(), "");
            written?.Set();
        }
    }

    private bool MayBeSaid(string line)
    {
        var now = Environment.TickCount64 / 60_000;
        if (now != minute)
            linesOfPlaces.Clear();
        minute = now;

        var start = line.LastIndexOf('(');
        if (start < 0)
            return true;

        var place = line[start..];
        var count = linesOfPlaces[place] = linesOfPlaces.GetValueOrDefault(place) + 1;
        if (count == MostLinesOfPlace)
            WriteLine(LogLevel.Warn, $"nothing more for this minute from {place}");
        return count < MostLinesOfPlace;
    }

    private void WriteLine(LogLevel level, string line) =>
        ForEachWriter(static (writer, text) => writer.WriteLine(text), $"{DateTime.Now:HH:mm:ss.fff} {level,-5} {line}");

    private void ForEachWriter(Action<TextWriter, string> write, string text)
    {
        foreach (var writer in writers)
        {
            try
            {
                write(writer, text);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or ObjectDisposedException)
            {
                // This console or disk is gone; the game goes on without it.
            }
        }
    }

    private readonly record struct Entry(LogLevel Level, string? Line, ManualResetEventSlim? Written);
}
