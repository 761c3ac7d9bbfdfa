/*
 * Moves each target to the master's position if CanInvokeContinuousState allows it, and otherwise
 * raises a resistance event on the target, so that a refused pull is still reported.
 */
using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>Drags the target to the master's cell.</summary>
public sealed class PullEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(Pull);

    public void Pull(Unit target)
    {
        if (CanInvokeContinuousState(target))
            target.TryMoveImmediately(master.Position, MoveReason.Pulled, master);
        else
            target.InvokeEffectResistanceEvent(this);
    }
}
