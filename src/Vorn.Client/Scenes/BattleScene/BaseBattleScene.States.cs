/*
 * Keeps the pose, shared effect and HUD icons of a unit in step with its abnormal states and
 * buffs. A new state takes its pose directly in ProcessAddContinuousStatesCharacterState; when one
 * ends, CheckAndResetAnimaitonAbnormalStateUnit reads the states that the unit still has and lets
 * PoseRank choose among them. TakePose links a state to a pose for both ways and reports whether
 * there was one. Removal asks the unit what is still on it, so the battle data must already be
 * without the ended state.
 */
using ClientDataContainer;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Vorn.Client.Scenes.BattleScene.Field;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>States that come and go: poses, effects and icons.</summary>
public abstract partial class BaseBattleScene
{
    /// <summary>Passive skills that answer something are shown with it; those that begin a turn are shown here.</summary>
    private void ProcessStartPassiveSkillEffectEvent(UnitData unitData, StartPassiveSkillEffectEvent started)
    {
        if (GetPassiveSkillEffect(unitData, started.Effect) is not { } effect)
        {
            Log.Warn($"StartPassiveSkillEffectEvent Not found! Passive Effct Subsection! template Name : {started.Effect.TemplateName}");
            return;
        }

        // The row's action decides: anything but TurnStart ends here without a change to the
        // scene.
        if (TemplateContainer<SkillsPassiveEffectsTemplate>.Find(effect.StringId).Action != PassiveActionType.TurnStart)
            return;

        switch (effect.GetInstantTemplate()?.Type)
        {
            // The condition itself takes the move out of the queue. If there is none, the case
            // doesn't apply and nothing is shown.
            case InstantType.MoveBack when FindFirstMoveEvent(started.Turn) is { BattleEvent: MoveEvent move } record:
                ChangeState(State.WaitSkillAction);
                AddEventCallback(EventPlayTimes.MoveTime, () => StepBack(record.UnitData!, move.New), () => ChangeState(State.NextSkillAction));
                break;
            case InstantType.MoveToNearestAlly or InstantType.MoveToNearestEnemy:
                ProcessMoveToNearest(started.Turn, isPassive: true, 1 + unitData.Unit.GetFightSkillIndex(effect.StringId), delay: 0);
                break;
        }
    }

    private void ProcessAddContinuousStatesCharacterState(UnitData unitData, AddAbnormalStateEvent added)
    {
        IncreaseAnimationStack();
        var type = added.AbnormalState.Type();
        // TakePose acts as well as answers: for the four states with a pose it sets it and the
        // shared effect is left out. Hide has its own display, and any other type gets the shared
        // effect.
        if (type == AbnormalStateType.Hide)
            unitData.GetUnitHandler().Hide(true);
        else if (!TakePose(unitData, type))
            SharedEffects(unitData).AddAbnormalStateInvoke(type);

        // This is the one type that gets no icon here; the unit is laid at its present position
        // again instead.
        if (type == AbnormalStateType.Fascinated)
            LayAgain(unitData);
        else
            Hud.AddContinuousStates(unitData, added.AbnormalState);

        unitData.GetUnitHandler().SetTarget(false);
        DecreaseAnimationStack();
        InvokeNextSkillAction();
    }

    private static bool TakePose(UnitData unitData, AbnormalStateType type)
    {
        // True means that the pose has been set. False leaves the unit untouched, so that the
        // caller can choose something else.
        switch (type)
        {
            case AbnormalStateType.Stun:
                unitData.GetUnitHandler().Stun();
                return true;
            case AbnormalStateType.Freezing:
                unitData.GetUnitHandler().Freezing();
                return true;
            case AbnormalStateType.Sleep:
                unitData.GetUnitHandler().Sleep();
                return true;
            case AbnormalStateType.Restrict:
                unitData.GetUnitHandler().Restrict();
                return true;
            default:
                return false;
        }
    }

