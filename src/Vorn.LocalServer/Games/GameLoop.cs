using MorvelCore.Threading;

namespace Vorn.LocalServer.Games;

/// <summary>
/// Runs the jobs of one game one after the other, on whatever thread is free: a thousand games use all cores, and none of them
/// needs a lock.
/// </summary>
internal sealed class GameLoop
{
    private readonly Fibering.IFiberingContext context = Fibering.CreateFiberingContext();
    private readonly Action<Exception> onFailed;

    /// <param name="onFailed">Hears of the error of a job. The jobs behind it run all the same.</param>
    public GameLoop(Action<Exception> onFailed)
    {
        this.onFailed = onFailed;
        Ended = context.Run().ContinueWith(static run => run.Exception, TaskScheduler.Default); // this is how it ends
    }

    /// <summary>No job runs any more.</summary>
    public Task Ended { get; }

    public void Post(Action job) => context.Post(Guard(job));

    public void Reserve(TimeSpan delay, Action job) => context.Delay((int)delay.TotalMilliseconds, Guard(job));

    /// <summary>What comes later is dropped.</summary>
    public void Stop() => context.Complete();

    private Action Guard(Action job) => () =>
    {
        try
        {
            job();
        }
        catch (Exception error)
        {
            onFailed(error);
        }
    };
}
