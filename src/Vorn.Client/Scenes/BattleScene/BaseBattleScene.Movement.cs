/*
 * Plays the moves of units on the battlefield and keeps worldUnits, which holds who stands on
 * which cell, in step with them. A move usually takes its place through
 * GetPositionTargetOrderAndEndPoint, which enters the unit on the new cell, and the caller then
 * stores the slot; Swap and the enemies caught in a rush get their slots in other ways. On screen
 * the unit goes there frame by frame in Travel or Rush, or is set down at once by PutAt. Forced
 * moves fetch their event with FindFirstImmediatelyMoveEvent. Through travels, a new move can cut
 * off the unit's earlier Travel.
 */
using System.Collections;
using System.Numerics;
using ClientDataContainer;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene.Field;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>
/// Turns moves between cells into ways on the battlefield. The simulation knows only cells; here each unit gets one of the
/// three places that its side has there.
/// </summary>
public abstract partial class BaseBattleScene
{
    /// <summary>
    /// Places are numbered 0 to 2, and an empty cell is filled from the middle.
    /// </summary>
    private const int MiddleSlot = 1;

    /// <summary>Who is moved by force is faster than who walks.</summary>
    private const float ForcedPace = 5;

    /// <summary>
    /// How near Travel must come before it sets the unit on the end point. Forced travel takes
    /// steps five times as long and has ten times the tolerance.
    /// </summary>
    private const float WalkArrival = 0.003f;
    private const float ForcedArrival = 0.03f;

    /// <summary>Who is on the way, and how that goes on from frame to frame.</summary>
    private readonly Dictionary<UnitData, JinterCoroutiner> travels = [];

    /// <summary>
    /// The distance for one frame at pace 1, with MoveSpeedRate as a percentage. A rate of 100, an
    /// animation speed of 1 and a DeltaTime of 0.02 give 0.02, and a forced travel then covers 0.1.
    /// It is worked out at each read, so a changed animation speed also acts on units already on
    /// their way.
    /// </summary>
    private float MovePace => EventPlayTimes.MoveSpeedRate * 0.01f * UnitHandler.GetAnimationSpeed() * Game.Clocks.DeltaTime;

    /// <summary>Everybody who faces that side's way.</summary>
    private IEnumerable<UnitData> GetSameAheadUnitDatas(bool isAlly) => isAlly
        ? AllyDatas.Concat(EnemyDatas.Where(static unitData => unitData.Unit.IsFascinated()))
        : EnemyDatas.Concat(AllyDatas.Where(static unitData => unitData.Unit.IsFascinated()));

    /// <summary>With whom the unit has to share that cell's places.</summary>
    private List<UnitData> GetTileUnitList(int x, UnitData unitData) =>
        [.. GetSameAheadUnitDatas(BattleUnits.IsAlly(unitData)).Where(other => other != unitData && worldUnits[x].Contains(other))];

    /// <summary>Takes a place on the cell; the unit counts as standing there from now on.</summary>
    private (int Slot, Vector2 EndPoint) GetPositionTargetOrderAndEndPoint(Position target, UnitData unitData)
    {
        var x = target.GetX();
        // Only units of the same side count, charmed ones included, because each side has its own
        // three places on a cell. The unit itself is left out, so a move within its own cell
        // doesn't find its old place taken.
        var others = GetTileUnitList(x, unitData);
        if (others.Count >= GameContents.Battle.Battle.MaxUnitsInVorn)
            others.RemoveAll(static other => other.Unit.IsDead()); // nobody sees them there
        // A cell that is still full is only logged. ChooseSlot then falls back to the middle, and
        // the unit shares that place.
        if (others.Count >= GameContents.Battle.Battle.MaxUnitsInVorn)
            Log.Error($"Unknown Entry Target X : {x}");
        // No others, or a single one at 0 or 2, give the middle; one in the middle gives 0. With
        // two others the free place is taken: 0 and 1 give 2, 1 and 2 give 0.
        var slot = ChooseSlot(others.ConvertAll(static other => other.FormationOrder));
        // The cell is recorded here but the slot is only returned. The caller has to pass it to
        // SetFormationOrder, or the next arrival would see this unit at its old place.
        MoveWorldUnitData(target, unitData);
        return (slot, MainLayer.GetTileFormationToVector(x, slot, BattleUnits.IsAlly(unitData)));
    }

