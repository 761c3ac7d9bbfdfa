using System.Threading.Channels;
using MorvelCore.ExceptionHelpers;
using MorvelUtils.Log;
using PoolTask = System.Threading.Tasks.Task;

namespace MorvelCore.Threading;

/// <summary>
/// Fiber contexts run small jobs one at a time without a thread of their own. A job that awaits gives the context up
/// until its wait is over.
/// </summary>
public static class Fibering
{
    public interface IFiberingContext
    {
        void Post(Action fiber);

        void Post<T>(Action<T> fiber, T t);

        void Post<T1, T2>(Action<T1, T2> fiber, T1 t1, T2 t2);

        void Post(Func<PoolTask> fiber);

        /// <summary>The fiber takes its place in the queue when the wait ends.</summary>
        void Delay(int milliseconds, Func<PoolTask> fiber);

        /// <inheritdoc cref="Delay(int, Func{PoolTask})"/>
        void Delay(int milliseconds, Action fiber);

        /// <summary>The task fails once the context is completed and empty: that is how it ends.</summary>
        PoolTask Run();

        void Complete();
    }

    /// <summary>Inside a fiber its own context, elsewhere none.</summary>
    public static IFiberingContext? Current => SynchronizationContext.Current as IFiberingContext;

    /// <summary>The creator starts it with <see cref="IFiberingContext.Run"/> and keeps the task.</summary>
    public static IFiberingContext CreateFiberingContext() => new FiberingSyncCtx();

    private sealed class FiberingSyncCtx : SynchronizationContext, IFiberingContext
    {
        private readonly Channel<(SendOrPostCallback Callback, object? State)> queue = Channel.CreateUnbounded<(SendOrPostCallback, object?)>();

        public void Post(Action fiber) => Post(_ => fiber(), null);

        public void Post<T>(Action<T> fiber, T t) => Post(_ => fiber(t), null);

        public void Post<T1, T2>(Action<T1, T2> fiber, T1 t1, T2 t2) => Post(_ => fiber(t1, t2), null);

        public void Post(Func<PoolTask> fiber) => Post(_ => _ = fiber(), null);

        public void Delay(int milliseconds, Func<PoolTask> fiber) =>
            PoolTask.Delay(milliseconds).ContinueWith(_ => Post(fiber), TaskScheduler.Default);

        public void Delay(int milliseconds, Action fiber) =>
            PoolTask.Delay(milliseconds).ContinueWith(_ => Post(fiber), TaskScheduler.Default);

        public override void Post(SendOrPostCallback d, object? state)
        {
            try
            {
                ArgumentNullException.ThrowIfNull(d);
                queue.Writer.TryWrite((d, state)); // a completed context declines, and the fiber is dropped
            }
            catch (ArgumentNullException)
            {
                Console.WriteLine("FiberingSyncCtx.Post(): it's closed!");
            }
        }

        public override void Send(SendOrPostCallback d, object? state) =>
            throw new NotSupportedException("Synchronously sending is not supported.");

        public async PoolTask Run()
        {
            while (true)
            {
                var (callback, state) = await queue.Reader.ReadAsync();
                var outer = Current;
                SetSynchronizationContext(this);
                try
                {
                    // What is there now is one batch; what its fibers post themselves waits for the next.
                    RunFiber(callback, state);
                    for (var left = queue.Reader.Count; left > 0 && queue.Reader.TryRead(out var next); left--)
                        RunFiber(next.Callback, next.State);
                }
                finally
                {
                    SetSynchronizationContext(outer);
                }
            }
        }

        public void Complete() => queue.Writer.TryComplete();

        // Each on its own: the fibers behind a failed one belong to others.
        private static void RunFiber(SendOrPostCallback callback, object? state)
        {
            try
            {
                callback(state);
            }
            catch (Exception error)
            {
                ExceptionHandler.Crash(error);
                Log.Error("Exception occurred : " + error.Message);
            }
        }
    }
}
