using MorvelCore.Threading;

namespace MorvelCore.Timer.Strategies;

/// <summary>Jobs run on the fiber context of the code that asks, so that it can only be used inside a fiber.</summary>
public sealed class RunAtFiber : ITimerStrategy
{
    private static Fibering.IFiberingContext Context =>
        Fibering.Current ?? throw new InvalidOperationException("FiberingContext not exists");

    public void Post(Action job) => Context.Post(job);

    public void Post<T>(Action<T> job, T t) => Context.Post(job, t);

    public void Post<T1, T2>(Action<T1, T2> job, T1 t1, T2 t2) => Context.Post(job, t1, t2);

    public void Reserve(int msec, Action job) => Context.Delay(msec, job);
}