    /// <param name="taken">Places of the others on the cell.</param>
    internal static int ChooseSlot(List<int> taken) => taken switch
    {
        [MiddleSlot] => 0,
        [_, _] => Enumerable.Range(0, 3).First(slot => !taken.Contains(slot)),
        _ => MiddleSlot,
    };

    /// <summary>
    /// Leaving before entering keeps a unit on one cell at most, even when the target is the cell
    /// it already stands on.
    /// </summary>
    private void MoveWorldUnitData(Position target, UnitData unitData)
    {
        LeaveCell(unitData);
        worldUnits[target.GetX()].Add(unitData);
    }

    private void LeaveCell(UnitData unitData)
    {
        // The search can end at the first hit because MoveWorldUnitData doesn't leave a unit on
        // two cells. A unit that is on no cell yet changes nothing.
        foreach (var cell in worldUnits.Values)
        {
            if (cell.Remove(unitData))
                break;
        }
    }

    /// <summary>The turn's next move by force, or how somebody withstood it.</summary>
    private SkillEvent? FindFirstImmediatelyMoveEvent(int turn, bool isPassive)
    {
        // Passive skills that answer the first move stand before the second one. What they do is theirs.
        var answers = 0;
        // Both lambdas share the counter, and it holds back resistances as well as moves. For
        // start of a passive, move, end of a passive, move, it goes to 1, stays there and returns
        // to 0, so the first move is passed over and the second one fits. An EndPassiveSkillEvent
        // at 0 belongs to the skill itself and ends the search when isPassive is set.
        var found = TakeFirst(
            turn,
            battleEvent => answers == 0 && battleEvent is MoveImmediatelyEvent or EffectResistanceEvent,
            battleEvent =>
            {
                if (battleEvent is StartPassiveSkillEvent)
                    answers++;
                else if (battleEvent is EndPassiveSkillEvent && answers > 0)
                    answers--;
                else
                    return battleEvent is EndTurnEvent || (isPassive ? battleEvent is EndPassiveSkillEvent : battleEvent is EndSkillEvent);
                return false;
            });
        if (found is null)
            Log.Debug("Not Found MoveImmediatelyEvent!");
        return found;
    }

    // A unit's own walk

    private void StartMoveActionEvent(UnitData unitData, Position target)
    {
        var (slot, endPoint) = GetPositionTargetOrderAndEndPoint(target, unitData);
        unitData.SetFormationOrder(slot); // at once: several who are charmed together set out one after the other
        ChangeState(State.WaitSkillAction);
        AddEventCallback(
            EventPlayTimes.MoveTime,
            () =>
            {
                Sounds.Move.Play();
                unitData.GetUnitHandler().Move();
                StartTravel(unitData, Travel(unitData, endPoint, pace: 1, WalkArrival));
            },
            () => ChangeState(State.NextSkillAction));
    }

    private void StepBack(UnitData unitData, Position target)
    {
        var (slot, endPoint) = GetPositionTargetOrderAndEndPoint(target, unitData);
        unitData.SetFormationOrder(slot);
        unitData.GetUnitHandler().BackMove();
        StartTravel(unitData, Travel(unitData, endPoint, ForcedPace, ForcedArrival));
    }

    /// <summary>Two ways at once would pull the unit to and fro, so only the last one counts.</summary>
    private void StartTravel(UnitData unitData, IEnumerator travel)
    {
        StopTravel(unitData);
        travels[unitData] = this.Run(travel);
    }

    /// <returns>Whether the unit was on its way.</returns>
    private bool StopTravel(UnitData unitData)
    {
        // Travel doesn't remove its entry when it arrives, so being in the dictionary is not
        // enough: only a travel that is still Processing counts as on the way. The entry is gone
        // afterwards in either case.
        if (!travels.Remove(unitData, out var travel) || travel.CoroutineState != E_CoroutineState.Processing)
            return false;

        travel.Stop();
        return true;
    }

