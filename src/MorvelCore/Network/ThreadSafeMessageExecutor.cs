using System.Collections.Concurrent;

namespace MorvelCore.Network;

/// <summary>The way from the threads of the network to the main thread.</summary>
public static class ThreadSafeMessageExecutor
{
    private static readonly ConcurrentQueue<Action> Queue = new();

    public static void Post(Action job) => Queue.Enqueue(job);

    /// <summary>
    /// Called once per frame by whatever uses a connection. Also runs the jobs that are posted meanwhile. When a job
    /// throws, the ones behind it wait for the next call.
    /// </summary>
    public static void Run()
    {
        while (Queue.TryDequeue(out var job))
            job();
    }
}
