/*
 * Offers the target's own party, unfiltered, to the inherited MoveToNearest, along with the reason
 * under which its random numbers are drawn.
 */
using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>The target jumps to its nearest friend.</summary>
public sealed class MoveToNearestAllyEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : MoveToNearestEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(MoveToNearestAlly);

    public void MoveToNearestAlly(Unit target) => MoveToNearest(target, target.GetParty().Units, RandomGeneratorUsedReason.MoveToNearestAlly);
}
