/*
 * Shows units dying and units being summoned. A death may come in two parts: Fall plays it with
 * the lethal blow, and ProcessCharacterDead later queues a step that waits out the rest and
 * completes it. The falling dictionary links the two, and summonUnits remembers who has to leave
 * the field altogether on death. Both paths hold the timeline and release it through
 * InvokeNextSkillAction.
 */
using GameContents.Battle.Events.BattleEvents;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Vorn.Client.Scenes.BattleScene.Field;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>Units that fall, and units that are called.</summary>
public sealed class DeathShow(BattleStage stage, Formation formation, Travels travels)
{
    private readonly List<Unit> summonUnits = [];

    /// <summary>Who has fallen with the lethal blow, while the rest of the skill is still shown, and when.</summary>
    private readonly Dictionary<UnitData, double> falling = [];

    /// <summary>Somebody was seen to fall.</summary>
    public event Action<UnitData>? Died;

    private double Now => stage.Field.Game.Clocks.UnscaledTime;

    public void ProcessCharacterDead(UnitData unitData, int turn)
    {
        Log.Trace($"[CharacterDead] {unitData.Unit.Nickname} turn {turn}");
        // Fall has already marked the unit dead, so the look into falling is what still lets its
        // death be completed. Whoever was laid down by ShowFallen gets no second death.
        if (unitData.Unit.IsDead() && (!unitData.IsDead() || falling.ContainsKey(unitData)))
        {
            if (summonUnits.Remove(unitData.Unit))
                ForgetSummoned(unitData);

            // The time is worked out now, not when the step starts. With a DeathPlayTime of 1000,
            // a unit that fell 0.25 seconds ago at animation speed 2 has 500 left; one that hasn't
            // fallen yet gets all 1000.
            stage.Timeline.AddEventCallback(
                GetTimeToFall(unitData),
                () =>
                {
                    stage.Timeline.IncreaseAnimationStack();
                    if (!falling.ContainsKey(unitData))
                        Fall(unitData);
                },
                () =>
                {
                    // The count must drop before InvokeNextSkillAction, which goes on only below
                    // one. Died is raised after Die, so listeners meet a finished death.
                    falling.Remove(unitData);
                    stage.Timeline.DecreaseAnimationStack();
                    unitData.Die();
                    Died?.Invoke(unitData);
                    stage.Timeline.InvokeNextSkillAction();
                });
        }

        // Stands outside the condition, so the quests are told even when no step was added.
        BattleQuests.ProcessKilledMonsterQuests(unitData.Unit.GetCharactersTemplate());
    }

    /// <summary>With the lethal blow; the rest of the skill is still to be shown.</summary>
    public void Fall(UnitData unitData)
    {
        // A further blow must not restart the clock or the sound.
        if (unitData.IsDead())
            return;

        falling[unitData] = Now;
        unitData.SetDead(true);
        unitData.GetUnitHandler().SetTarget(false);
        stage.Hud.UpdateStatus(unitData);
        stage.Hud.UpdateHp(unitData);
        unitData.GetUnitHandler().Death();
        BattleStage.Sounds.Die.Play();
    }

    /// <summary>Long ago.</summary>
    public void ShowFallen(UnitData unitData)
    {
        unitData.SetDead(true);
        unitData.Die();
        stage.Hud.UpdateStatus(unitData);
    }

    /// <summary>What is left of it, in milliseconds.</summary>
    private int GetTimeToFall(UnitData unitData) => falling.TryGetValue(unitData, out var since)
        ? Math.Max(0, stage.Times.DeathPlayTime - (int)((Now - since) * 1000 * UnitHandler.GetAnimationSpeed()))
        : stage.Times.DeathPlayTime;

    private void ForgetSummoned(UnitData unitData)
    {
        // Frees the place for others and takes the unit out of its side, so GetUnitData no longer
        // finds it there.
        formation.LeaveCell(unitData);
        stage.Hud.RemoveUnit(unitData);
        stage.Units.SideOf(unitData.Unit).Remove(unitData);
    }

    public void ProcessSummonCharacter(int turn, UnitData summoner, int skillIndex)
    {
        foreach (var record in stage.Events.FindSkillEvent<CreateNewUnitEvent>(turn))
        {
            // Holds the battle while the newcomer appears. The call after the loop releases it,
            // unless an animation is still counted.
            stage.Timeline.Wait();
            var unit = ((CreateNewUnitEvent)record.BattleEvent).NewUnit;
            var unitData = new UnitData(unit, false, 0);
            summonUnits.Add(unit);
            stage.Units.SideOf(summoner.Unit).Add(unitData);
            formation.Enter(unitData);
            stage.Field.MakeCharacter(unitData);
            // The event was recorded before this unit had anything to be shown with, so the record
            // gets it here, before the skill effect uses it.
            record.UnitData = unitData;
            travels.PlaceAt(unitData, unit.Position);
            // The timeline changes animations only when the speed changes, so a newcomer has to be
            // given the current one.
            unitData.GetUnitHandler().ChangeCurrentAnimationsSpeed(UnitHandler.GetAnimationSpeed());
            (unitData.GetUnitHandler() as UnitHandler)?.Enter();
            stage.Hud.AddUnit(unitData);
            summoner.GetEffectHandler().Skill(record, skillIndex);
        }

        stage.Timeline.InvokeNextSkillAction();
    }
}
