namespace MorvelCore.Timer;

/// <summary>
/// Runs a job soon, or once after a delay, where the server's logic runs. There is no period and no cancelling: a job
/// that repeats reserves itself again, and one that may come too late checks that itself.
/// </summary>
public static class MorvelTimer
{
    private static ITimerStrategy? strategy;

    private static ITimerStrategy Strategy =>
        strategy ?? throw new InvalidOperationException("MorvelTimer.Initialize must be called first");

    /// <summary>At start-up, before the first job.</summary>
    public static void Initialize(ITimerStrategy strategy) => MorvelTimer.strategy = strategy;

    public static void Post(Action job) => Strategy.Post(job);

    public static void Post<T>(Action<T> job, T t) => Strategy.Post(job, t);

    public static void Post<T1, T2>(Action<T1, T2> job, T1 t1, T2 t2) => Strategy.Post(job, t1, t2);

    public static void Reserve(int msec, Action job) => Strategy.Reserve(msec, job);

    public static void Reserve(TimeSpan span, Action job) => Strategy.Reserve((int)span.TotalMilliseconds, job);
}
