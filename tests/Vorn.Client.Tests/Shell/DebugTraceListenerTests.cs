/*
 * Checks that what is written to Trace reaches the log. The log sink and the trace listeners
 * belong to the whole process, so both are put back before the assertion can fail.
 */
using System.Diagnostics;
using MorvelUtils.Log;
using Vorn.Client.Utils;

namespace Vorn.Client.Tests.Shell;

public sealed class DebugTraceListenerTests
{
    [Fact]
    public void What_libraries_report_is_in_the_log()
    {
        var (written, before) = (new StringWriter(), Log.Sink);
        Log.Sink = new TextLogSink(written);
        DebugTraceListener.Activate();

        Trace.WriteLine("no sound device");

        Log.Sink.Flush();
        Log.Sink = before;
        Trace.Listeners.RemoveAt(Trace.Listeners.Count - 1);
        Assert.Contains("no sound device", written.ToString());
    }
}
