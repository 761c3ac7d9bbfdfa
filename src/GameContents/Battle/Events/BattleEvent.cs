using System.Text.Json;
using GameContents.Battle.Events.BattleEvents;
using GameContents.Battle.Events.UnitEvents;
using MorvelUtils.Log;

namespace GameContents.Battle.Events;

/// <summary>Has a number that only ever grows within one battle.</summary>
public interface IIncremental
{
    int GetId();
}

/// <summary>
/// One thing that happened in a battle. The battle has no other output: who shows it, records it or compares it listens to
/// its events, and never changes the battle while listening.
/// </summary>
public abstract class BattleEvent(int id, int turn) : IIncremental
{
    private static readonly JsonSerializerOptions TextOptions = new() { IncludeFields = true };

    private readonly int id = id;

    /// <summary>Turns that were played before it happened.</summary>
    public int Turn { get; } = turn;

    public virtual int GetId() => id;

    /// <summary>The event's fields as JSON. Its number is not part of the text.</summary>
    public virtual string GetSerializedString() => Serialize(this);

    /// <summary>Whether a recorder keeps the event.</summary>
    public static bool IsRecordableEvent(BattleEvent? battleEvent) => battleEvent is
        AcquireItemEvent or AddAbnormalStateEvent or AddBuffEvent or AssassinateEvent or CombineItemEvent or DamageEvent or DieEvent or
        DropItemEvent or EndTurnEvent or EquipItemEvent or ExchangeItemEvent or MoveEvent or MoveImmediatelyEvent or
        RemoveAbnormalStateEvent or RemoveBuffEvent or StartPassiveSkillEffectEvent or StartPassiveSkillEvent or StartSkillEffectEvent or
        StartSkillEvent or StartTurnEvent or TrapCreatedEvent or TrapDestroyedEvent or RandomGeneratorUsedEvent or ItemRequestFailureEvent;

    internal static string Serialize(object value)
    {
        try
        {
            return JsonSerializer.Serialize(value, value.GetType(), TextOptions);
        }
        catch (Exception error) when (error is JsonException or NotSupportedException or InvalidOperationException)
        {
            Log.Error($"serialization failed : {error.Message}");
            return "";
        }
    }
}
