using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>Takes one good buff or state from the target, who may resist it even from a friend.</summary>
public sealed class DispelOneGoodEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(DispelGood);

    public void DispelGood(Unit target)
    {
        if (CanHitStateEffect(master, target))
            target.DispelBuffOrAbnormalState(isGood: true, count: 1);
    }
}
