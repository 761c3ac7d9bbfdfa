using ClientDataContainer;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Skills;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Units;

// Along the row of cells. Allies advance towards higher cells, enemies towards lower ones.
public partial class Unit
{
    private int nextAttackIncreasedRange;
    private bool canRemoveTrapByStep;

    /// <summary>Walks. Nothing happens when the way is closed or the last cell full.</summary>
    public bool TryMove(int offset, MoveReason reason)
    {
        offset = GetNewOffsetByBlockingUnit(offset);
        if (!CanMove(offset))
            return false;

        var stop = battle.StepTraps(this, Position, new Position(Position.GetX() + offset));
        Raise(new MoveEvent(Position, stop, reason, battle.GetBattleEventIndex(), battle.CurrentTurn), static (e, handler) => handler.Process(e));
        Move(stop);
        return true;
    }

    /// <summary>Is put on a cell at once; only a trap on that very cell goes off.</summary>
    public bool TryMoveImmediately(Position position, MoveReason reason, Unit attacker)
    {
        if (!CanMove(position.GetX() - Position.GetX()))
            return false;

        var stop = battle.StepTraps(this, position, position);
        Raise(
            new MoveImmediatelyEvent(Position, stop, reason, attacker.GetUnitInfo(), battle.GetBattleEventIndex(), battle.CurrentTurn),
            static (e, handler) => handler.Process(e));
        Move(stop);
        return true;
    }

    public bool TryMoveImmediately(int offset, MoveReason reason) =>
        TryMoveImmediately(new Position(Position.GetX() + offset), reason, this);

    public bool CanMove(int offset)
    {
        var x = Position.GetX();
        for (var i = 0; i < offset; i++)
        {
            if (!battle.Map.CanGoRight(x + i))
                return false;
        }

        for (var i = 0; i > offset; i--)
        {
            if (!battle.Map.CanGoLeft(x + i))
                return false;
        }

        return GetSameAheadUnit(offset);
    }

    /// <summary>There is room: the dead still take theirs, and so do enemies who were charmed.</summary>
    public bool GetSameAheadUnit(int offset)
    {
        if (offset == 0)
            return true;

        var x = Position.GetX() + offset;
        var standing = 0;
        foreach (var unit in party.Units)
        {
            if (unit.Position.GetX() == x)
                standing++;
        }

        foreach (var unit in GetEnemyParty().Units)
        {
            if (unit.Position.GetX() == x && unit.IsFascinated())
                standing++;
        }

        return standing < Battle.MaxUnitsInVorn;
    }

    /// <summary>A blocking enemy lets a walker onto its cell, but not past it.</summary>
    public int GetNewOffsetByBlockingUnit(int offset)
    {
        if (offset == 0 || IsBackMoving(offset))
            return offset;

        var x = Position.GetX();
        var target = x + offset;
        foreach (var enemy in GetEnemyParty().Units)
        {
            if (enemy.IsBlocking())
                target = offset > 0 ? Math.Min(target, enemy.Position.GetX()) : Math.Max(target, enemy.Position.GetX());
        }

        return target - x;
    }

    public bool IsBackMoving(int offset) => IsAlly ? offset < 0 : offset > 0;

    public void Move(Position position)
    {
        Position = position;
        foreach (var unit in battle.GetAllUnitsInBattle())
        {
            if (unit.IsAlly == IsAlly || unit.IsDead() || !unit.IsTargetable() || unit.Position.GetX() != Position.GetX())
                continue;

            InvokePassiveSkills(this, this, PassiveActionType.MoveToSameVornOfEnemy);
            unit.InvokePassiveSkills(this, this, PassiveActionType.EnemyCameToSameVorn);
        }
    }

    public void SetPosition(int x) => Position.SetX(x);

    /// <summary>Where to walk to get nearer; <see cref="Direction.Max"/> when there is no use or no way.</summary>
    public Direction GetDirectionToUnit(Unit other)
    {
        var x = Position.GetX();
        var distance = x - other.Position.GetX();
        if (distance > 0 && battle.Map.CanGoLeft(x))
            return Direction.Left;
        return distance < 0 && battle.Map.CanGoRight(x) ? Direction.Right : Direction.Max;
    }

    public ActiveSkill? GetMoveSkill(Direction direction) => direction switch
    {
        Direction.Right => characterSkillSet.MoveRight,
        Direction.Left => characterSkillSet.MoveLeft,
        _ => null,
    };

    public Unit? GetAliveTargetableClosestEnemy() => battle.GetAliveTargetableClosestEnemy(this, IsAlly);

    /// <summary>Extra reach of the next attack; a later bonus replaces an earlier one.</summary>
    public void IncreaseNextAttackRange(int value) => nextAttackIncreasedRange = value;

    public int GetNextAttackIncreasedRange() => nextAttackIncreasedRange;

    public void ResetNextAttackIncreasedRange() => nextAttackIncreasedRange = 0;

    public void CreateTrap(SkillsTemplate skillsTemplate, TrapsTemplate trapsTemplate, Position position)
    {
        if (!battle.AddTrap(this, skillsTemplate, trapsTemplate, position))
            Log.AssertAndError($"cannot created trap. {trapsTemplate.Id} - {position.GetX()}");
    }

    public void RemoveAnyTrap(int count) => battle.RemoveAnyTrap(this, count);

    public void SetRemoveTrapByStep() => canRemoveTrapByStep = true;

    public bool CanRemoveTrapByStep() => canRemoveTrapByStep;
}
