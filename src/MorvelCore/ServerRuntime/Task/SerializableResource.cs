namespace MorvelCore.Task;

/// <summary>
/// Something whose operations must never overlap: a player, a room, a stored record. Jobs over it run one after
/// another in the order in which they claimed it, and no thread is blocked while they wait.
/// </summary>
public abstract class SerializableResource
{
    private static long resourceIndex;

    private SerializedTaskBase task = SerializedTaskBase.DummyToNotifyFinished;
    private int taskOwned;

    /// <summary>Rises with every resource made. Jobs over several resources claim them in this order.</summary>
    public long SerializableResourceId { get; } = Interlocked.Increment(ref resourceIndex);

    /// <summary>True when nobody has claimed the resource since <paramref name="task"/> did: it is idle now.</summary>
    internal bool TryRelease(SerializedTaskBase task) =>
        Interlocked.CompareExchange(ref this.task, SerializedTaskBase.DummyToNotifyFinished, task) == task;

    /// <summary>Puts <paramref name="task"/> at the end of the queue and answers who stood there.</summary>
    internal SerializedTaskBase Exchange(SerializedTaskBase task) => Interlocked.Exchange(ref this.task, task);

    internal bool IsOwned() => Volatile.Read(ref taskOwned) == 1;

    internal bool TryObtain() => Interlocked.CompareExchange(ref taskOwned, 1, 0) == 0;

    internal void Release() => Interlocked.Exchange(ref taskOwned, 0);
}
