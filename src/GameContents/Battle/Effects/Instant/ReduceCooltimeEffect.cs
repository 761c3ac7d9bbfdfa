/*
 * Passes template.Value and the master, as caster, to each target; the lambda is needed because
 * ReduceCooltime takes two units while ForEachTarget supplies one.
 */
using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>Shortens the cooldowns of the target's active skills.</summary>
public sealed class ReduceCooltimeEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(target => ReduceCooltime(master, target));

    public void ReduceCooltime(Unit caster, Unit target) => target.ReduceAllSkillsCooltime(caster, template.Value);
}
