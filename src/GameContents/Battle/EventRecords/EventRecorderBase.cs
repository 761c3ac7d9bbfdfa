using System.Collections.Concurrent;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.EventRecords;

public interface IControlRecorder
{
    IEnumerable<EventRecord> GetEventRecords();
}

/// <summary>Keeps records in a queue that its giver may read and fill from another thread.</summary>
public abstract class EventRecorderBase(ConcurrentQueue<EventRecord> eventRecords)
{
    protected readonly ConcurrentQueue<EventRecord> eventRecords = eventRecords;

    public virtual IEnumerable<EventRecord> GetEventRecords() => eventRecords;

    public EventRecord? Pop() => eventRecords.TryDequeue(out var record) ? record : null;
}
