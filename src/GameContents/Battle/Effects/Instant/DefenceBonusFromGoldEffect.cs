using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>The target's gold protects it: a percentage of it counts as defence.</summary>
public sealed class DefenceBonusFromGoldEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(SetDefenceBonusFromGold);

    public void SetDefenceBonusFromGold(Unit target)
    {
        if (template.Value > 0)
            target.SetDefenceBonusPercentageFromGold(template.Value);
    }
}
