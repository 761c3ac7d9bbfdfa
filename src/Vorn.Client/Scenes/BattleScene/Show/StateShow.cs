/*
 * Shows on the battlefield which states and buffs hold a unit: its pose or effect, its icons on
 * the HUD, the way it faces and the side it stands on. Events that add or remove a state change
 * one thing at a time, while ShowPresent builds the whole picture at once from what the unit
 * already has. Removal asks the unit what is left, so its data must have lost the state before the
 * handlers here run. Steps that take time go through the stage's timeline, and a change of side
 * goes through Travels.
 */
using ClientDataContainer;
using GameContents.Battle.ContinuousStates;
using GameContents.Battle.Events.UnitEvents;
using Vorn.Client.Scenes.BattleScene.Field;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>States that come and go: poses, effects and icons.</summary>
public sealed class StateShow(BattleStage stage, Travels travels)
{
    public void ProcessAddContinuousStatesCharacterState(UnitData unitData, AddAbnormalStateEvent added)
    {
        stage.Timeline.IncreaseAnimationStack();
        var type = added.AbnormalState.Type();
        // Hiding has its own look. Any other state tries for a pose first and gets an effect only
        // if TakePose refuses it.
        if (type == AbnormalStateType.Hide)
            unitData.GetUnitHandler().Hide(true);
        else if (!Poses.TakePose(unitData, type))
            unitData.GetEffectHandler().GetShareEffectHandler().AddAbnormalStateInvoke(type);

        // A charm is shown by where the unit stands and not by an icon; ShowPresent makes the same
        // exception.
        if (type == AbnormalStateType.Fascinated)
            ChangeSide(unitData, isCharmed: true);
        else
            stage.Hud.AddContinuousStates(unitData, added.AbnormalState);

        unitData.GetUnitHandler().SetTarget(false);
        stage.Timeline.DecreaseAnimationStack();
        stage.Timeline.InvokeNextSkillAction();
    }

    /// <summary>States that came unseen.</summary>
    public void ShowPresent(UnitData unitData)
    {
        var unit = unitData.Unit;
        foreach (var buff in unit.GetBuffs())
            stage.Hud.AddContinuousStates(unitData, buff);
        foreach (var state in unit.GetAbnormalStates())
        {
            if (state.Type() != AbnormalStateType.Fascinated)
                stage.Hud.AddContinuousStates(unitData, state);
        }

        ShowEffects(unitData);
        Poses.Rest(unitData);
        if (unit.IsOnAbnormalState(AbnormalStateType.Hide))
            unitData.GetUnitHandler().Hide(true);
        // The direction is the one ChangeSide would set for a charmed unit, but the unit is put in
        // its place at once, without a walk on the timeline.
        if (unit.IsFascinated())
        {
            unitData.SetDirection(!unit.IsAlly);
            travels.StandWithOthers(unitData);
        }
    }

    /// <summary>Of all that has hold of the unit.</summary>
    public static void ShowEffects(UnitData unitData)
    {
        foreach (var state in unitData.Unit.GetAbnormalStates())
            unitData.GetEffectHandler().GetShareEffectHandler().AddAbnormalStateInvoke(state.Type());
    }

    public void ProcessRemoveAbnormalStateEvent(RemoveAbnormalStateEvent removed, UnitData unitData)
    {
        var type = removed.AbnormalState.Type();
        // Another charm may still hold the unit, so the unit is asked instead of assuming that it
        // is free.
        if (type == AbnormalStateType.Fascinated)
            ChangeSide(unitData, unitData.Unit.IsFascinated());

        stage.Hud.RemoveContinuousStates(unitData, removed.AbnormalState);
        // Comes before the early return, so the pose is chosen anew even if another state of the
        // same type remains.
        CheckAndResetAnimaitonAbnormalStateUnit(unitData);
        // Effects go by type, icons by single state. With two Burning states, the end of the first
        // takes its icon and leaves the effect, and the end of the second takes both.
        if (unitData.Unit.IsOnAbnormalState(type))
            return;

        unitData.GetEffectHandler().GetShareEffectHandler().RemoveAbnormalStateType(type);
        if (type == AbnormalStateType.Hide)
            unitData.GetUnitHandler().Hide(false);
    }

