/*
 * Dispels bad buffs and states from each target; a count of 0 sets no limit, and no resistance is
 * rolled, whichever side the target is on.
 */
using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>Frees the target of everything bad.</summary>
public sealed class DispelAllBadEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(DispelAllBad);

    public void DispelAllBad(Unit target) => target.DispelBuffOrAbnormalState(isGood: false, count: 0);
}
