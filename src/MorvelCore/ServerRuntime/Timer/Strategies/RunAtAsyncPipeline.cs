using MorvelCore.Threading;
using PoolTask = System.Threading.Tasks.Task;

namespace MorvelCore.Timer.Strategies;

/// <summary>Jobs run on the pipeline's thread. A delay counts from the moment the pipeline gets to it.</summary>
public sealed class RunAtAsyncPipeline(AsyncPipeline pipeline) : ITimerStrategy
{
    public void Post(Action job) => pipeline.Post(job);

    public void Post<T>(Action<T> job, T t) => pipeline.Post(() => job(t));

    public void Post<T1, T2>(Action<T1, T2> job, T1 t1, T2 t2) => pipeline.Post(() => job(t1, t2));

    public void Reserve(int msec, Action job)
    {
        if (msec < 1)
        {
            Post(job);
            return;
        }

        pipeline.Post(async () =>
        {
            await PoolTask.Delay(msec);
            job();
        });
    }
}
