using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>Takes all buffs and states from the target, the good ones first.</summary>
public sealed class DispelAllEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(DispelAll);

    public void DispelAll(Unit target)
    {
        if (!CanInvokeContinuousState(target))
            return;

        target.DispelBuffOrAbnormalState(isGood: true, count: 0);
        target.DispelBuffOrAbnormalState(isGood: false, count: 0);
    }
}
