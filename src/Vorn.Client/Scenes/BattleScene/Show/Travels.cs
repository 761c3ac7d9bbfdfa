using System.Collections;
using System.Numerics;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using SkiaSharp;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Engine.Motion;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>Turns moves between cells into ways on the battlefield.</summary>
public sealed class Travels(BattleStage stage, Formation formation)
{
    /// <summary>Who is moved by force is faster than who walks.</summary>
    private const float ForcedPace = 5;

    private const float SidestepTime = 0.25f;
    private const float WalkArrival = 0.003f;
    private const float ForcedArrival = 0.03f;
    private static readonly Vector2 ChestHeight = new(0, 0.7f);

    /// <summary>Who is on the way, and how that goes on from frame to frame.</summary>
    private readonly Dictionary<UnitData, JinterCoroutiner> travels = [];

    /// <summary>Who has a new place, but still stands on the old one: the others must not close ranks yet.</summary>
    private readonly HashSet<UnitData> awaited = [];

    /// <summary>Traps may wait where a way ends.</summary>
    public event Action<int, UnitData>? MoveCompleted;

    public float MovePace => stage.Times.MoveSpeedRate * 0.01f * UnitHandler.GetAnimationSpeed() * stage.Field.Game.Clocks.DeltaTime;

    public void StartMoveActionEvent(UnitData unitData, Position target)
    {
        var endPoint = TakePlace(unitData, target); // at once: several who are charmed together set out one after the other
        stage.Timeline.Wait();
        stage.Timeline.AddEventCallback(
            stage.Times.MoveTime,
            () =>
            {
                BattleStage.Sounds.Move.Play();
                unitData.GetUnitHandler().Move();
                SetOut(unitData);
                StartTravel(unitData, Travel(unitData, endPoint, pace: 1, WalkArrival, () => (unitData.GetUnitHandler() as UnitHandler)?.WalkOn()));
            },
            stage.Timeline.GoOn);
    }

    public void ChangeSide(UnitData unitData, bool isWithOthers)
    {
        ChooseSide(unitData, isWithOthers);
        StartMoveActionEvent(unitData, unitData.Unit.Position);
    }

    /// <summary>It went over unseen.</summary>
    public void StandWithOthers(UnitData unitData)
    {
        ChooseSide(unitData, isWithOthers: true);
        PlaceAt(unitData, unitData.Unit.Position);
    }

    /// <summary>Where the others have no room left the unit stays on its own side.</summary>
    private void ChooseSide(UnitData unitData, bool isWithOthers)
    {
        unitData.StandsWithOthers = isWithOthers;
        if (isWithOthers && !formation.HasRoom(unitData.Unit.Position, unitData))
            unitData.StandsWithOthers = false;
    }

    public void ProcessBackMoveEffect(UnitData unitData, Position target)
    {
        var endPoint = TakePlace(unitData, target);
        unitData.GetUnitHandler().BackMove();
        SetOut(unitData);
        StartTravel(unitData, Travel(unitData, endPoint, ForcedPace, ForcedArrival));
    }

    public void ProcessPushEffect(UnitData unitData, Position target)
    {
        var endPoint = TakePlace(unitData, target);
        SetOut(unitData);
        StartTravel(unitData, Travel(unitData, endPoint, ForcedPace, ForcedArrival, () => unitData.GetUnitHandler().Damage()));
    }

    /// <summary>One that no skill shows in its own way.</summary>
    public void PlaceImmediately(UnitData unitData, MoveImmediatelyEvent move)
    {
        Log.Trace($"MoveImmediatelyEvent Invoke Reason : {move.Reason} ");
        stage.Timeline.AddEventCallback(
            0,
            () =>
            {
                stage.Timeline.IncreaseAnimationStack();
                var start = unitData.ObjectInScene.ScenePosition;
                PlaceAt(unitData, move.New);
                ShowWay(unitData, start, isMagic: move.Reason is MoveReason.Flash or MoveReason.Teleport);
            },
            () =>
            {
                stage.Timeline.DecreaseAnimationStack();
                stage.FocusCamera();
                OnMoveComplate(move.Turn, unitData);
                stage.Timeline.GoOn();
            });
    }

    /// <summary>Whoever was put somewhere else at once flies there, or vanishes and appears in a shower of light.</summary>
    public void ShowWay(UnitData unitData, Vector2 start, bool isMagic)
    {
        if (!isMagic)
        {
            (unitData.GetUnitHandler() as UnitHandler)?.ComeFrom(start);
            return;
        }

        foreach (var place in (ReadOnlySpan<Vector2>)[start, unitData.ObjectInScene.ScenePosition])
            stage.Field.VornLayer.Particles.Throw("Vanish", SKColors.White, 24, place + ChestHeight, isMirrored: false);
    }

    public void PlaceAt(UnitData unitData, Position target) => PutAt(unitData, TakePlace(unitData, target));

    public void PutAt(UnitData unitData, Vector2 place)
    {
        if (StopTravel(unitData))
            unitData.GetUnitHandler().Idle();
        unitData.ObjectInScene.ScenePosition = place;
        SetOut(unitData);
    }

