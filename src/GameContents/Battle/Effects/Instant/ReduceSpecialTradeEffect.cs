/*
 * Sets the special trade reduction of each target to template.Value, but only when that is
 * positive, so zero or a negative value changes nothing on the target.
 */
using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>Special trades cost the target's side less.</summary>
public sealed class ReduceSpecialTradeEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(ReduceSpecialTrade);

    public void ReduceSpecialTrade(Unit target)
    {
        if (template.Value > 0)
            target.SetSpecialTradeReducedPercentage(template.Value);
    }
}
