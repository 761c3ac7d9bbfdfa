using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>The target saves a percentage of its gold from attacks on it.</summary>
public sealed class SaveRateFromGoldAttackEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(SaveRateFromGoldAttack);

    public void SaveRateFromGoldAttack(Unit target)
    {
        if (template.Value > 0)
            target.SetSavingRateFromGoldAttack(template.Value);
    }
}
