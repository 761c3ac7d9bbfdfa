/*
 * Rolls resistance and then a separate kill chance for each target.
 */
using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>Kills the target at once, by chance.</summary>
public sealed class AssassinateEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(Assassinate);

    public void Assassinate(Unit target)
    {
        // Resistance goes first, so its stat events are counted even when Value is 0. A Value of
        // 20 kills on rolls below 20.
        if (CanHitStateEffect(master, target) && template.Value > 0
            && master.GetRandomPercentage(RandomGeneratorUsedReason.Assassinate) < template.Value)
            target.Assassinate(master);
    }
}
