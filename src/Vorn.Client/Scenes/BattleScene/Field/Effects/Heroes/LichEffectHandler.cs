/*
 * Shoots skill 1 at the target of a base attack and places skill 2 on a damaged unit.
 */
namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>Cold hands and screaming skulls.</summary>
public sealed class LichEffectHandler : BaseEffectHandler
{
    private BaseEffectObject skill1 = HeroEffects.None;
    private BaseEffectObject skill2 = HeroEffects.None;

    public override void SetEffects(HeroEffects effects)
    {
        base.SetEffects(effects);
        skill1 = effects.Get("1");
        skill2 = effects.Get("2");
    }

    protected override void InvokeSkill1(SkillEvent skillEvent)
    {
        // Stands before the test, so an event that shoots nothing still stops what was playing;
        // skill 2 does the same.
        StopEffect();
        if (IsBaseAttack(skillEvent))
            Shoot(skill1, skillEvent.UnitData);
    }

    protected override void InvokeSkill2(SkillEvent skillEvent)
    {
        StopEffect();
        if (IsDamage(skillEvent))
            PlaceAt(skill2, skillEvent.UnitData);
    }
}
