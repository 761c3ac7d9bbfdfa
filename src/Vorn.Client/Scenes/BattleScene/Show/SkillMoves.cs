/*
 * Takes the moves that a skill causes out of the event queue and plays them on the timeline. The
 * usual path is to find the record, leave if it holds no move, and then register a start and an
 * end callback. Where a method books the new place itself, it does so before the callbacks are
 * registered, and the figure is moved only inside them. Wait and GoOn on the timeline belong
 * together: a Wait is answered by the GoOn of the end callback, so keep them paired.
 */
using System.Collections;
using System.Numerics;
using ClientDataContainer;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Vorn.Client.Scenes.BattleScene.Field;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>Skills that move somebody: pushes, pulls, swaps and the rush, which takes enemies along.</summary>
public sealed class SkillMoves(BattleStage stage, Formation formation, Travels travels)
{
    /// <summary>
    /// The caster's effect starts before the travel, in the same callback; unlike ProcessPushEvent,
    /// no move time is booked on the timeline.
    /// </summary>
    public void ProcessMoveImmediatelyEvent(int turn, bool isPassive, UnitData caster, int skillIndex) => ForceAway(turn, isPassive, 0, (record, target) =>
    {
        caster.GetEffectHandler().Skill(record, skillIndex);
        travels.ProcessBackMoveEffect(record.UnitData!, target);
    });

    public void ProcessPushEvent(int turn) =>
        ForceAway(turn, isPassive: false, stage.Times.MoveTime, (record, target) => travels.ProcessPushEffect(record.UnitData!, target));

    private void ForceAway(int turn, bool isPassive, int playTime, Action<SkillEvent, Position> travel)
    {
        // This takes the record out of the queue, so a skill with two forced moves gets the next
        // one at the next call.
        if (stage.Events.FindFirstImmediatelyMoveEvent(turn, isPassive) is not { } record)
        {
            Log.Warn("Not Found! MoveImmediatelyEvent");
            return;
        }

        // The search also returns an EffectResistanceEvent. Then there is nothing to move, and
        // leaving before Wait keeps the timeline from waiting for a move that never comes.
        if (record.BattleEvent is not MoveImmediatelyEvent move)
        {
            stage.ShowResisted(record.UnitData!);
            return;
        }

        stage.Timeline.Wait();
        stage.Timeline.AddEventCallback(
            playTime,
            () =>
            {
                stage.Timeline.IncreaseAnimationStack();
                travel(record, move.New);
            },
            () =>
            {
                stage.Timeline.DecreaseAnimationStack();
                stage.Timeline.GoOn();
            });
    }

    /// <param name="delay">In milliseconds, until the unit is there.</param>
    public void ProcessMoveToNearest(int turn, bool isPassive, int skillIndex, int delay)
    {
        if (stage.Events.FindFirstImmediatelyMoveEvent(turn, isPassive) is not { } record)
        {
            Log.Trace("Not Found! ImmediatelyMoveEvent Event");
            return;
        }

        var unitData = record.UnitData!;
        // The effect is played before the kind of event is known, so a resisted move shows it too.
        unitData.GetEffectHandler().Skill(record, skillIndex);
        if (record.BattleEvent is not MoveImmediatelyEvent move)
        {
            Log.Trace("What is this?");
            return;
        }

        // Only X is compared. Nothing is booked for a unit that stays, and GoOn is called directly
        // because no end callback will do it.
        if (move.Old.GetX() == move.New.GetX())
        {
            Log.Trace("It is the same location.");
            stage.Timeline.GoOn();
            return;
        }

        var endPoint = travels.TakePlace(unitData, move.New);
        stage.Timeline.AddEventCallback(
            delay,
            () =>
            {
                stage.Timeline.Wait();
                travels.PutAt(unitData, endPoint);
            },
            () =>
            {
                stage.FocusCamera();
                travels.OnMoveComplate(turn, unitData);
                stage.Timeline.GoOn();
            });
    }