    /// <summary>The unit counts as standing there from now on. Whoever moves it tells when it sets out.</summary>
    /// <returns>Where on the field that is.</returns>
    public Vector2 TakePlace(UnitData unitData, Position target)
    {
        if (!formation.HasRoom(target, unitData) && formation.FindGuest(target, unitData) is { } guest)
        {
            guest.StandsWithOthers = false; // who belongs there goes first
            ProcessBackMoveEffect(guest, guest.Unit.Position);
        }

        var (slot, _) = formation.GetPositionTargetOrderAndEndPoint(target, unitData);
        unitData.SetFormationOrder(slot);
        formation.PutGiantsBehind(target, unitData);
        awaited.Add(unitData);
        return formation.GetEndPoint(target.GetX(), unitData.FormationOrder, unitData);
    }

    public void SetOut(UnitData unitData)
    {
        awaited.Remove(unitData);
        if (awaited.Count == 0)
            MakeRoom(unitData);
    }

    /// <summary>Between two turns nobody is on the way any more.</summary>
    public void EndTurn()
    {
        awaited.Clear();
        MakeRoom();
    }

    /// <summary>Who shares a cell with newcomers makes room for them, and takes it back when they are gone.</summary>
    private void MakeRoom(UnitData? newcomer = null)
    {
        foreach (var unitData in stage.Units.All)
        {
            if (unitData.IsDead())
                continue;

            if (unitData.GetUnitHandler() is UnitHandler handler)
                handler.HasEnemiesBehind = formation.HasPassedEnemies(unitData);
            var (place, size) = formation.GetPlace(unitData);
            if (unitData.GetUnitHandler().GetBody() is UnitBody body)
                body.FittingSize = size;
            if (unitData != newcomer && !IsTravelling(unitData) && Vector2.Distance(place, unitData.ObjectInScene.ScenePosition) > WalkArrival)
                StartTravel(unitData, Sidestep(unitData, place));
        }
    }

    public void OnMoveComplate(int turn, UnitData unitData) => MoveCompleted?.Invoke(turn, unitData);

    /// <summary>Two ways at once would pull the unit to and fro, so only the last one counts.</summary>
    private void StartTravel(UnitData unitData, IEnumerator travel)
    {
        StopTravel(unitData);
        travels[unitData] = stage.Field.Run(travel);
    }

    /// <returns>Whether the unit was on its way.</returns>
    public bool StopTravel(UnitData unitData)
    {
        var isTravelling = IsTravelling(unitData);
        if (isTravelling)
            travels[unitData].Stop();
        travels.Remove(unitData);
        return isTravelling;
    }

    private bool IsTravelling(UnitData unitData) => travels.TryGetValue(unitData, out var travel) && travel.CoroutineState == E_CoroutineState.Processing;

    /// <summary>Whatever the unit does, it goes on with it.</summary>
    private IEnumerator Sidestep(UnitData unitData, Vector2 endPoint)
    {
        var view = unitData.ObjectInScene;
        var start = view.ScenePosition;
        if (unitData.GetUnitHandler().GetBody() is UnitBody { IsLeaping: false } body)
            body.HopAlong(SidestepTime);
        for (var time = 0f; time < SidestepTime; time += stage.Field.Game.Clocks.DeltaTime * UnitHandler.GetAnimationSpeed())
        {
            view.ScenePosition = Vector2.Lerp(start, endPoint, Ease.InOutSine.Apply(time / SidestepTime));
            yield return null;
        }

        view.ScenePosition = endPoint;
    }

    /// <summary>The next step of the scene doesn't wait for the arrival.</summary>
    /// <param name="eachFrame">What the unit does all the way.</param>
    private IEnumerator Travel(UnitData unitData, Vector2 endPoint, float pace, float arrival, Action? eachFrame = null)
    {
        LeapOverEnemies(unitData, endPoint, pace);
        while (true)
        {
            eachFrame?.Invoke();
            var view = unitData.ObjectInScene;
            view.ScenePosition = FieldGeometry.MoveTowards(view.ScenePosition, endPoint, MovePace * pace);
            if (Vector2.Distance(view.ScenePosition, endPoint) <= arrival)
                break;
            yield return null;
        }

        unitData.ObjectInScene.ScenePosition = endPoint;
        Poses.Rest(unitData);
        unitData.GetUnitHandler().SetActiveTurn(false);
        stage.FocusCamera();
    }

    /// <summary>Nobody walks through somebody else.</summary>
    private void LeapOverEnemies(UnitData unitData, Vector2 endPoint, float pace)
    {
        var start = unitData.ObjectInScene.ScenePosition;
        var isOver = stage.Units.All.Any(other =>
            other.Unit.IsAlly != unitData.Unit.IsAlly && !other.IsDead() && other.ObjectInScene.ScenePosition.X > start.X != other.ObjectInScene.ScenePosition.X > endPoint.X);
        if (isOver && unitData.GetUnitHandler().GetBody() is UnitBody body)
            body.Jump(Vector2.Distance(start, endPoint) / (stage.Times.MoveSpeedRate * 0.01f * pace));
    }
}
