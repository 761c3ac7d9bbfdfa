/*
 * Strikes each unit damaged by skill 2 with an effect from a pool of three, so that hits close
 * together don't share a single one.
 */
namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>The ground breaks under everybody.</summary>
public sealed class GolemEffectHandler : SpineEffectObjectHandler
{
    private EffectPool skill2Effects = EffectPool.Empty;

    public override void SetEffects(HeroEffects effects)
    {
        base.SetEffects(effects);
        skill2Effects = effects.Copies("2", 3);
    }

    protected override void InvokeSkill2(SkillEvent skillEvent)
    {
        if (IsDamage(skillEvent))
            Strike(skill2Effects, skillEvent.UnitData);
    }
}