    public void ProcessChangePositionWithFastestAlly(int turn, bool isPassive)
    {
        var first = stage.Events.FindFirstImmediatelyMoveEvent(turn, isPassive);
        // The same search finds the partner, since the first call has taken its own record out.
        // Without a first one, a second isn't looked for.
        var second = first is null ? null : stage.Events.FindFirstImmediatelyMoveEvent(turn, isPassive);
        if (first is null || second is null)
        {
            Log.Trace("Not Found! ImmediatelyMoveEvent Event");
        }
        else if (first.UnitData == second.UnitData)
        {
            Log.Trace("It is the same character.");
        }
        else if (first.BattleEvent is MoveImmediatelyEvent firstMove && second.BattleEvent is MoveImmediatelyEvent secondMove)
        {
            // Two moves to the same X are no exchange of places. That case, and one in which
            // either place is refused, goes on to the loop below.
            if (firstMove.New.GetX() == secondMove.New.GetX())
            {
                Log.Trace("It is the same location.");
            }
            else if (formation.CanTakePlace(first.UnitData!, firstMove.New, second.UnitData!) && formation.CanTakePlace(second.UnitData!, secondMove.New, first.UnitData!))
            {
                Swap(first.UnitData!, firstMove.New, second.UnitData!, secondMove.New);
                return;
            }
        }

        // Whoever moved without a partner still has to get there.
        foreach (var record in (SkillEvent?[])[first, second])
        {
            // Reached by every case but a completed Swap; a missing record, a resistance and a
            // move to the old X are passed over.
            if (record?.BattleEvent is MoveImmediatelyEvent move && move.Old.GetX() != move.New.GetX())
                travels.PlaceImmediately(record.UnitData!, move);
        }
    }

    private void Swap(UnitData one, Position targetOfOne, UnitData other, Position targetOfOther)
    {
        // The orders are exchanged before the callback runs, as Appear works out the end points
        // from FormationOrder.
        var slot = one.FormationOrder;
        one.SetFormationOrder(other.FormationOrder);
        other.SetFormationOrder(slot);
        formation.MoveWorldUnitData(targetOfOne, one);
        formation.MoveWorldUnitData(targetOfOther, other);
        stage.Timeline.AddEventCallback(
            0,
            () =>
            {
                stage.Timeline.Wait();
                Appear(one, targetOfOne);
                Appear(other, targetOfOther);
            },
            stage.Timeline.GoOn);

        void Appear(UnitData unitData, Position target)
        {
            // Read before PutAt overwrites it, because ShowWay needs the old position.
            var start = unitData.ObjectInScene.ScenePosition;
            travels.PutAt(unitData, formation.GetEndPoint(target.GetX(), unitData.FormationOrder, unitData));
            travels.ShowWay(unitData, start, isMagic: false);
            unitData.GetUnitHandler().Idle();
        }
    }

    /// <summary>A hook drags the victim through the air; the attacker's effects show it.</summary>
    public void ProcessBerserkerPullEvent(UnitData attacker, SkillsTemplate skill, int turn)
    {
        if (stage.Events.FindFirstImmediatelyMoveEvent(turn, isPassive: false) is not { } record)
            return;

        var pulled = record.UnitData!;
        if (record.BattleEvent is not MoveImmediatelyEvent move)
        {
            stage.ShowResisted(pulled);
            return;
        }

        var skillIndex = attacker.Unit.GetFightSkillIndex(skill.StringId) + 1;
        var endPoint = travels.TakePlace(pulled, move.New);
        // The attacker's effects get the end point in the scene with the event. The record is
        // already out of the queue, so the replaced event is there for the Skill call below, while
        // the code here goes on with the old one.
        record.BattleEvent = new MoveImmediatelyEventToVector3(move.Old.GetX(), 0, endPoint.X, endPoint.Y, move.Reason, move.Attacker, move.GetId(), move.Turn);
        stage.Timeline.AddEventCallback(
            stage.Times.BerserkerUltimateEffectTime,
            () =>
            {
                stage.Timeline.Wait();
                travels.SetOut(pulled);
                attacker.GetEffectHandler().Skill(record, skillIndex);
            },
            () =>
            {
                attacker.GetEffectHandler().StopEffect();
                travels.PutAt(pulled, endPoint);
                stage.FocusCamera();
                travels.OnMoveComplate(turn, pulled);
                stage.Timeline.GoOn();
            });
    }

