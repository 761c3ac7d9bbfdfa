/*
 * Shows the priest's light. Skills 1 and 7 shoot at the target of a base attack, skill 2 places a
 * single effect, and skills 3 and 9 draw on pools of three so that several units can be lit. For
 * skill 9 the kind of event decides between two pools.
 */
using GameContents.Battle.Events.UnitEvents;

namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>Light for friends, and light against enemies.</summary>
public sealed class PriestEffectHandler : SpineEffectObjectHandler
{
    private EffectPool skill3Effects = EffectPool.Empty;
    private EffectPool holyLightEffects = EffectPool.Empty;
    private EffectPool holyLightHealEffects = EffectPool.Empty;

    public override void SetEffects(HeroEffects effects)
    {
        base.SetEffects(effects);
        skill3Effects = effects.Copies("3", 3);
        holyLightEffects = effects.Copies("9", 3);
        holyLightHealEffects = effects.Copies("9Heal", 3);
    }

    protected override void InvokeSkill1(SkillEvent skillEvent)
    {
        StopAndClear(Skill1);
        if (IsBaseAttack(skillEvent))
            Shoot(Skill1, skillEvent.UnitData);
    }

    /// <summary>
    /// Damage isn't asked for, so any event of this skill moves the single effect to its unit.
    /// </summary>
    protected override void InvokeSkill2(SkillEvent skillEvent) => PlaceAt(Skill2, skillEvent.UnitData);

    protected override void InvokeSkill3(SkillEvent skillEvent) => Strike(skill3Effects, skillEvent.UnitData);

    protected override void InvokeSkill7(SkillEvent skillEvent)
    {
        StopAndClear(Skill7);
        if (IsBaseAttack(skillEvent))
            Shoot(Skill7, skillEvent.UnitData);
    }

    protected override void InvokeSkill9(SkillEvent skillEvent)
    {
        // Damage and healing have different lights; for other events no copy is taken from either
        // pool.
        var light = skillEvent.BattleEvent switch
        {
            DamageEvent => holyLightEffects.Next(),
            HealEvent => holyLightHealEffects.Next(),
            _ => null,
        };
        if (light is null)
            return;

        ChangeLayerOrder(LayerOrderOf(skillEvent.UnitData), light);
        PlaceAt(light, skillEvent.UnitData);
    }
}
