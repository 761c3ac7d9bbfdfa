/*
 * Passes the template's value to each target's action gauge as it stands, so its sign is kept, and
 * rolls no resistance.
 */
using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>Brings the target closer to its next turn.</summary>
public sealed class IncreaseActionGaugeEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(IncreaseActionGauge);

    public void IncreaseActionGauge(Unit target) => target.ChangeActionGauge(template.Value);
}
