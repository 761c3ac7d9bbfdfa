namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>Bolts and the hawk; both fly past each other.</summary>
public sealed class RangerEffectHandler : BaseEffectHandler
{
    private BaseEffectObject skill1Arrow = HeroEffects.None;
    private BaseEffectObject skill4Arrow = HeroEffects.None;

    public override void SetEffects(HeroEffects effects)
    {
        base.SetEffects(effects);
        skill1Arrow = effects.Get("1");
        skill4Arrow = effects.Get("4");
    }

    protected override void InvokeSkill1(SkillEvent skillEvent) => ShootAtTarget(skill1Arrow, skillEvent);

    protected override void InvokeSkill2(SkillEvent skillEvent) => ShootAtTarget(skill4Arrow, skillEvent);

    protected override void InvokeSkill4(SkillEvent skillEvent) => ShootAtTarget(skill4Arrow, skillEvent);

    private void ShootAtTarget(BaseEffectObject arrow, SkillEvent skillEvent)
    {
        if (IsDamage(skillEvent))
            Shoot(arrow, skillEvent.Target);
    }
}
