/*
 * Strikes each unit damaged by skill 1 with a copy from a pool of three, so that one thrust can
 * show on several units at the same time.
 */
namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>The pitchfork strikes several at once.</summary>
public sealed class ScarecrowEffectHandler : SpineEffectObjectHandler
{
    private EffectPool skill1Effects = EffectPool.Empty;

    public override void SetEffects(HeroEffects effects)
    {
        base.SetEffects(effects);
        skill1Effects = effects.Copies("1", 3);
    }

    protected override void InvokeSkill1(SkillEvent skillEvent)
    {
        if (IsDamage(skillEvent))
            Strike(skill1Effects, skillEvent.UnitData);
    }
}
