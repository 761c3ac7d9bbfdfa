using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>Takes a percentage of the target's gold, less what the target saves from such attacks.</summary>
public sealed class DecreaseGoldEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(DecreaseGold);

    public void DecreaseGold(Unit target)
    {
        if (template.Value <= 0)
            return;

        var loss = (100 - target.GetSavingRateFromGoldAttack()) / 100.0 * ((double)template.Value * target.ItemInfo.GetGold()) / 100;
        target.ItemInfo.DecreaseGold((int)loss, force: true);
    }
}
