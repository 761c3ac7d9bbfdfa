/*
 * Shows damage dealt in three skill slots: 1 and 7 shoot their single effect afresh, and 9 strikes
 * with a pool of three copies.
 */
namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>Hearts fly; the ultimate takes everybody at once.</summary>
public sealed class SuccubusEffectHandler : SpineEffectObjectHandler
{
    private EffectPool skill9ImpactEffects = EffectPool.Empty;

    public override void SetEffects(HeroEffects effects)
    {
        base.SetEffects(effects);
        skill9ImpactEffects = effects.Copies("9", 3);
    }

    protected override void InvokeSkill1(SkillEvent skillEvent)
    {
        if (!IsDamage(skillEvent))
            return;

        // Cleared only after the check, so an event without damage does not cut short the shot
        // before it.
        StopAndClear(Skill1);
        Shoot(Skill1, skillEvent.UnitData);
    }

    protected override void InvokeSkill7(SkillEvent skillEvent)
    {
        if (!IsDamage(skillEvent))
            return;

        StopAndClear(Skill7);
        Shoot(Skill7, skillEvent.UnitData);
    }

    protected override void InvokeSkill9(SkillEvent skillEvent)
    {
        if (IsDamage(skillEvent))
            Strike(skill9ImpactEffects, skillEvent.UnitData);
    }
}
