/*
 * Shows traps on the field: those already laid, those that go off under a unit and those that just
 * disappear. When Travels reports the end of a move, the trap events of that turn are looked up
 * and played one by one on the timeline. A trap with a victim plays its blast, then damage and
 * states, the latter with the help of HitShow and StateShow; one without a victim is only cleared
 * away. Either way the trap leaves the FacilityManager in the last callback, because the steps
 * before still refer to it by its id.
 */
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;
using Vorn.Client.Scenes.BattleScene.Field;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>Traps that go off, and those that are gone.</summary>
public sealed class TrapShow
{
    private const int TrapRemovalTime = 300;

    private readonly BattleStage stage;
    private readonly HitShow hits;
    private readonly StateShow states;

    /// <summary>
    /// Listens to Travels from the start, so a finished move sets off its traps without a call from
    /// elsewhere.
    /// </summary>
    public TrapShow(BattleStage stage, Travels travels, HitShow hits, StateShow states)
    {
        (this.stage, this.hits, this.states) = (stage, hits, states);
        travels.MoveCompleted += ProcessDestroyedFacilityEvent;
    }

    public FacilityManager FacilityManager { get; } = new();

    /// <summary>Traps that were laid unseen.</summary>
    public void ShowPresent(List<Trap> traps)
    {
        foreach (var trap in traps)
        {
            // A trap whose master is not among the units is left out.
            if (stage.Units.GetUnitData(trap.GetMaster()) is { } master)
                FacilityManager.AddTrap(master, trap.Id, trap.Position);
        }
    }

    /// <summary>Traps that the unit stepped into in this turn, and those that are gone. Others who stepped into one may still be on their way.</summary>
    public void ProcessDestroyedFacilityEvent(int turn, UnitData unitData)
    {
        // No target means that the trap is merely gone. If A and B each step into a trap in one
        // turn, A's arrival shows A's trap, and B's waits for B's own.
        foreach (var record in stage.Events.FindSkillEvent<TrapDestroyedEvent>(turn, record => record.Target is null || record.Target == unitData))
            ShowTrapDestroyed(record, stage.Timeline.InvokeNextSkillAction);
    }

    /// <summary>
    /// The caller decides through goOn what follows; it is called last, after the trap has been
    /// removed.
    /// </summary>
    public void ShowTrapDestroyed(SkillEvent record, Action goOn)
    {
        var trapId = ((TrapDestroyedEvent)record.BattleEvent).TrapId;
        if (record.Target is not { } victim)
        {
            RemoveTrap(trapId, goOn);
            return;
        }

        BattleStage.Sounds.BoobyTrap.Play();
        stage.Timeline.Wait();
        FacilityManager.InvokeFacility(trapId, FacilityType.Trap);
        stage.Timeline.AddEventCallback(
            stage.Times.TrapPlayTime,
            () => ShowTrapEffects(record.BattleEvent.Turn, trapId, victim),
            () =>
            {
                FacilityManager.RemoveTrap(trapId);
                stage.Hud.UpdateStatus(victim);
                goOn();
            });
    }

    /// <summary>One pose is shown, that of the strongest state; the others get their icon.</summary>
    private void ShowTrapEffects(int turn, int trapId, UnitData unitData)
    {
        // The damage runs as a coroutine of the field, so the states below are shown without
        // waiting for it.
        stage.Field.Run(hits.ShowDamages(stage.Events.FindSkillEvent<DamageEvent>(turn)));
        FacilityManager.InvokeHitFacilityEffect(trapId, unitData);
        var added = stage.Events.FindSkillEvent<AddAbnormalStateEvent>(turn);
        // Of priorities 0, 2 and 5 the first is dropped and 5 wins; on a tie the first one found
        // does. A state without priority can't take the pose, but still gets its icon below.
        var strongest = added.Where(static record => PriorityOf(record) > 0).MaxBy(PriorityOf);
        foreach (var record in added)
        {
            if (record == strongest)
                states.ProcessAddContinuousStatesCharacterState(unitData, (AddAbnormalStateEvent)record.BattleEvent);
            else
                stage.Hud.AddContinuousStates(record.UnitData!, ((AddAbnormalStateEvent)record.BattleEvent).AbnormalState);
        }

        static int PriorityOf(SkillEvent record) => SkillEffectLookup.GetPriorityAbnormalState(((AddAbnormalStateEvent)record.BattleEvent).AbnormalState.Type());
    }

    /// <summary>
    /// Waits a fixed time, not one from the stage's times, and plays neither sound nor hit effect,
    /// as nobody was caught.
    /// </summary>
    private void RemoveTrap(int trapId, Action goOn)
    {
        stage.Timeline.Wait();
        stage.Timeline.AddEventCallback(
            TrapRemovalTime,
            () =>
            {
                stage.Timeline.Wait();
                FacilityManager.InvokeRemoveFacility(trapId, FacilityType.Trap);
            },
            () =>
            {
                FacilityManager.RemoveTrap(trapId);
                goOn();
            });
    }
}