    /// <summary>
    /// The travel has to be stopped before the position is set, or its next frame would draw the
    /// unit towards the old end point. A stopped Travel doesn't reach its closing steps, so Idle is
    /// called here.
    /// </summary>
    private void PutAt(UnitData unitData, Vector2 place)
    {
        if (StopTravel(unitData))
            unitData.GetUnitHandler().Idle();
        unitData.ObjectInScene.ScenePosition = place;
    }

    /// <summary>The next step of the scene doesn't wait for the arrival.</summary>
    /// <param name="eachFrame">What the unit does all the way.</param>
    private IEnumerator Travel(UnitData unitData, Vector2 endPoint, float pace, float arrival, Action? eachFrame = null)
    {
        while (true)
        {
            eachFrame?.Invoke();
            var view = unitData.ObjectInScene;
            // With 0.12 to go and a forced step of 0.1, about 0.02 remains. That is within
            // ForcedArrival, so the loop ends without another frame.
            view.ScenePosition = FieldGeometry.MoveTowards(view.ScenePosition, endPoint, MovePace * pace);
            if (Vector2.Distance(view.ScenePosition, endPoint) <= arrival)
                break;
            yield return null;
        }

        // Closes the gap that the tolerance left, so the unit stands exactly on its place.
        unitData.ObjectInScene.ScenePosition = endPoint;
        Rest(unitData);
        unitData.GetUnitHandler().SetActiveTurn(false);
        FocusCamera();
    }

    private void FocusCamera() => MainLayer.SetFocusAction(AllyDatas, EnemyDatas, OnCompletedSetFocusAction);

    private void OnMoveComplate(int turn, UnitData unitData) => ProcessDestroyedFacilityEvent(turn, unitData);

    // Moves by force

    /// <summary>One that no skill shows in its own way.</summary>
    private void PlaceImmediately(UnitData unitData, MoveImmediatelyEvent move)
    {
        Log.Debug($"MoveImmediatelyEvent Invoke Reason : {move.Reason} ");
        // The animation stack raised in the first callback is lowered in the second. ForceAway
        // keeps the same pairing, and the two calls have to stay balanced.
        AddEventCallback(
            0,
            () =>
            {
                IncreaseAnimationStack();
                PlaceAt(unitData, move.New);
            },
            () =>
            {
                DecreaseAnimationStack();
                FocusCamera();
                OnMoveComplate(move.Turn, unitData);
                ChangeState(State.NextSkillAction);
            });
    }

    /// <summary>
    /// Takes a place as StepBack does, but the unit jumps there and no Travel is started.
    /// </summary>
    private void PlaceAt(UnitData unitData, Position target)
    {
        var (slot, endPoint) = GetPositionTargetOrderAndEndPoint(target, unitData);
        unitData.SetFormationOrder(slot);
        PutAt(unitData, endPoint);
    }

    /// <summary>
    /// The lambda runs inside ForceAway's first callback. The place is therefore chosen against
    /// whoever stands on the cell at that moment, and not when the event is found.
    /// </summary>
    private void ProcessMoveImmediatelyEvent(int turn, bool isPassive, UnitData caster, int skillIndex) => ForceAway(turn, isPassive, 0, (record, target) =>
    {
        caster.GetEffectHandler().Skill(record, skillIndex);
        StepBack(record.UnitData!, target);
    });

    /// <summary>
    /// Damage is passed as eachFrame, so it is called again on each step until Travel brings the
    /// unit to rest.
    /// </summary>
    private void ProcessPushEvent(int turn) => ForceAway(turn, isPassive: false, EventPlayTimes.MoveTime, (record, target) =>
    {
        var unitData = record.UnitData!;
        var (slot, endPoint) = GetPositionTargetOrderAndEndPoint(target, unitData);
        unitData.SetFormationOrder(slot);
        StartTravel(unitData, Travel(unitData, endPoint, ForcedPace, ForcedArrival, unitData.GetUnitHandler().Damage));
    });

