/*
 * Places one of two effects at the unit a skill event names, after stopping what was shown before;
 * SetEffects looks both up by name first.
 */
using GameContents.Battle.Events.BattleEvents;

namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>The staff grows to where it is needed, and hairs become monkeys.</summary>
public sealed class WukongEffectHandler : BaseEffectHandler
{
    private BaseEffectObject skill1 = HeroEffects.None;
    private BaseEffectObject skill5 = HeroEffects.None;

    public override void SetEffects(HeroEffects effects)
    {
        base.SetEffects(effects);
        skill1 = effects.Get("1");
        skill5 = effects.Get("5");
    }

    protected override void InvokeSkill1(SkillEvent skillEvent)
    {
        StopEffect();
        if (IsBaseAttack(skillEvent))
            PlaceAt(skill1, skillEvent.UnitData);
    }

    protected override void InvokeSkill5(SkillEvent skillEvent)
    {
        StopEffect();
        // Skill 5 is shown where a unit is created; its other events only stop the running effect.
        if (skillEvent.BattleEvent is CreateNewUnitEvent)
            PlaceAt(skill5, skillEvent.UnitData);
    }
}
