/*
 * Shoots the effect of skill 1 at the target of a base attack, after stopping what still plays,
 * which happens for other events too.
 */
namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>Pays in coins.</summary>
public sealed class MerchantEffectHandler : BaseEffectHandler
{
    private BaseEffectObject skill1 = HeroEffects.None;

    public override void SetEffects(HeroEffects effects)
    {
        base.SetEffects(effects);
        skill1 = effects.Get("1");
    }

    protected override void InvokeSkill1(SkillEvent skillEvent)
    {
        StopEffect();
        if (IsBaseAttack(skillEvent))
            Shoot(skill1, skillEvent.UnitData);
    }
}
