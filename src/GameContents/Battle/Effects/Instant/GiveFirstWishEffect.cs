using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>Each hero on the target's side may wish for an item once and gets it that many times.</summary>
public sealed class GiveFirstWishEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(GiveFirstWish);

    public void GiveFirstWish(Unit target)
    {
        if (template.Value < 1)
            return;

        foreach (var unit in target.GetParty().Units)
        {
            if (!unit.IsSetSummonUnit() && !unit.IsNpc)
                unit.SetFirstWishGivableCount(template.Value);
        }
    }
}