    private void ProcessRemoveAbnormalStateEvent(RemoveAbnormalStateEvent removed, UnitData unitData)
    {
        var type = removed.AbnormalState.Type();
        if (type == AbnormalStateType.Fascinated)
        {
            // The direction goes back to the unit's own side before it is laid down again.
            unitData.SetDirection(unitData.Unit.IsAlly);
            LayAgain(unitData);
        }

        Hud.RemoveContinuousStates(unitData, removed.AbnormalState);
        CheckAndResetAnimaitonAbnormalStateUnit(unitData);
        // The same type can be on a unit more than once. If one of two Hide states ends, its icon
        // goes, but the unit stays hidden until the second one is over.
        if (unitData.Unit.IsOnAbnormalState(type))
            return;

        SharedEffects(unitData).RemoveAbnormalStateType(type);
        if (type == AbnormalStateType.Hide)
            unitData.GetUnitHandler().Hide(false);
    }

    private void ProcessRemoveBuffEvent(RemoveBuffEvent removed, UnitData unitData)
    {
        // The effect belongs to the stat and goes with its last buff, while the icon belongs to
        // the single buff and goes at once.
        if (!unitData.Unit.IsOnBuffState(removed.Buff.StatType))
            SharedEffects(unitData).RemoveBuffStateType(removed.Buff.StatType);
        Hud.RemoveContinuousStates(unitData, removed.Buff);
    }

    /// <summary>A charmed unit stands with its new side, and goes back when the charm is over.</summary>
    private void LayAgain(UnitData unitData) => StartMoveActionEvent(unitData, unitData.Unit.Position);

    /// <summary>When a state ends, the strongest of those that are left takes over.</summary>
    private void CheckAndResetAnimaitonAbnormalStateUnit(UnitData unitData)
    {
        if (unitData.IsDead())
            return;

        // None also comes back when states are left that have no pose, such as Hide alone. The
        // unit then idles, and there is no pose to wait for.
        if (FindStrongestPose(unitData.Unit) == AbnormalStateType.None)
        {
            Rest(unitData);
            InvokeNextSkillAction();
            return;
        }

        // Held for AbnormalStatePlayTime, so that the remaining pose can be seen before the next
        // action.
        IncreaseAnimationStack();
        AddEventCallback(
            EventPlayTimes.AbnormalStatePlayTime,
            () =>
            {
                ChangeState(State.WaitSkillAction);
                Hud.UpdateStatus(unitData);
            },
            () =>
            {
                DecreaseAnimationStack();
                InvokeNextSkillAction();
            });
        // The pose is set by this call; the callbacks above only handle the waiting, the status
        // and the count.
        Rest(unitData);
    }

    /// <summary>Whoever was moved while asleep sleeps on.</summary>
    private static void Rest(UnitData unitData)
    {
        // None has no pose, so TakePose returns false and the unit goes idle.
        if (!TakePose(unitData, FindStrongestPose(unitData.Unit)))
            unitData.GetUnitHandler().Idle();
    }

    private static AbnormalStateType FindStrongestPose(Unit unit)
    {
        var strongest = AbnormalStateType.None;
        foreach (var state in unit.GetAbnormalStates())
        {
            // Strictly greater, so among equals the first stays, and a type of rank 0 can't
            // replace None. Restrict followed by Sleep gives Sleep, as 2 is more than 1.
            if (PoseRank(state.Type()) > PoseRank(strongest))
                strongest = state.Type();
        }

        return strongest;
    }

    /// <summary>Who sleeps in fetters is seen to sleep, while a skill that does both shows the fetters.</summary>
    private static int PoseRank(AbnormalStateType type) => type switch
    {
        AbnormalStateType.Stun => 4,
        AbnormalStateType.Freezing => 3,
        AbnormalStateType.Sleep => 2,
        AbnormalStateType.Restrict => 1,
        _ => 0,
    };
}
