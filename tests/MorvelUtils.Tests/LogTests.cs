/*
 * Covers the log from the call to the disk: Logger words a line and hands it to its sink,
 * TextLogSink writes lines to a text writer and drops some under load, and LogFile keeps a limited
 * number of files. Tests of Logger go through its static sink, by LogCapture or by setting Sink;
 * the others make sinks and files of their own. A last test has many threads ask for one
 * Singleton.
 */
using MorvelUtils.Framework;
using MorvelUtils.Log;
using Logger = MorvelUtils.Log.Log;

namespace MorvelUtils.Tests;

public class LogTests
{
    [Theory]
    [InlineData("/home/dev/game/Battle.cs")]
    [InlineData("""C:\game\Battle.cs""")]
    public void A_line_names_the_file_without_its_folders(string path)
    {
        using var log = LogCapture.Start();

        // Path and line are given by hand in place of the caller's own; both kinds of slash must
        // be cut on every system.
        Logger.Error("no gold", path, 12);

        Assert.Equal([(LogLevel.Error, "no gold (Battle.cs:12)")], log.Lines);
    }

    [Fact]
    public void A_step_is_put_into_words_only_while_somebody_traces()
    {
        var asked = 0;
        string Word() => $"step {++asked}";

        // Nobody listens yet, so Word is not called. Otherwise the second trace would read "step
        // 2".
        Logger.Trace($"{Word()}");
        using var log = LogCapture.Start();
        Logger.Trace($"{Word()}");

        Assert.StartsWith("step 1 ", Assert.Single(log.Lines).Line);
    }

    [Fact]
    public void Exit_forms_come_back_once_the_client_forbids_them_to_end_it()
    {
        var written = new StringWriter();
        var before = Logger.Sink;
        Logger.Sink = new TextLogSink(written);
        // Has to come before the two calls below, which would otherwise end the test process.
        Logger.SetNeverExit(true);

        Logger.ErrorAndExit("a");
        Logger.AssertAndErrorAndExit("b");

        Logger.Sink = before;
        Assert.Contains("b (LogTests.cs", written.ToString());
    }

    [Fact]
    public void Lines_of_many_threads_arrive_whole_and_before_a_flush_returns()
    {
        var written = new StringWriter();
        // StringWriter is not made for several threads, so it is wrapped.
        var sink = new TextLogSink(TextWriter.Synchronized(written));

        Parallel.For(0, 1000, i => sink.Write(LogLevel.Info, $"<{i}>"));
        sink.Flush();

        var lines = written.ToString().Split(Environment.NewLine, StringSplitOptions.RemoveEmptyEntries);
        // What stands before the mark is cut off; a torn, doubled or missing line would leave
        // fewer than 1000 different ones.
        Assert.Equal(1000, lines.Select(line => line[line.IndexOf('<')..]).Distinct().Count());
        Assert.All(lines, line => Assert.EndsWith(">", line));
    }

    [Fact]
    public void A_console_that_nobody_reads_costs_lines_and_no_memory()
    {
        using var read = new ManualResetEventSlim();
        var written = new SlowWriter(read);
        var sink = new TextLogSink(written);
        // The writer is stuck until read is set, so lines pile up in the sink. About 10,000 of the
        // 30,000 survive.
        for (var i = 0; i < 30_000; i++)
            sink.Write(LogLevel.Info, "x");
        read.Set();
        sink.Flush();
        sink.Write(LogLevel.Info, "after");
        sink.Flush();

        Assert.Contains(" lines were lost here", written.ToString());
        // The ten to spare cover the notice about lost lines, the line "after" and the empty piece
        // behind the last line break.
        Assert.InRange(written.ToString().Split('\n').Length, 10_000, 10_010);
    }

    [Theory]
    [InlineData(LogLevel.Info, 1000, 2010)] // a minute may have ended meanwhile
    [InlineData(LogLevel.Trace, 9000, 9010)] // somebody asked for it
    public void What_is_said_without_end_leaves_room_for_the_rest(LogLevel level, int fewest, int most)
    {
        var written = new StringWriter();
        var sink = new TextLogSink(written);
        // The lines differ in their number but name the same place. 9,000 stays below the 10,000
        // at which the test above loses lines, so what is missing here is missing because of the
        // repetition.
        for (var i = 0; i < 9_000; i++)
            sink.Write(level, $"ping {i} (Session.cs:116)");
        // Comes from another place and must get through although the pings have used up their
        // share.
        sink.Write(LogLevel.Error, "the cause (Battle.cs:12)");
        sink.Flush();

        Assert.Contains("the cause", written.ToString());
        Assert.InRange(written.ToString().Split('\n').Length, fewest, most);
    }

    [Fact]
    public void Each_start_has_a_file_of_its_own_and_the_oldest_go()
    {
        var folder = Directory.CreateTempSubdirectory("log");
        for (var i = 0; i < 12; i++)
        {
            // Disposed at the end of each round, so no file is still open when the next start
            // clears up.
            using var file = new LogFile(folder.FullName);
            file.WriteLine("start " + i);
            Thread.Sleep(2); // the names are times
        }

        var files = folder.GetFiles();
        // Of twelve starts eight files remain, and the last start must be among them.
        Assert.Equal(8, files.Length);
        Assert.Contains(files, file => File.ReadAllText(file.FullName) == "start 11" + Environment.NewLine);
        folder.Delete(recursive: true);
    }

    [Fact]
    public void A_log_begins_when_there_is_a_place_for_it()
    {
        // GetTempFileName creates a file, and where a file stands no folder can be made.
        var place = Path.GetTempFileName(); // where the folder should be
        using (var file = new LogFile(place))
        {
            // The failed write does not spoil the LogFile: once the place is free, the same object
            // makes its folder and writes. The lost line is not made up for.
            Assert.ThrowsAny<IOException>(() => file.WriteLine("lost"));
            File.Delete(place);
            file.WriteLine("kept");
        }

        Assert.Equal("kept" + Environment.NewLine, File.ReadAllText(Assert.Single(Directory.GetFiles(place))));
        Directory.Delete(place, recursive: true);
    }

    [Fact]
    public void A_singleton_is_built_once_however_many_ask_at_the_same_moment()
    {
        var seen = new Slow?[8];

        // Eight at once are allowed, so that several threads may meet in the first call of
        // Instance.
        Parallel.For(0, seen.Length, new ParallelOptions { MaxDegreeOfParallelism = seen.Length }, i => seen[i] = Slow.Instance);

        Assert.Equal(1, Slow.Built);
        Assert.All(seen, one => Assert.Same(Slow.Instance, one));
    }

    /// <summary>
    /// Plays a console that is not being read: writing a line blocks until the event is set, and
    /// after that no line waits any more.
    /// </summary>
    private sealed class SlowWriter(ManualResetEventSlim read) : StringWriter
    {
        public override void WriteLine(string? value)
        {
            read.Wait();
            base.WriteLine(value);
        }
    }

    private sealed class Slow : Singleton<Slow>
    {
        public static int Built;

        public Slow()
        {
            Interlocked.Increment(ref Built);
            // Makes building slow, so that a second thread has time to arrive before the first is
            // done.
            Thread.SpinWait(100_000);
        }
    }
}
