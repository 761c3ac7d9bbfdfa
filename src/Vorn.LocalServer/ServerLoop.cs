using MorvelCore.Threading;
using MorvelCore.Timer.Strategies;
using MorvelUtils.Log;

namespace Vorn.LocalServer;

/// <summary>The one thread on which all logic of a server with connections runs, so that it needs no locks.</summary>
internal sealed class ServerLoop : IDisposable
{
    private readonly AsyncPipeline pipeline = new();
    private readonly RunAtAsyncPipeline timer;
    private readonly Thread thread;

    public ServerLoop(string name)
    {
        timer = new RunAtAsyncPipeline(pipeline);
        thread = new Thread(() => pipeline.Run()) { IsBackground = true, Name = name };
        thread.Start();
    }

    public void Post(Action job) => pipeline.Post(Guard(job));

    public void Reserve(TimeSpan delay, Action job) => timer.Reserve((int)delay.TotalMilliseconds, Guard(job));

    /// <summary>Returns when the running job is done. What is reserved is dropped.</summary>
    public void Dispose()
    {
        pipeline.Stop();
        thread.Join();
        pipeline.Dispose();
    }

    // The pipeline takes an error for the end of the process, and here the process may be the player's game.
    private static Action Guard(Action job) => () =>
    {
        try
        {
            job();
        }
        catch (Exception error)
        {
            Log.Error($"a job of the server failed: {error}");
        }
    };
}
