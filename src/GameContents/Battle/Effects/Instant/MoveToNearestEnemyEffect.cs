/*
 * Runs the inherited jump for each target over the units of that target's enemy party, so sides
 * are judged from the target and not from the master.
 */
using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>The target jumps to its nearest enemy.</summary>
public sealed class MoveToNearestEnemyEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : MoveToNearestEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(MoveToNearestEnemy);

    public void MoveToNearestEnemy(Unit target) => MoveToNearest(target, target.GetEnemyParty().Units, RandomGeneratorUsedReason.MoveToNearestEnemy);
}