    /// <summary>
    /// The common course of both kinds of forced move; the caller supplies only the way of
    /// travelling. Only a real move queues callbacks and sets WaitSkillAction here.
    /// </summary>
    private void ForceAway(int turn, bool isPassive, int playTime, Action<SkillEvent, Position> travel)
    {
        if (FindFirstImmediatelyMoveEvent(turn, isPassive) is not { } record)
        {
            Log.Warn("Not Found! MoveImmediatelyEvent");
            return;
        }

        // The search accepts just two kinds of event, so a record that is no move is a resistance.
        if (record.BattleEvent is not MoveImmediatelyEvent move)
        {
            ShowResisted(record.UnitData!);
            return;
        }

        ChangeState(State.WaitSkillAction);
        AddEventCallback(
            playTime,
            () =>
            {
                IncreaseAnimationStack();
                travel(record, move.New);
            },
            () =>
            {
                DecreaseAnimationStack();
                ChangeState(State.NextSkillAction);
            });
    }

    /// <param name="delay">In milliseconds, until the unit is there.</param>
    private void ProcessMoveToNearest(int turn, bool isPassive, int skillIndex, int delay)
    {
        if (FindFirstImmediatelyMoveEvent(turn, isPassive) is not { } record)
        {
            Log.Debug("Not Found! ImmediatelyMoveEvent Event");
            return;
        }

        var unitData = record.UnitData!;
        // Played before the kind of event is looked at, so it also shows for a resisted move and
        // for one that stays on its cell.
        unitData.GetEffectHandler().Skill(record, skillIndex);
        if (record.BattleEvent is not MoveImmediatelyEvent move)
        {
            Log.Debug("What is this?");
            return;
        }

        // Without a change of cell no new place is needed and no callback is queued, so the state
        // has to be moved on right here.
        if (move.Old.GetX() == move.New.GetX())
        {
            Log.Debug("It is the same location.");
            ChangeState(State.NextSkillAction);
            return;
        }

        // Cell and slot are settled now, while the picture follows in the callback with the end
        // point worked out here.
        var (slot, endPoint) = GetPositionTargetOrderAndEndPoint(move.New, unitData);
        unitData.SetFormationOrder(slot);
        AddEventCallback(
            delay,
            () =>
            {
                ChangeState(State.WaitSkillAction);
                PutAt(unitData, endPoint);
            },
            () =>
            {
                FocusCamera();
                OnMoveComplate(turn, unitData);
                ChangeState(State.NextSkillAction);
            });
    }

    private void ProcessChangePositionWithFastestAlly(int turn, bool isPassive)
    {
        var first = FindFirstImmediatelyMoveEvent(turn, isPassive);
        // The same search again, which relies on the first one having taken its record away. It is
        // skipped when there was no first move.
        var second = first is null ? null : FindFirstImmediatelyMoveEvent(turn, isPassive);
        if (first is null || second is null)
        {
            Log.Debug("Not Found! ImmediatelyMoveEvent Event");
        }
        else if (first.UnitData == second.UnitData)
        {
            Log.Debug("It is the same character.");
        }
        else if (first.BattleEvent is MoveImmediatelyEvent firstMove && second.BattleEvent is MoveImmediatelyEvent secondMove)
        {
            // Two units bound for one cell have nothing to exchange, so they go on to the loop
            // below. If one moves from 3 to 5 and the other from 5 to 5, only the first is placed.
            if (firstMove.New.GetX() == secondMove.New.GetX())
            {
                Log.Debug("It is the same location.");
            }
            else if (CanTakePlace(first.UnitData!, firstMove.New, second.UnitData!) && CanTakePlace(second.UnitData!, secondMove.New, first.UnitData!))
            {
                // Both places are checked before either unit moves, because Swap alters the slots
                // and cells that CanTakePlace reads. If the partner holds slot 1, a third unit at
                // 0 is no hindrance, but one that is also at 1 is.
                Swap(first.UnitData!, firstMove.New, second.UnitData!, secondMove.New);
                return;
            }
        }

        // Whoever moved without a partner still has to get there.
        foreach (var record in (SkillEvent?[])[first, second])
        {
            if (record?.BattleEvent is MoveImmediatelyEvent move && move.Old.GetX() != move.New.GetX())
                PlaceImmediately(record.UnitData!, move);
        }
    }

    /// <summary>The place of a charmed unit was free on the other side, and need not be so on this one.</summary>
    private bool CanTakePlace(UnitData unitData, Position target, UnitData holder) =>
        !GetTileUnitList(target.GetX(), unitData).Exists(other => other != holder && other.FormationOrder == holder.FormationOrder);

