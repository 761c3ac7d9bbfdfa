/*
 * Writes battle events as records to the end of a queue, or checks live events against the records
 * at its front. Both ways take the name from the class and the body from GetSerializedString, so
 * renaming an event class or changing its text makes stored records fail. Validation goes by
 * order: events have to come in the order in which they were recorded.
 */
using System.Collections.Concurrent;
using GameContents.Battle.Events;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.EventRecords;

/// <summary>Stores events, or checks them against stored ones.</summary>
public sealed class BattleEventRecorder(ConcurrentQueue<EventRecord> eventRecords) : EventRecorderBase(eventRecords)
{
    public void RecordEvent<T>(T battleEvent, int randomGeneratorUsedIndex, UnitInfo? ownerInfo) where T : BattleEvent =>
        eventRecords.Enqueue(new EventRecord(
            GetEventName(battleEvent), ownerInfo, battleEvent.Turn, randomGeneratorUsedIndex, battleEvent.GetSerializedString()));

    /// <summary>Compares the event with the oldest record, which is used up either way.</summary>
    public bool ValidateEvent<T>(T battleEvent, UnitInfo? ownerInfo) where T : BattleEvent
    {
        var name = GetEventName(battleEvent);
        if (Pop() is not { } record)
        {
            Log.Error($"no more recorded events! {name}");
            return false;
        }

        if (record.Name != name)
        {
            Log.Error($"recorded event name invalid! {record.Name} - {name}");
            return false;
        }

        // A null ownerInfo skips this check, even if the record has an owner; a given one needs a
        // record with an equal owner.
        if (ownerInfo is not null && (record.Owner is null || !ownerInfo.IsEqual(record.Owner)))
        {
            Log.Error($"recorded owner of event invalid! {ownerInfo.IsAlly}/{ownerInfo.UnitIndex} - {record.Owner?.IsAlly}/{record.Owner?.UnitIndex}");
            return false;
        }

        // The record's turn and draw index are not compared themselves. The turn counts only where
        // the event's text contains it, as the default JSON does.
        var text = battleEvent.GetSerializedString();
        if (text == record.Body)
            return true;

        Log.Error($"SerializedString : {text}");
        Log.Error($"SentString : {record.Body}");
        return false;
    }

    /// <summary>The class name without its namespace.</summary>
    public string GetEventName<T>(T battleEvent) where T : BattleEvent => battleEvent.GetType().Name;
}
