/*
 * Hands the template's value to each target as extra range for its next skill, whatever its sign
 * and without a resistance roll.
 */
using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>The target's next skill reaches further.</summary>
public sealed class IncreaseNextAttackRangeEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(IncreaseNextAttackRange);

    public void IncreaseNextAttackRange(Unit target) => target.IncreaseNextAttackRange(template.Value);
}
