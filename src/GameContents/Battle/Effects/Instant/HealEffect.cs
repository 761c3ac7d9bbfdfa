using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>Gives the target a percentage of its hit points back.</summary>
public sealed class HealEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(Heal);

    public void Heal(Unit target)
    {
        if (template.Value > 0)
            target.Heal(master, GetShareOfMaxHp(target));
    }
}