    private void Swap(UnitData one, Position targetOfOne, UnitData other, Position targetOfOther)
    {
        // The two trade slots as well as cells, so ChooseSlot is not asked: each steps into the
        // place the other gives up.
        var slot = one.FormationOrder;
        one.SetFormationOrder(other.FormationOrder);
        other.SetFormationOrder(slot);
        MoveWorldUnitData(targetOfOne, one);
        MoveWorldUnitData(targetOfOther, other);
        AddEventCallback(
            0,
            () =>
            {
                ChangeState(State.WaitSkillAction);
                Appear(one, targetOfOne);
                Appear(other, targetOfOther);
            },
            () => ChangeState(State.NextSkillAction));

        // PutAt calls Idle only for a unit it had to stop, so it is called here for both.
        void Appear(UnitData unitData, Position target)
        {
            PutAt(unitData, MainLayer.GetTileFormationToVector(target.GetX(), unitData.FormationOrder, BattleUnits.IsAlly(unitData)));
            unitData.GetUnitHandler().Idle();
        }
    }

    /// <summary>A hook drags the victim through the air; the attacker's effects show it.</summary>
    private void ProcessBerserkerPullEvent(UnitData attacker, SkillsTemplate skill, int turn)
    {
        if (FindFirstImmediatelyMoveEvent(turn, isPassive: false) is not { } record)
            return;

        var pulled = record.UnitData!;
        if (record.BattleEvent is not MoveImmediatelyEvent move)
        {
            ShowResisted(pulled);
            return;
        }

        var skillIndex = attacker.Unit.GetFightSkillIndex(skill.StringId) + 1;
        var (slot, endPoint) = GetPositionTargetOrderAndEndPoint(move.New, pulled);
        pulled.SetFormationOrder(slot);
        // Replaces the cell in the record with the exact end point, so the effect handler gets
        // field coordinates. It has to happen before the callback passes the record to Skill;
        // reason, attacker, id and turn are carried over.
        record.BattleEvent = new MoveImmediatelyEventToVector3(move.Old.GetX(), 0, endPoint.X, endPoint.Y, move.Reason, move.Attacker, move.GetId(), move.Turn);
        AddEventCallback(
            EventPlayTimes.BerserkerUltimateEffectTime,
            () =>
            {
                ChangeState(State.WaitSkillAction);
                attacker.GetEffectHandler().Skill(record, skillIndex);
            },
            () =>
            {
                attacker.GetEffectHandler().StopEffect();
                // No Travel runs for this move, so the unit gets its new position only here, once
                // the effect has been stopped.
                PutAt(pulled, endPoint);
                FocusCamera();
                OnMoveComplate(turn, pulled);
                ChangeState(State.NextSkillAction);
            });
    }

    // The rush, which takes enemies along

    private void ProcessWarriorRushEvent(int turn, UnitData attacker, int skillIndex)
    {
        SkillEvent? rusher = null;
        var pulled = new List<SkillEvent>();
        // Records are only collected in this loop, because removing them from skillEvents while it
        // is being enumerated would throw. The turn's first EndSkillEvent ends the search, so the
        // moves of later skills are left alone.
        foreach (var record in skillEvents)
        {
            if (record.BattleEvent.Turn != turn)
                continue;
            if (record.BattleEvent is MoveEvent && record.UnitData == attacker)
                rusher = record;
            else if (record.BattleEvent is MoveImmediatelyEvent { Reason: MoveReason.Pulled })
                pulled.Add(record);
            else if (record.BattleEvent is EndSkillEvent)
                break;
        }

        // Nothing has been removed yet, so without the rusher's own move the pulled records stay
        // in skillEvents.
        if (rusher is not { BattleEvent: MoveEvent move })
        {
            attacker.GetUnitHandler().Idle();
            return;
        }

        // Taken out together, since Rush shows them all in one go and a later search must not play
        // them again.
        skillEvents.RemoveAll(pulled.Contains);
        skillEvents.Remove(rusher);
        attacker.GetEffectHandler().Skill(rusher, skillIndex);
        var (slot, endPoint) = GetPositionTargetOrderAndEndPoint(move.New, attacker);
        attacker.SetFormationOrder(slot);
        // FindAll makes a copy before anybody is pulled in, so it holds only opponents who were
        // there already. Distinct drops a unit that was pulled twice. Those already standing are
        // no newcomers and keep their slots, but they stay in pulled, so Rush moves them too.
        var standing = worldUnits[move.New.GetX()].FindAll(other => other != attacker && other.Unit.IsAlly != attacker.Unit.IsAlly);
        var newcomers = pulled.ConvertAll(static record => record.UnitData!).Distinct().Except(standing).ToList();
        newcomers.ForEach(newcomer => MoveWorldUnitData(move.New, newcomer));
        // Zip ends with the shorter side. On an empty cell two newcomers take 1 and 0 out of 1, 0,
        // 2; beside one in the middle they take 0 and 2. An empty answer makes no pairs, so slots
        // stay the same although the cell has changed.
        foreach (var (newcomer, place) in newcomers.Zip(ChooseSlotsOfPulled(standing.ConvertAll(static other => other.FormationOrder), newcomers.Count)))
            newcomer.SetFormationOrder(place);

        AddEventCallback(
            EventPlayTimes.WarriorRushTime,
            () =>
            {
                ChangeState(State.WaitSkillAction);
                this.Run(Rush(attacker, endPoint, pulled));
            },
            () =>
            {
                OnMoveComplate(turn, attacker);
                ChangeState(State.NextSkillAction);
            });
    }

