/*
 * Runs the butcher's hook as one kept coroutine: it flies to the target, waits a moment, hangs
 * itself on the target and pulls it to the end point the event names, then returns to the hand. A
 * new event of skill 3 ends a pull that still runs. The chain is a separate object beside the
 * hook, drawn anew from the hook's current place.
 */
using System.Collections;
using System.Numerics;
using GameContents.Battle.Events.UnitEvents;
using SkiaSharp;
using Vorn.Client.Framework;
using Vorn.Engine.Pictures;

namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>Throws a hook on a chain and drags back whom it catches.</summary>
public sealed class ButcherEffectHandler : SpineEffectObjectHandler
{
    private const float HookSpeed = 30; // steps of the field a second
    private const float Caught = 0.3f; // squared

    private FieldObject skill3Parent = HeroEffects.None;
    private bool forceStop;

    public override void SetEffects(HeroEffects effects)
    {
        base.SetEffects(effects);
        // Remembered because the hook changes its parent during a pull and must find its way back.
        skill3Parent = (FieldObject)Skill3.Parent!;
        skill3Parent.Add(new Chain(Skill3));
    }

    protected override void InvokeSkill3(SkillEvent skillEvent)
    {
        if (IsKeptRunning)
        {
            // Happens for any event of this skill, even one that starts no new pull.
            forceStop = true;
            StopKept();
        }

        if (skillEvent is not { BattleEvent: MoveImmediatelyEventToVector3 pull, UnitData: { } target })
            return;

        // A pull that was cut short can leave the hook hanging on its target, so it goes back
        // before the next throw.
        Skill3.SetParent(skill3Parent);
        Skill3.Clear();
        Keep(ProcessHook(target, new Vector2((float)pull.New.X, (float)pull.New.Y)));
    }

    private IEnumerator ProcessHook(UnitData target, Vector2 targetEndPoint)
    {
        forceStop = false;
        Skill3.InvokeEffect();
        var effectPoint = target.GetUnitHandler().GetEffectTargetTransform();
        var endPoint = effectPoint.ScenePosition;
        // Serves both the flight and the pull: a frame of 1/60 s gives 0.5 steps.
        var step = Game.Clocks.DeltaTime * HookSpeed;
        while (!forceStop)
        {
            Skill3.ScenePosition = FieldGeometry.MoveTowards(Skill3.ScenePosition, endPoint, step);
            if (Vector2.DistanceSquared(Skill3.ScenePosition, endPoint) <= Caught)
            {
                target.GetUnitHandler().Damage();
                Skill3.NextChangeAnimation();
                break;
            }

            yield return null;
        }

        yield return new JinterCoroutineTime(0.12f);

        Skill3.NextChangeAnimation();
        // The hook stays where it is on screen and from now on follows the target, which the loop
        // below moves.
        Skill3.SetParent(effectPoint, keepWorld: true);
        while (!forceStop)
        {
            var view = target.ObjectInScene;
            view.ScenePosition = FieldGeometry.MoveTowards(view.ScenePosition, targetEndPoint, step);
            // An exact comparison, so the loop depends on MoveTowards ending on the point itself.
            if (view.ScenePosition == targetEndPoint)
                break;
            yield return null;
        }

        if (forceStop)
            yield break;

        Skill3.SetParent(skill3Parent, keepWorld: true);
        Skill3.Clear();
    }

    /// <summary>From the hand to the hook, however far out that is.</summary>
    private sealed class Chain(SpineEffectHandler hook) : FieldObject
    {
        private const float Links = 84; // as long as the picture's own, in hundredths of a step
        private const float PictureSize = 92;

        private readonly Sprite picture = Sprites.Get("effects", "chain");

        protected override void OnEveryFrame() => SortingOrder = hook.SortingOrder;

        protected internal override void Render(SKCanvas canvas)
        {
            if (!hook.ActiveInTree || !Matrix3x2.Invert(SceneMatrix, out var fromScene))
                return;

            const float unit = FieldParticles.Unit * UnitViewFactory.ViewUnits;
            // Brings the hook into the chain's own coordinates, measured from the hook's starting
            // place.
            var way = Vector2.Transform(hook.ScenePosition, fromScene) - new Vector2(hook.InitX, hook.InitY);
            var length = way.Length() / unit;
            canvas.Translate(hook.InitX, hook.InitY);
            canvas.RotateRadians(MathF.Atan2(way.Y, way.X));
            canvas.Scale(unit, -unit);
            // Cuts off what would stick out behind the hand.
            canvas.ClipRect(new SKRect(0, -PictureSize, length, PictureSize));
            // Links are laid from the hook backwards: a length of 200 puts their ends at 200, 116
            // and 32, and the last one is clipped at 0.
            for (var end = length; end > 0; end -= Links)
                picture.Draw(canvas, SKRect.Create(end - PictureSize, -PictureSize / 2, PictureSize, PictureSize));
        }
    }
}
