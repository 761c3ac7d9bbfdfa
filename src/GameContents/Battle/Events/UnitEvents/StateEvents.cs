/*
 * Reports abnormal states and buffs that a unit gains or loses. Unlike plain data events, these
 * override GetSerializedString and leave the text to a serializer chosen by the kind of state.
 */
using GameContents.Battle.ContinuousStates;
using GameContents.Battle.Events.UnitEvents.EventSerializer;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Events.UnitEvents;

public sealed class AddAbnormalStateEvent(AbnormalState abnormalState, UnitInfo target, int id, int turn) : BattleEvent(id, turn)
{
    public AbnormalState AbnormalState { get; } = abnormalState;
    public UnitInfo Target { get; } = target;

    /// <summary>
    /// Built anew on each call from the state object, so the text follows that object as it is now.
    /// The serializer is not given the target, the id or the turn.
    /// </summary>
    public override string GetSerializedString() => new AbnormalStateEventSerializer(AbnormalState).GetSerializedString();
}

public sealed class RemoveAbnormalStateEvent(AbnormalState abnormalState, int id, int turn) : BattleEvent(id, turn)
{
    public AbnormalState AbnormalState { get; } = abnormalState;

    public override string GetSerializedString() => new AbnormalStateEventSerializer(AbnormalState).GetSerializedString();
}

public sealed class AddBuffEvent(Buff buff, UnitInfo target, int id, int turn) : BattleEvent(id, turn)
{
    public Buff Buff { get; } = buff;
    public UnitInfo Target { get; } = target;

    public override string GetSerializedString() => new BuffEventSerializer(Buff).GetSerializedString();
}

/// <summary>
/// Holds no target, unlike AddBuffEvent; only the buff itself can lead to the unit.
/// </summary>
public sealed class RemoveBuffEvent(Buff buff, int id, int turn) : BattleEvent(id, turn)
{
    public Buff Buff { get; } = buff;

    public override string GetSerializedString() => new BuffEventSerializer(Buff).GetSerializedString();
}
