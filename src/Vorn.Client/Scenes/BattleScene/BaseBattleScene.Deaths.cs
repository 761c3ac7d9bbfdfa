/*
 * Turns deaths, summoned units and sprung traps into what the player sees. Deaths and traps with a
 * victim are queued through AddEventCallback as steps with a start and an end, while summoned
 * units are placed at once. The battle state and animationStack are shared with the rest of the
 * scene: State.WaitSkillAction holds the battle, and InvokeNextSkillAction releases it when no
 * counted animation is left.
 */
using GameContents.Battle.Events.BattleEvents;
using GameContents.Battle.Events.UnitEvents;
using MorvelUtils.Log;
using Vorn.Client.Scenes.BattleScene.Field;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>Units that fall, units that are called, and traps.</summary>
public abstract partial class BaseBattleScene
{
    private void ProcessCharacterDead(UnitData unitData, int turn)
    {
        Log.Debug($"[CharacterDead] {unitData.Unit.Nickname} turn {turn}");
        // The unit knows that it is dead before the screen does. The second check looks at the
        // shown state, which SetDead changes when the queued step starts.
        if (unitData.Unit.IsDead() && !unitData.IsDead())
        {
            // Remove returns true just for units that were summoned, so regular ones stay on their
            // side and in the HUD after death.
            if (summonUnits.Remove(unitData.Unit))
                ForgetSummoned(unitData);

            AddEventCallback(
                EventPlayTimes.DeathPlayTime,
                () =>
                {
                    IncreaseAnimationStack();
                    unitData.SetDead(true);
                    unitData.GetUnitHandler().SetTarget(false);
                    Hud.UpdateStatus(unitData);
                    Hud.UpdateHp(unitData);
                    unitData.GetUnitHandler().Death();
                    Sounds.Die.Play();
                },
                () =>
                {
                    // Must come before InvokeNextSkillAction, which does nothing while the count
                    // is 1 or more. The matching increase is in the start callback.
                    DecreaseAnimationStack();
                    unitData.Die();
                    AfterDieEventInvoke(unitData);
                    InvokeNextSkillAction();
                });
        }

        BattleQuests.ReportKill(unitData.Unit.GetCharactersTemplate());
    }

    /// <summary>
    /// Takes back the entries that ProcessSummonCharacter made: the cell, the HUD and the list of
    /// the side.
    /// </summary>
    private void ForgetSummoned(UnitData unitData)
    {
        LeaveCell(unitData);
        Hud.RemoveUnit(unitData);
        Units.SideOf(unitData.Unit).Remove(unitData);
    }

    private void ProcessSummonCharacter(int turn, UnitData summoner, int skillIndex)
    {
        foreach (var record in FindSkillEvent<CreateNewUnitEvent>(turn))
        {
            // Set inside the loop, so a turn without summoned units leaves the state as it is.
            // InvokeNextSkillAction below acts only in this state.
            ChangeState(State.WaitSkillAction);
            var unit = ((CreateNewUnitEvent)record.BattleEvent).NewUnit;
            var unitData = new UnitData(unit, false, 0);
            summonUnits.Add(unit);
            Units.SideOf(summoner.Unit).Add(unitData);
            worldUnits[unit.Position.GetX()].Add(unitData);
            MainLayer.MakeCharacter(unitData);
            record.UnitData = unitData;
            PlaceAt(unitData, unit.Position);
            // A change of speed reaches the units present at that moment, so a newcomer has to
            // take over the current speed itself.
            unitData.GetUnitHandler().ChangeCurrentAnimationsSpeed(UnitHandler.GetAnimationSpeed());
            (unitData.GetUnitHandler() as UnitHandler)?.Enter();
            Hud.AddUnit(unitData);
            summoner.GetEffectHandler().Skill(record, skillIndex);
        }

        InvokeNextSkillAction();
    }

    /// <summary>Traps that the unit stepped into in this turn, and those that are gone. Others who stepped into one may still be on their way.</summary>
    private void ProcessDestroyedFacilityEvent(int turn, UnitData unitData)
    {
        foreach (var record in FindSkillEvent<TrapDestroyedEvent>(turn, record => record.Target is null || record.Target == unitData))
            ShowTrapDestroyed(record, InvokeNextSkillAction);
    }

    private void ShowTrapDestroyed(SkillEvent record, Action goOn)
    {
        var trapId = ((TrapDestroyedEvent)record.BattleEvent).TrapId;
        // Without a victim the trap is simply taken away, with no sound and no timed step. Intake
        // fills in the victim when the trap's event is directly followed by a move.
        if (record.Target is not { } victim)
        {
            RemoveTrap(trapId, goOn);
            return;
        }

        Sounds.BoobyTrap.Play();
        // Holds the battle while the step waits and plays. Both this path and the one above hand
        // over goOn, so that the caller decides what follows the removal.
        ChangeState(State.WaitSkillAction);
        FacilityManager.InvokeFacility(trapId, FacilityType.Trap);
        AddEventCallback(
            EventPlayTimes.TrapPlayTime,
            () => ShowTrapEffects(record.BattleEvent.Turn, trapId, victim),
            () =>
            {
                FacilityManager.RemoveTrap(trapId);
                Hud.UpdateStatus(victim);
                goOn();
            });
    }

    /// <summary>One pose is shown, that of the strongest state; the others get their icon.</summary>
    private void ShowTrapEffects(int turn, int trapId, UnitData unitData)
    {
        this.Run(ShowDamages(FindSkillEvent<DamageEvent>(turn)));
        FacilityManager.InvokeHitFacilityEffect(trapId, unitData);
        var states = FindSkillEvent<AddAbnormalStateEvent>(turn);
        // With priorities 2, 5 and 0 the second state is posed, and among equals the first one
        // wins. If none is above 0, MaxBy returns null for the empty sequence, no record matches
        // it, and each state gets just an icon.
        var strongest = states.Where(static record => PriorityOf(record) > 0).MaxBy(PriorityOf);
        foreach (var record in states)
        {
            if (record == strongest)
                ProcessAddContinuousStatesCharacterState(unitData, (AddAbnormalStateEvent)record.BattleEvent);
            else
                Hud.AddContinuousStates(record.UnitData!, ((AddAbnormalStateEvent)record.BattleEvent).AbnormalState);
        }

        static int PriorityOf(SkillEvent record) => GetPriorityAbnormalState(((AddAbnormalStateEvent)record.BattleEvent).AbnormalState.Type());
    }
}