    /// <summary>Places for enemies who are swept onto a cell; none when they don't fit, and everybody keeps the old one.</summary>
    /// <param name="taken">Of those who stand there already.</param>
    internal static int[] ChooseSlotsOfPulled(List<int> taken, int count) => (taken, count) switch
    {
        ([], <= 3) => [1, 0, 2],
        ([0], 1 or 2) => [1, 2],
        ([1], 1 or 2) => [0, 2],
        ([2], 1) => [1],
        ([2], 2) => [0, 1],
        ([_, _], 1) => [.. Enumerable.Range(0, 3).Except(taken).Take(1)],
        _ => [],
    };

    private IEnumerator Rush(UnitData rusher, Vector2 endPoint, List<SkillEvent> pulled)
    {
        // Rush sets the positions itself, and a Travel still running would pull against it.
        StopTravel(rusher);
        pulled.ForEach(record => StopTravel(record.UnitData!));
        // Measured once, along X only, so the speed stays even. A way of 6 in 1500 milliseconds
        // makes 4 per second; at a MovePace of 0.02 that is 0.08 per frame, or 75 frames.
        var distance = MathF.Abs(endPoint.X - rusher.ObjectInScene.ScenePosition.X);
        var isThere = false;
        while (!isThere)
        {
            // Without a duration the rusher is there at once, and so it is when only its place on the cell changes.
            var step = EventPlayTimes.WarriorRushTime > 0 && distance > 0 ? distance / EventPlayTimes.WarriorRushTime * 1000 * MovePace : float.MaxValue;
            isThere = Advance(rusher, endPoint, step);
            if (isThere)
                rusher.GetUnitHandler().Idle();
            foreach (var record in pulled)
            {
                var unitData = record.UnitData!;
                // The cast holds because ProcessWarriorRushEvent collects only records with a
                // MoveImmediatelyEvent.
                var goal = MainLayer.GetTileFormationToVector(((MoveImmediatelyEvent)record.BattleEvent).New.GetX(), unitData.FormationOrder, BattleUnits.IsAlly(unitData));
                unitData.GetUnitHandler().Damage();
                // The pulled units move by the rusher's step, and by an unlimited one as soon as
                // it has arrived, so all reach their places in that same frame. One that arrives
                // earlier goes through Damage and Idle again in each further frame.
                if (Advance(unitData, goal, isThere ? float.MaxValue : step))
                    unitData.GetUnitHandler().Idle();
            }

            if (!isThere)
                yield return null;
        }

        FocusCamera();

        // Arrival means exact equality here, without the tolerance of Travel. It relies on
        // MoveTowards returning the goal itself once the step is long enough.
        static bool Advance(UnitData unitData, Vector2 goal, float step)
        {
            unitData.ObjectInScene.ScenePosition = FieldGeometry.MoveTowards(unitData.ObjectInScene.ScenePosition, goal, step);
            return unitData.ObjectInScene.ScenePosition == goal;
        }
    }
}
