using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using MorvelCore.ExceptionHelpers;
using MorvelUtils.Log;
using PoolTask = System.Threading.Tasks.Task;

namespace MorvelCore.Threading;

/// <summary>
/// Pins work to one thread, the one that calls <see cref="Run"/>. Jobs run one by one in posting order, and a job
/// that awaits goes on here too, so logic on a pipeline needs no locks.
/// </summary>
public sealed class AsyncPipeline : IDisposable
{
    private readonly SingleThreadSyncCtx syncCtx = new();
    private string callerFile = "";
    private string callerName = "";
    private int callerLine;
    private int running;
    private string? nameCached;

    public string RunInfo => nameCached ??= $"AsyncPipeline({callerFile} ({callerLine}), {callerName})";

    /// <summary>Returns after <see cref="Stop"/>, when the last queued job is done. A pipeline runs only once.</summary>
    public void Run([CallerFilePath] string file = "", [CallerMemberName] string name = "", [CallerLineNumber] int line = 0)
    {
        if (Interlocked.CompareExchange(ref running, 1, 0) != 0)
        {
            Log.Warn(RunInfo + " already running!!");
            return;
        }

        (callerFile, callerName, callerLine) = (file, name, line);
        var outer = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(syncCtx);
        try
        {
            syncCtx.RunOnCurrentThread();
        }
        finally
        {
            SynchronizationContext.SetSynchronizationContext(outer);
        }
    }

    public void Post(Action job) => syncCtx.Post(
        _ =>
        {
            try
            {
                job();
            }
            catch (Exception error)
            {
                ExceptionHandler.Crash(error);
            }
        },
        null);

    public void Post(Func<PoolTask> job)
    {
        syncCtx.Post(_ => _ = RunGuarded(), null);

        async PoolTask RunGuarded()
        {
            try
            {
                await job();
            }
            catch (Exception error)
            {
                ExceptionHandler.Crash(error);
            }
        }
    }

    public void Stop() => syncCtx.Complete();

    public void Dispose() => syncCtx.Dispose();

    private sealed class SingleThreadSyncCtx : SynchronizationContext, IDisposable
    {
        private readonly BlockingCollection<(SendOrPostCallback Callback, object? State)> queue = [];

        public override void Post(SendOrPostCallback d, object? state)
        {
            try
            {
                ArgumentNullException.ThrowIfNull(d);
                queue.Add((d, state));
            }
            catch (Exception error) when (error is ArgumentNullException or InvalidOperationException) // completed or disposed
            {
                Log.Info(error.ToString());
                Log.Info("SingleThreadSyncCtx.Post(): it's closed!");
            }
        }

        public override void Send(SendOrPostCallback d, object? state) =>
            throw new NotSupportedException("Synchronously sending is not supported.");

        public void RunOnCurrentThread()
        {
            foreach (var (callback, state) in queue.GetConsumingEnumerable())
                callback(state);
        }

        public void Complete() => queue.CompleteAdding();

        public void Dispose() => queue.Dispose();
    }
}
