using System.Collections;
using System.Numerics;
using Vorn.Client.Framework;

namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>For heroes who let shells rain down: each shell flies alone and leaves an impact where it lands.</summary>
public abstract class ShellEffectHandler : SpineEffectObjectHandler
{
    private const float Landed = 0.01f; // squared

    private EffectPool shells = EffectPool.Empty;
    private EffectPool impacts = EffectPool.Empty;
    private FieldObject rack = HeroEffects.None;
    private int effectIndex;

    /// <summary>In steps of the field a second, for a skill with a fire time of 100 ms.</summary>
    protected abstract float BulletSpeed { get; }

    protected abstract int ShellCount { get; }

    public override void SetEffects(HeroEffects effects)
    {
        base.SetEffects(effects);
        rack = effects.ParentOf("3");
        shells = effects.Copies("3", ShellCount);
        impacts = effects.Copies("3Impact", ShellCount);
    }

    /// <summary>The next shell, which comes with the impact of the same number.</summary>
    protected int TakeShell()
    {
        var taken = effectIndex;
        effectIndex = (effectIndex + 1) % ShellCount;
        return taken;
    }

    protected int TakeShell(int layerOrder)
    {
        var taken = TakeShell();
        ChangeLayerOrder(layerOrder, shells[taken]);
        return taken;
    }

    /// <summary>A point beside the target; the pattern is mirrored for targets on the left.</summary>
    protected Vector2 Beside(Vector2 target, float x, float y) => target + new Vector2(target.X < rack.ScenePosition.X ? -x : x, y);

    protected IEnumerator ProcessTargetOneBullet(Vector2 targetPosition, int index, float delay)
    {
        if (delay > 0)
            yield return new JinterCoroutineTime(delay);

        var shell = shells[index];
        Launch(shell, targetPosition);
        var step = StepLength();
        while (!Advance(shell, impacts[index], targetPosition, step))
            yield return null;
    }

    protected IEnumerator ProcessTargetTwoBullet((int Index, Vector2 Target) first, (int Index, Vector2 Target) second, float delay, Action? allLanded = null)
    {
        if (delay > 0)
            yield return new JinterCoroutineTime(delay);

        Launch(shells[first.Index], first.Target);
        Launch(shells[second.Index], second.Target);
        var step = StepLength();
        var (isFirstDown, isSecondDown) = (false, false);
        while (true)
        {
            // In the frame in which the first one lands the second waits, so that the two don't sound as one.
            if (!isFirstDown && Advance(shells[first.Index], impacts[first.Index], first.Target, step))
                isFirstDown = true;
            else if (!isSecondDown)
                isSecondDown = Advance(shells[second.Index], impacts[second.Index], second.Target, step);
            if (isFirstDown && isSecondDown)
                break;
            yield return null;
        }

        allLanded?.Invoke();
    }

    private float StepLength() => FireTime > 0 ? Game.Clocks.DeltaTime * BulletSpeed * 100 / FireTime : float.MaxValue;

    private static void Launch(SpineEffectHandler shell, Vector2 target)
    {
        shell.Clear();
        PointDownTo(shell, target);
        shell.InvokeEffect();
    }

    /// <summary>True when the shell has landed.</summary>
    private static bool Advance(SpineEffectHandler shell, SpineEffectHandler impact, Vector2 target, float step)
    {
        shell.ScenePosition = FieldGeometry.MoveTowards(shell.ScenePosition, target, step);
        if (Vector2.DistanceSquared(shell.ScenePosition, target) > Landed)
            return false;

        var layerOrder = shell.GetLayerOrder();
        shell.Clear();
        ChangeLayerOrder(layerOrder, impact);
        impact.ScenePosition = target;
        impact.InvokeEffect();
        return true;
    }
}
