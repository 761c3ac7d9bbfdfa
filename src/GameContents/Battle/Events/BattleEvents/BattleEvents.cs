using GameContents.Battle.Events.UnitEvents.EventSerializers;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Events.BattleEvents;

/// <summary>The race went on without anybody's turn; the time is battle time in milliseconds.</summary>
public sealed class TickPassedEvent(int elapsedTime, int id, int turn) : BattleEvent(id, turn)
{
    public int ElapsedTime { get; } = elapsedTime;
}

/// <summary>The allies won after that many turns.</summary>
public sealed class WinEvent(int elapsedTick, int id, int turn) : BattleEvent(id, turn)
{
    public int ElapsedTick { get; } = elapsedTick;
}

/// <summary>The allies lost after that many turns.</summary>
public sealed class LoseEvent(int elapsedTick, int id, int turn) : BattleEvent(id, turn)
{
    public int ElapsedTick { get; } = elapsedTick;
}

/// <summary>A unit joined the battle.</summary>
public sealed class CreateNewUnitEvent(Unit skillUser, Unit newUnit, UnitInfo newUnitInfo, int id, int turn) : BattleEvent(id, turn)
{
    public Unit SkillUser { get; } = skillUser;
    public Unit NewUnit { get; } = newUnit;
    public UnitInfo NewUnitInfo { get; } = newUnitInfo;

    public override string GetSerializedString() => new UnitInfoSerializer(NewUnitInfo).GetSerializedString();
}

public sealed class UnitIndexChangeEvent(UnitInfo oldUnitInfo, UnitInfo newUnitInfo, int id, int turn) : BattleEvent(id, turn)
{
    public UnitInfo OldUnitInfo { get; } = oldUnitInfo;
    public UnitInfo NewUnitInfo { get; } = newUnitInfo;
}

/// <summary>Announces a draw; the index counts the draws before it.</summary>
public sealed class RandomGeneratorUsedEvent(int id, int turn, int index, RandomGeneratorUsedReason reason) : BattleEvent(id, turn)
{
    public int Index { get; } = index;
    public RandomGeneratorUsedReason Reason { get; } = reason;
}

/// <summary>The player started an item set-up over.</summary>
public sealed class ResetAutoSettingEvent(int id, int turn) : BattleEvent(id, turn);
