/*
 * Leaves the copying to each target through SummonUnitFromSelf; neither the master nor the
 * template's value is passed on to it.
 */
using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>A copy of the target joins its side.</summary>
public sealed class SummonSelfEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(SummonSelf);

    public void SummonSelf(Unit target) => target.SummonUnitFromSelf();
}
