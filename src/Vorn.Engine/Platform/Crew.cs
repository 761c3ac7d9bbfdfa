namespace Vorn.Engine.Platform;

/// <summary>
/// Threads that wait for the next frame. The caller works with them.
/// PERF: the thread pool wakes its threads one after the other, the last ones when half of the frame's time is over.
/// </summary>
internal sealed class Crew : IDisposable
{
    private readonly Action work;
    private readonly Thread[] threads;
    private readonly SemaphoreSlim starts = new(0);
    private readonly CountdownEvent ends = new(1);
    private Exception? error;
    private volatile bool isOver;

    /// <param name="work">Called by all threads at once; they share it out among themselves.</param>
    /// <param name="mostHands">More would find nothing to do.</param>
    public Crew(Action work, int mostHands)
    {
        this.work = work;
        threads = new Thread[Math.Min(Environment.ProcessorCount, mostHands) - 1];
        for (var i = 0; i < threads.Length; i++)
        {
            threads[i] = new Thread(Wait) { IsBackground = true, Name = $"drawing {i + 1}" };
            threads[i].Start();
        }
    }

    /// <summary>With the caller's own.</summary>
    public int Hands => threads.Length + 1;

    /// <summary>Returns when everybody is done.</summary>
    public void Run()
    {
        ends.Reset(Hands);
        if (threads.Length > 0)
            starts.Release(threads.Length);
        Work();
        ends.Wait();
        if (Interlocked.Exchange(ref error, null) is { } first)
            throw new InvalidOperationException("A part of the frame cannot be drawn", first);
    }

    private void Wait()
    {
        while (true)
        {
            starts.Wait();
            if (isOver)
                return;
            Work();
        }
    }

    private void Work()
    {
        try
        {
            work();
        }
        catch (Exception e)
        {
            error = e;
        }

        ends.Signal();
    }

    public void Dispose()
    {
        isOver = true;
        if (threads.Length > 0)
            starts.Release(threads.Length);
        foreach (var thread in threads)
            thread.Join();
        starts.Dispose();
        ends.Dispose();
    }
}
