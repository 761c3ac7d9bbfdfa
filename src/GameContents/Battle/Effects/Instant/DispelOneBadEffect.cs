using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>Frees the target of one bad buff or state.</summary>
public sealed class DispelOneBadEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(DispelOneBad);

    public void DispelOneBad(Unit target) => target.DispelBuffOrAbnormalState(isGood: false, count: 1);
}
