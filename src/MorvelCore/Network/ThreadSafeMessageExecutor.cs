using System.Collections.Concurrent;
using MorvelUtils.Log;

namespace MorvelCore.Network;

/// <summary>The way from the threads of the network to the main thread.</summary>
public static class ThreadSafeMessageExecutor
{
    private static readonly ConcurrentQueue<Action> Queue = new();
    private static bool isRunning;

    public static void Post(Action job) => Queue.Enqueue(job);

    /// <summary>
    /// Called once per frame by whatever uses a connection. Also runs the jobs that are posted meanwhile. A message that
    /// cannot be handled is logged, and the ones behind it go on: whoever waits for them would wait for ever.
    /// </summary>
    public static void Run()
    {
        if (isRunning)
            return; // a message that asks for the others itself gets them behind it, not inside

        isRunning = true;
        while (Queue.TryDequeue(out var job))
        {
            try
            {
                job();
            }
            catch (Exception exception)
            {
                Log.Error($"A message could not be handled: {exception}");
            }
        }

        isRunning = false;
    }

    /// <summary>Drops what has not been handled yet.</summary>
    public static void Clear() => Queue.Clear();
}
