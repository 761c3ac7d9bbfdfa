using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>A hit that leaves the target one hit point, unless a shield takes part of it.</summary>
public sealed class SetHpTo1Effect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(SetHpTo1);

    public void SetHpTo1(Unit target) => target.Damage(master, new DamageSet(
        target.GetCurrentHp() - 1, 0, SkillDamageType.ActiveAttackSkill, DamageType.Physical, null, false, DamageEffect.AdditionalHitType.None));
}