    public void ProcessRemoveBuffEvent(RemoveBuffEvent removed, UnitData unitData)
    {
        // The effect belongs to the stat, so it stays while another buff on the same stat lasts.
        if (!unitData.Unit.IsOnBuffState(removed.Buff.StatType))
            unitData.GetEffectHandler().GetShareEffectHandler().RemoveBuffStateType(removed.Buff.StatType);
        stage.Hud.RemoveContinuousStates(unitData, removed.Buff);
    }

    /// <summary>A charmed unit turns around and stands with its new side, and goes back when the charm is over.</summary>
    private void ChangeSide(UnitData unitData, bool isCharmed)
    {
        // True is the direction of an uncharmed ally. A charmed ally gives true != true, so false;
        // a charmed enemy gives false != true, so true.
        unitData.SetDirection(unitData.Unit.IsAlly != isCharmed);
        travels.ChangeSide(unitData, isCharmed);
    }

    /// <summary>When a state ends, the strongest of those that are left takes over.</summary>
    public void CheckAndResetAnimaitonAbnormalStateUnit(UnitData unitData)
    {
        if (unitData.IsDead())
            return;

        // With no pose left there is nothing to wait for, and the next action follows at once.
        if (Poses.FindStrongestPose(unitData.Unit) == AbnormalStateType.None)
        {
            Poses.Rest(unitData);
            stage.Timeline.InvokeNextSkillAction();
            return;
        }

        // The stack is raised here and lowered only in the closing callback, so it counts this
        // change for the whole play time. Both must stay paired, with the lowering before the next
        // action is called.
        stage.Timeline.IncreaseAnimationStack();
        stage.Timeline.AddEventCallback(
            stage.Times.AbnormalStatePlayTime,
            () =>
            {
                stage.Timeline.Wait();
                stage.Hud.UpdateStatus(unitData);
            },
            () =>
            {
                stage.Timeline.DecreaseAnimationStack();
                stage.Timeline.InvokeNextSkillAction();
            });
        Poses.Rest(unitData);
    }

    /// <summary>
    /// Leaves the timeline alone, so whoever calls this has to go on with the next action.
    /// </summary>
    public void ShowBuff(UnitData unitData, Buff buff)
    {
        unitData.GetEffectHandler().GetShareEffectHandler().AddBuffInvoke(buff.StatType);
        stage.Hud.AddContinuousStates(unitData, buff);
        stage.Hud.UpdateStatus(unitData);
        BattleStage.PlayForAll(BattleStage.Sounds.GetHitSound(HitSound.Buff));
    }

    public void ShowAbnormalState(SkillEvent record)
    {
        // Any event other than an added state counts as resisted. Both ways need the record to
        // have its UnitData.
        if (record.BattleEvent is AddAbnormalStateEvent added)
        {
            ProcessAddContinuousStatesCharacterState(record.UnitData!, added);
            PlayAbnormalSound(added.AbnormalState.Type());
        }
        else
        {
            stage.ShowResisted(record.UnitData!);
        }
    }

    private static void PlayAbnormalSound(AbnormalStateType type)
    {
        // Types without a sound of their own, such as Fascinated, give null, which is passed on as
        // it is.
        var sound = type switch
        {
            AbnormalStateType.Stun => BattleStage.Sounds.Stun,
            AbnormalStateType.Sleep => BattleStage.Sounds.Sleep,
            AbnormalStateType.Restrict => BattleStage.Sounds.Restrict,
            AbnormalStateType.Freezing => BattleStage.Sounds.Frozen,
            AbnormalStateType.Burning => BattleStage.Sounds.Burning,
            AbnormalStateType.Bleed => BattleStage.Sounds.Bleed,
            AbnormalStateType.Hide or AbnormalStateType.Shield or AbnormalStateType.Provoke or AbnormalStateType.Immunity or AbnormalStateType.BloodSuckingHit
                or AbnormalStateType.CriticalDefence => BattleStage.Sounds.GetHitSound(HitSound.Buff),
            _ => null,
        };
        BattleStage.PlayForAll(sound);
    }
}
