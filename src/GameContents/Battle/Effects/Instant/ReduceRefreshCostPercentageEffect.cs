/*
 * Hands template.Value to each target as its refresh cost reduction; a value of zero or less is
 * skipped, so it leaves the target's present setting as it was.
 */
using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>New shop items cost the target's side less.</summary>
public sealed class ReduceRefreshCostPercentageEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(ReduceRefreshCost);

    public void ReduceRefreshCost(Unit target)
    {
        if (template.Value > 0)
            target.SetRefreshCostReducedPercentage(template.Value);
    }
}
