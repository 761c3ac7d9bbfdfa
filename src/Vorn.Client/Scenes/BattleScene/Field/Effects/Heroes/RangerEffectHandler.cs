namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>Bolts and the hawk; both fly past each other.</summary>
public sealed class RangerEffectHandler : BaseEffectHandler
{
    private const int Arrows = 3; // one for everybody a skill can hit: a single one would jump from one flight to the other

    private EffectPool skill1Arrows = EffectPool.Empty;
    private EffectPool skill4Arrows = EffectPool.Empty;

    public override void SetEffects(HeroEffects effects)
    {
        base.SetEffects(effects);
        skill1Arrows = effects.Copies("1", Arrows);
        skill4Arrows = effects.Copies("4", Arrows);
    }

    protected override void InvokeSkill1(SkillEvent skillEvent) => ShootAtTarget(skill1Arrows, skillEvent);

    protected override void InvokeSkill2(SkillEvent skillEvent) => ShootAtTarget(skill4Arrows, skillEvent);

    protected override void InvokeSkill4(SkillEvent skillEvent) => ShootAtTarget(skill4Arrows, skillEvent);

    private void ShootAtTarget(EffectPool arrows, SkillEvent skillEvent)
    {
        if (!IsDamage(skillEvent))
            return;

        var arrow = arrows.Next();
        arrow.Clear();
        Shoot(arrow, skillEvent.Target);
    }
}
