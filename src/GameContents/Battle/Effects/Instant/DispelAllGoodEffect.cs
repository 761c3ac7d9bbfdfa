using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>Takes everything good from the target, who may resist it even from a friend.</summary>
public sealed class DispelAllGoodEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(DispelAllGood);

    public void DispelAllGood(Unit target)
    {
        if (CanHitStateEffect(master, target))
            target.DispelBuffOrAbnormalState(isGood: true, count: 0);
    }
}
