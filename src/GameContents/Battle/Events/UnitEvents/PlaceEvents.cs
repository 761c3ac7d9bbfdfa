/*
 * Reports where things happen in a battle: a new choice of targets, moves of a unit, and traps
 * that appear and vanish. The constructors pass id and turn on to BattleEvent and fill get-only
 * properties, so an event gets its values once, when it is created.
 */
using GameContents.Battle.Units;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Events.UnitEvents;

public sealed class ChangeTargetEvent(List<Unit> targets, int id, int turn) : BattleEvent(id, turn)
{
    /// <summary>
    /// GetUnitInfo runs once per unit while the event is built, in the order given. The result is a
    /// new list, so units later added to or removed from the source don't show up here.
    /// </summary>
    public List<UnitInfo> Targets { get; } = targets.ConvertAll(unit => unit.GetUnitInfo());
}

/// <summary>The unit walked.</summary>
public sealed class MoveEvent(Position old, Position @new, MoveReason reason, int id, int turn) : BattleEvent(id, turn)
{
    public Position Old { get; } = old;
    public Position New { get; } = @new;
    public MoveReason Reason { get; } = reason;
}

/// <summary>The unit was put somewhere at once.</summary>
public sealed class MoveImmediatelyEvent(Position old, Position @new, MoveReason reason, UnitInfo attacker, int id, int turn) : BattleEvent(id, turn)
{
    public Position Old { get; } = old;
    public Position New { get; } = @new;
    public MoveReason Reason { get; } = reason;
    public UnitInfo Attacker { get; } = attacker;
}

/// <summary>The same in the coordinates of the picture.</summary>
public sealed class MoveImmediatelyEventToVector3(
    float oldX, float oldY, float newX, float newY, MoveReason reason, UnitInfo attacker, int id, int turn)
    : BattleEvent(id, turn)
{
    /// <summary>
    /// Four floats in a row compile in any order: the old pair comes first, x before y.
    /// </summary>
    public Vector2D Old { get; } = new(oldX, oldY);
    public Vector2D New { get; } = new(newX, newY);
    public MoveReason Reason { get; } = reason;
    public UnitInfo Attacker { get; } = attacker;
}

public sealed class TrapCreatedEvent(int trapId, int skillTemplateId, int trapTemplateId, Position position, int id, int turn) : BattleEvent(id, turn)
{
    public int TrapId { get; } = trapId;
    public int SkillTemplateId { get; } = skillTemplateId;
    public int TrapTemplateId { get; } = trapTemplateId;
    public Position Position { get; } = position;
}

/// <summary>
/// Names the trap by the same three numbers as TrapCreatedEvent, but gives a reason instead of the
/// position.
/// </summary>
public sealed class TrapDestroyedEvent(
    int trapId, int skillTemplateId, int trapTemplateId, TrapDestroyedReason reason, int id, int turn)
    : BattleEvent(id, turn)
{
    public int TrapId { get; } = trapId;
    public int SkillTemplateId { get; } = skillTemplateId;
    public int TrapTemplateId { get; } = trapTemplateId;
    public TrapDestroyedReason Reason { get; } = reason;
}
