using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>The target's whole side prefers the skills that take longest to recover.</summary>
public sealed class LongCooltimeFirstEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(LongCooltimeFirst);

    public void LongCooltimeFirst(Unit target) => target.SetLongCooltimeFirst();
}
