/*
 * Starts each job as a pool task and returns at once; the task isn't kept, so a job must deal with
 * its own exceptions.
 */
using PoolTask = System.Threading.Tasks.Task;

namespace MorvelCore.Timer.Strategies;

/// <summary>Jobs run on pool threads, in no order.</summary>
public sealed class RunAtThreadPool : ITimerStrategy
{
    public void Post(Action job) => PoolTask.Run(job);

    public void Post<T>(Action<T> job, T t) => PoolTask.Run(() => job(t));

    public void Post<T1, T2>(Action<T1, T2> job, T1 t1, T2 t2) => PoolTask.Run(() => job(t1, t2));

    public void Reserve(int msec, Action job) => PoolTask.Run(async () =>
    {
        // The wait itself holds no pool thread.
        await PoolTask.Delay(msec);
        job();
    });

    /// <summary>The result is dropped.</summary>
    public void Reserve<T>(int msec, Func<T> job) => Reserve(msec, () => { job(); });
}
