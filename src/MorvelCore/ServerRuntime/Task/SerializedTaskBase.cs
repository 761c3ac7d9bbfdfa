using MorvelUtils.Log;

namespace MorvelCore.Task;

/// <summary>
/// A job's place in the queues of its resources. Every queue is a chain: a resource knows its last claimant, and each
/// claimant learns who came after it. One exchange on that slot decides who starts the successor, so nobody waits.
/// </summary>
public class SerializedTaskBase
{
    private readonly SerializableResource[] resources;
    private readonly SerializedTaskBase?[] succTasks;
    private int predTaskCount;

    public SerializedTaskBase(SerializableResource[] resources)
    {
        // The same order everywhere: two jobs over the same resources can then never wait for each other.
        this.resources = resources.Length > 1
            ? [.. resources.Distinct().OrderBy(static resource => resource.SerializableResourceId)]
            : resources;
        predTaskCount = this.resources.Length;
        succTasks = new SerializedTaskBase?[this.resources.Length];
    }

    /// <summary>Never run. On a resource it means "idle", in a successor's slot "this job has let go already".</summary>
    public static SerializedTaskBase DummyToNotifyFinished { get; } = new([]);

    /// <summary>Whoever builds the task deals with failures as long as the call lasts.</summary>
    internal Func<Exception, bool>? ExceptionFilter { get; set; }

    public virtual void Run()
    {
    }

    /// <summary>For derived jobs with a Run of their own, which must call it exactly once at their end.</summary>
    public void OnAfterRun() => ReleaseSuccTasks();

    /// <summary>Claims the resources, and runs the job at once when all of them are idle. Called once.</summary>
    internal void Build()
    {
        if (resources.Length == 0)
            Log.Warn("a serialized task without resources never runs");

        if (resources.Length > 1)
        {
            while (!TryToObtainAllResources())
            {
                // The other task only links itself, which is over in a moment.
            }
        }

        foreach (var resource in resources)
        {
            var previous = resource.Exchange(this);
            if (resources.Length > 1)
                resource.Release();
            if (previous == DummyToNotifyFinished || !previous.AddSuccTask(this, resource))
                ReleasedFromPredTask(runOnNewTask: false);
        }
    }

    /// <summary>False when this task has already let go of the resource, so that the successor starts itself.</summary>
    internal bool AddSuccTask(SerializedTaskBase task, SerializableResource resource)
    {
        var index = Array.IndexOf(resources, resource);
        if (index < 0)
            throw new ArgumentException("SerializedTaskBase.AddSuccTask resource not in resources");
        return Interlocked.Exchange(ref succTasks[index], task) != DummyToNotifyFinished;
    }

    internal bool TryToObtainAllResources()
    {
        for (var i = 0; i < resources.Length; i++)
        {
            if (resources[i].TryObtain())
                continue;
            for (var taken = 0; taken < i; taken++)
                resources[taken].Release();
            return false;
        }

        return true;
    }

    protected void ReleaseSuccTasks()
    {
        for (var i = 0; i < resources.Length; i++)
        {
            if (!resources[i].TryRelease(this))
                Interlocked.Exchange(ref succTasks[i], DummyToNotifyFinished)?.ReleasedFromPredTask(runOnNewTask: true);
        }
    }

    private void ReleasedFromPredTask(bool runOnNewTask)
    {
        if (Interlocked.Decrement(ref predTaskCount) != 0)
            return;
        if (!runOnNewTask)
        {
            Run();
            return;
        }

        ExceptionFilter = null;
        TaskBuilder.Build(Run); // not here: a long queue would nest its calls
    }
}
