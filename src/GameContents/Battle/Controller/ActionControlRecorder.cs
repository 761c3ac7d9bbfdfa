/*
 * Writes chosen actions as JSON into a queue of event records and reads them back in the same
 * order, holding one record in poppedData until its turn is asked for.
 */
using System.Collections.Concurrent;
using System.Text.Json;
using GameContents.Battle.EventRecords;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Controller;

/// <summary>Stores the actions that were chosen in each turn, and gives them back turn by turn.</summary>
public sealed class ActionControlRecorder(ConcurrentQueue<EventRecord> eventRecords) : EventRecorderBase(eventRecords), IControlRecorder
{
    private ActionControlData? poppedData; // its turn has not come yet

    /// <summary>
    /// The body must have the shape of ActionControlData, because PopData reads it back as that
    /// type.
    /// </summary>
    public void RecordControl<T>(T data, int tick, int randomGeneratorUsedIndex, UnitInfo? ownerInfo) =>
        eventRecords.Enqueue(new EventRecord("ActionControl", ownerInfo, tick, randomGeneratorUsedIndex, JsonSerializer.Serialize(data)));

    public ActionControlData? PopThisTurnActionControl(int turn)
    {
        if (poppedData is null)
        {
            if (eventRecords.IsEmpty)
                return null;
            PopData();
        }

        // A record for turn 5 stays held while turns 3 and 4 get null, and is given out once at 5.
        // Turns must be asked in ascending order without skipping a recorded one, or the held
        // record never matches.
        if (poppedData?.UsedTurn != turn)
            return null;

        var data = poppedData;
        poppedData = null;
        return data;
    }

    public void PopData()
    {
        poppedData = null;
        if (Pop() is not { } record)
        {
            Log.Error("no more action control!");
            return;
        }

        try
        {
            poppedData = JsonSerializer.Deserialize<ActionControlData>(record.Body);
        }
        catch (JsonException error)
        {
            Log.AssertAndError($"Exception occurred deserialize selection : {error.Message}");
        }
    }
}
