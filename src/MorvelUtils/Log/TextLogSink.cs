using System.Collections.Concurrent;

namespace MorvelUtils.Log;

/// <summary>
/// Writes lines to a console or file from a thread of its own, so that a battle never waits for the disk. The order
/// is the order of the calls.
/// </summary>
public sealed class TextLogSink : ILogSink
{
    private readonly BlockingCollection<Entry> entries = [];
    private readonly TextWriter writer;

    public TextLogSink(TextWriter writer)
    {
        this.writer = writer;
        new Thread(WriteEntries) { IsBackground = true, Name = "Log" }.Start();
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Flush();
    }

    public void Write(LogLevel level, string line) => entries.Add(new Entry(level, line, null));

    public void Flush()
    {
        using var written = new ManualResetEventSlim();
        entries.Add(new Entry(default, null, written));
        written.Wait(TimeSpan.FromSeconds(2)); // a console that nobody reads any more must not keep the process alive
    }

    private void WriteEntries()
    {
        foreach (var (level, line, written) in entries.GetConsumingEnumerable())
        {
            try
            {
                if (line is not null)
                    writer.WriteLine($"{DateTime.Now:HH:mm:ss.fff} {level,-5} {line}");
                if (written is not null || entries.Count == 0)
                    writer.Flush();
            }
            catch (Exception exception) when (exception is IOException or ObjectDisposedException)
            {
                // The console or disk is gone; the game goes on without a log.
            }
            finally
            {
                written?.Set();
            }
        }
    }

    private readonly record struct Entry(LogLevel Level, string? Line, ManualResetEventSlim? Written);
}
