/*
 * Shows that a LoadQueue that has gone idle wakes all its threads: four jobs meet at a barrier
 * which none can pass alone, and a timeout leaves the count short.
 */
using Vorn.Engine.Pictures;
using Xunit;

namespace Vorn.Engine.Tests.Pictures;

public class LoadQueueTests
{
    [Fact]
    public void A_burst_after_a_pause_is_loaded_by_all_threads()
    {
        const int threads = 4;
        var queue = new LoadQueue(threads);
        // Lets the queue work once and run empty before the burst.
        queue.Add(static () => { });
        queue.WaitForAll();

        using var meeting = new Barrier(threads);
        var met = 0;
        for (var i = 0; i < threads; i++)
        {
            queue.Add(() =>
            {
                if (meeting.SignalAndWait(TimeSpan.FromSeconds(90)))
                    Interlocked.Increment(ref met);
            });
        }

        queue.WaitForAll();
        Assert.Equal(threads, met);
    }
}
