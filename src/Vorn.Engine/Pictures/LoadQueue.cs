namespace Vorn.Engine.Pictures;

/// <summary>
/// Background threads for reading and rasterising. They are few and of low priority, so that a screen full of new
/// pictures never takes a core from the frame that wants to show them, nor blocks the thread pool the network lives on.
/// </summary>
public sealed class LoadQueue(int threadLimit)
{
    public static LoadQueue Shared { get; } = new(Math.Max(1, Environment.ProcessorCount - 2));

    private readonly Queue<Action> waiting = new();
    private int threads;
    private int idle;
    private int unfinished;

    /// <summary>The action handles its own errors: what it throws ends the process, as a bug should.</summary>
    public void Add(Action action)
    {
        lock (waiting)
        {
            waiting.Enqueue(action);
            unfinished++;

            // A thread that was woken counts as idle until it has taken its work.
            if (waiting.Count > idle && threads < threadLimit)
                new Thread(Work) { IsBackground = true, Name = $"Loading {++threads}", Priority = ThreadPriority.BelowNormal }.Start();
            else
                Monitor.PulseAll(waiting);
        }
    }

    public bool IsIdle
    {
        get
        {
            lock (waiting)
                return unfinished == 0;
        }
    }

    /// <summary>Blocks until nothing is left to load. For tests and for pictures of whole screens, never for a frame.</summary>
    public void WaitForAll()
    {
        lock (waiting)
        {
            while (unfinished > 0)
                Monitor.Wait(waiting);
        }
    }

    private void Work()
    {
        while (true)
        {
            Action action;
            lock (waiting)
            {
                idle++;
                while (waiting.Count == 0)
                    Monitor.Wait(waiting);
                idle--;
                action = waiting.Dequeue();
            }

            action();

            lock (waiting)
            {
                if (--unfinished == 0)
                    Monitor.PulseAll(waiting);
            }
        }
    }
}
