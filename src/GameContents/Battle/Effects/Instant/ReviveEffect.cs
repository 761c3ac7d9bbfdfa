using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>Brings a fallen target back with a percentage of its hit points.</summary>
public sealed class ReviveEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(Revive);

    public void Revive(Unit target)
    {
        if (template.Value > 0)
            target.Revive(master, GetShareOfMaxHp(target));
    }
}