    public void ProcessWarriorRushEvent(int turn, UnitData attacker, int skillIndex)
    {
        SkillEvent? rusher = null;
        var pulled = new List<SkillEvent>();
        // This loop only looks: Records is the live list, and taking something out during the
        // enumeration would throw.
        foreach (var record in stage.Events.Records)
        {
            if (record.BattleEvent.Turn != turn)
                continue;
            // The rush needs the attacker's own MoveEvent; if several stand before the end of the
            // skill, the last one counts. Enemies taken along are known by the reason Pulled.
            if (record.BattleEvent is MoveEvent && record.UnitData == attacker)
                rusher = record;
            else if (record.BattleEvent is MoveImmediatelyEvent { Reason: MoveReason.Pulled })
                pulled.Add(record);
            else if (record.BattleEvent is EndSkillEvent)
                break;
        }

        // Without a rush the pulled records stay in the queue, as they are removed only below.
        if (rusher is not { BattleEvent: MoveEvent move })
        {
            attacker.GetUnitHandler().Idle();
            return;
        }

        pulled.ForEach(stage.Events.Remove);
        stage.Events.Remove(rusher);
        attacker.GetEffectHandler().Skill(rusher, skillIndex);
        var endPoint = travels.TakePlace(attacker, move.New);
        formation.TakeAlong(attacker, move.New, pulled.ConvertAll(static record => record.UnitData!));

        stage.Timeline.AddEventCallback(
            stage.Times.WarriorRushTime,
            () =>
            {
                stage.Timeline.Wait();
                travels.SetOut(attacker);
                stage.Field.Run(ProcessRushEffect(attacker, endPoint, pulled));
            },
            () =>
            {
                travels.OnMoveComplate(turn, attacker);
                stage.Timeline.GoOn();
            });
    }

    private IEnumerator ProcessRushEffect(UnitData rusher, Vector2 endPoint, List<SkillEvent> pulled)
    {
        travels.StopTravel(rusher);
        pulled.ForEach(record => travels.StopTravel(record.UnitData!));
        // Only the way along X sets the pace: 300 in a WarriorRushTime of 600 milliseconds is 500
        // a second, before MovePace scales it. The same step serves the victims.
        var distance = MathF.Abs(endPoint.X - rusher.ObjectInScene.ScenePosition.X);
        var isThere = false;
        while (!isThere)
        {
            // Without a duration the rusher is there at once, and so it is when only its place on the cell changes.
            var step = stage.Times.WarriorRushTime > 0 && distance > 0 ? distance / stage.Times.WarriorRushTime * 1000 * travels.MovePace : float.MaxValue;
            isThere = Advance(rusher, endPoint, step);
            if (isThere)
                rusher.GetUnitHandler().Idle();
            foreach (var record in pulled)
            {
                var unitData = record.UnitData!;
                var goal = formation.GetEndPoint(((MoveImmediatelyEvent)record.BattleEvent).New.GetX(), unitData.FormationOrder, unitData);
                // Damage comes first in each pass, so that Idle has the last word for a victim
                // that has arrived.
                unitData.GetUnitHandler().Damage();
                // Once the rusher is there, victims jump the rest of the way in the same pass,
                // because the loop ends with it and nobody would move them further.
                if (Advance(unitData, goal, isThere ? float.MaxValue : step))
                    unitData.GetUnitHandler().Idle();
            }

            if (!isThere)
                yield return null;
        }

        stage.FocusCamera();

        static bool Advance(UnitData unitData, Vector2 goal, float step)
        {
            unitData.ObjectInScene.ScenePosition = FieldGeometry.MoveTowards(unitData.ObjectInScene.ScenePosition, goal, step);
            // The exact comparison relies on MoveTowards returning the goal itself once the step
            // reaches it.
            return unitData.ObjectInScene.ScenePosition == goal;
        }
    }
}
