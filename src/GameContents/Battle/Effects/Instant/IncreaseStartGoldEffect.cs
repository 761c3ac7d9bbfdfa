/*
 * Sets a start gold increase on each target by the template's value.
 */
using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>Everybody on the target's side gains gold.</summary>
public sealed class IncreaseStartGoldEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(IncreaseStartGold);

    public void IncreaseStartGold(Unit target)
    {
        // Zero or less leaves the target as it was; the call goes to the target alone, not to its
        // party.
        if (template.Value > 0)
            target.SetStartGoldIncreased(template.Value);
    }
}
