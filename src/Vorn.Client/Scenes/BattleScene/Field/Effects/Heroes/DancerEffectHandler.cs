/*
 * Shows the dancer's damage: skills 1 and 7 shoot a single effect that is stopped and cleared
 * first, while skill 3 strikes with copies from a pool of three.
 */
namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>Fans and roses fly; the ultimate rains fans on everybody.</summary>
public sealed class DancerEffectHandler : SpineEffectObjectHandler
{
    private EffectPool skill3ImpactEffects = EffectPool.Empty;

    public override void SetEffects(HeroEffects effects)
    {
        base.SetEffects(effects);
        skill3ImpactEffects = effects.Copies("3", 3);
    }

    /// <summary>
    /// For callers that have a target object but no skill event; it therefore tests no damage and
    /// starts the flight itself.
    /// </summary>
    public void Skill(FieldObject target)
    {
        StopAndClear(Skill1);
        Keep(ProcessProjectileAttack(Skill1, target, 0));
    }

    protected override void InvokeSkill1(SkillEvent skillEvent)
    {
        if (!IsDamage(skillEvent))
            return;

        StopAndClear(Skill1);
        Shoot(Skill1, skillEvent.UnitData);
    }

    protected override void InvokeSkill3(SkillEvent skillEvent)
    {
        if (IsDamage(skillEvent))
            Strike(skill3ImpactEffects, skillEvent.UnitData);
    }

    protected override void InvokeSkill7(SkillEvent skillEvent)
    {
        if (!IsDamage(skillEvent))
            return;

        StopAndClear(Skill7);
        Shoot(Skill7, skillEvent.UnitData);
    }
}
