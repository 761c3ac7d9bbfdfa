/*
 * Ties a hit point bonus of the template's value to each target's EffectResistance events, which
 * CanHitStateEffect raises on a unit that is immune or wins the resistance roll.
 */
using ClientDataContainer;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Effects;

/// <summary>The target gains hit points with every state it resists.</summary>
public sealed class IncreaseHpByEffectResistanceEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(IncreaseHpByEffectResistance);

    public void IncreaseHpByEffectResistance(Unit target) => target.SetStatEventStat(StatEventType.EffectResistance, new BaseStats { Hp = template.Value });
}
