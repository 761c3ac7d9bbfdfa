using GameContents.Battle.Events;
using Vorn.Client.Scenes.BattleScene.Field;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>One simulation event that waits to be shown.</summary>
public sealed class SkillEvent(UnitData? unitData, BattleEvent battleEvent, UnitData? target)
{
    private int delay;

    /// <summary>The view of the unit that the event belongs to.</summary>
    public UnitData? UnitData { get; set; } = unitData;

    public BattleEvent BattleEvent { get; set; } = battleEvent;

    /// <summary>The view of whom the event was aimed at; fixed when the record is made.</summary>
    public UnitData? Target { get; } = target;

    /// <summary>The view of who dealt the blow or healed; none for other events, and when it has left the battle.</summary>
    public UnitData? Source { get; init; }

    /// <param name="delay">In milliseconds.</param>
    public void SetDelay(int delay) => this.delay = delay;

    public int GetDelay() => delay;
}
