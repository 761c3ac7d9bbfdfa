/*
 * Marks each target as blocking through its own SetBlocking, with no resistance roll and without
 * reading the template's value.
 */
using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>No enemy walks past the target any more.</summary>
public sealed class BlockingEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(SetBlocking);

    public void SetBlocking(Unit target) => target.SetBlocking();
}
