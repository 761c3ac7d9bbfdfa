/*
 * Checks three ways to run posted jobs: a pipeline pumped by the calling thread, a fibering
 * context that runs its jobs one after another, and a timer that passes jobs to a strategy. The
 * jobs note their order, their thread or how many are inside at once, and the tests compare these
 * notes afterwards. A job ends the first test by stopping the pipeline; the others wait for a
 * TaskCompletionSource that a job completes.
 */
using System.Collections.Concurrent;
using MorvelCore.Threading;
using MorvelCore.Timer;
using MorvelCore.Timer.Strategies;
using MorvelUtils.Log;
using PoolTask = System.Threading.Tasks.Task;

namespace MorvelCore.Tests.ServerRuntime;

public class ExecutorTests
{
    /// <summary>
    /// Turns a job that never runs into a failure instead of a test that hangs.
    /// </summary>
    private static readonly TimeSpan Limit = TimeSpan.FromSeconds(90);

    [Fact]
    public void A_pipeline_runs_everything_on_the_thread_that_pumps_it()
    {
        using var pipeline = new AsyncPipeline();
        // A plain list and set will do, as the jobs are meant to share the thread that calls Run.
        var order = new List<string>();
        var threads = new HashSet<int>();
        var timer = new RunAtAsyncPipeline(pipeline);

        pipeline.Post(() => Note("first"));
        pipeline.Post(async () =>
        {
            Note("waits");
            // The await hands the thread back to the pipeline, so "third" runs before "went on".
            // The last job is reserved after that and calls Stop, which lets Run return.
            await PoolTask.Delay(1);
            Note("went on");
            timer.Reserve(1, () =>
            {
                Note("reserved");
                pipeline.Stop();
            });
        });
        timer.Reserve(0, () => Note("third"));
        pipeline.Run();

        Assert.Equal(["first", "waits", "third", "went on", "reserved"], order);
        Assert.Equal([Environment.CurrentManagedThreadId], threads);
        Assert.Null(SynchronizationContext.Current as IDisposable);

        // Capturing starts here, so the lines come from the second Run and the late Post. Both
        // return and log a complaint, the first one with the file and method of its caller.
        using var log = LogCapture.Start();
        pipeline.Run();
        pipeline.Post(() => Note("too late"));
        Assert.Contains(log.Lines, line => line.Line.Contains("ExecutorTests.cs") && line.Line.Contains(nameof(A_pipeline_runs_everything_on_the_thread_that_pumps_it) + ") already running!!"));
        Assert.Contains(log.Lines, line => line.Line.StartsWith("SingleThreadSyncCtx.Post(): it's closed!"));

        void Note(string text)
        {
            order.Add(text);
            threads.Add(Environment.CurrentManagedThreadId);
        }
    }

    [Fact]
    public async PoolTask Fibers_of_one_context_never_overlap_and_a_failed_one_costs_no_other()
    {
        var context = Fibering.CreateFiberingContext();
        var inside = 0;
        var order = new ConcurrentQueue<int>();
        Assert.Null(Fibering.Current);

        for (var i = 0; i < 1000; i++)
        {
            context.Post(
                (number, failing) =>
                {
                    // Increment returns 1 only if no other job is inside.
                    Assert.Equal(1, Interlocked.Increment(ref inside));
                    order.Enqueue(number);
                    // Comes before the throw, or job 500 would leave the counter raised and every
                    // later job would fail its check.
                    Interlocked.Decrement(ref inside);
                    if (number == failing)
                        throw new IOException("A connection attempt failed because the connected party did not properly respond after a period of time");
                },
                i, 500);
        }

        var returned = new TaskCompletionSource<Fibering.IFiberingContext?>();
        context.Post(async () =>
        {
            await PoolTask.Delay(1);
            // Made inside the fiber and after an await, so the timer finds its context only if
            // that survived the await.
            var timer = new RunAtFiber();
            timer.Reserve(1, () => returned.SetResult(Fibering.Current));
        });

        var loop = context.Run();
        Assert.Same(context, await returned.Task.WaitAsync(Limit));
        // The job that completed the wait was posted after the thousand, so they have all run by
        // now, 501 to 999 included.
        Assert.Equal(Enumerable.Range(0, 1000), order);

        context.Complete();
        // After Complete the loop does not end quietly: its task fails with this exception or one
        // derived from it.
        await Assert.ThrowsAnyAsync<InvalidOperationException>(() => loop.WaitAsync(Limit));
        Assert.Equal("FiberingContext not exists", Assert.Throws<InvalidOperationException>(() => new RunAtFiber().Post(() => { })).Message);
    }

    [Fact]
    public async PoolTask The_timer_hands_jobs_to_the_strategy_it_was_given()
    {
        MorvelTimer.Initialize(new RunAtThreadPool());
        var sum = new TaskCompletionSource<int>();
        // The reserved job posts a second one with 3 and 4 as arguments, so the 7 has been through
        // Reserve and Post alike.
        MorvelTimer.Reserve(TimeSpan.FromMilliseconds(1.9), () => MorvelTimer.Post((a, b) => sum.SetResult(a + b), 3, 4));
        Assert.Equal(7, await sum.Task.WaitAsync(Limit));
    }
}
