/*
 * Ties a magical attack bonus of the template's value to each target's EffectHit events, which
 * CanHitStateEffect raises on the master when its effect gets past the resistance.
 */
using ClientDataContainer;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Effects;

/// <summary>The target gains magical attack with every state it lands.</summary>
public sealed class IncreaseMAttackByEffectHitEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(IncreaseMAttackByEffectHit);

    public void IncreaseMAttackByEffectHit(Unit target) => target.SetStatEventStat(StatEventType.EffectHit, new BaseStats { MagicalAttack = template.Value });
}
