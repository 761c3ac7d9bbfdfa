/*
 * Stops the blade on each event of skill 2 and shoots it again if that deals damage.
 */
namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>Blades that are thrown.</summary>
public sealed class NinjaEffectHandler : SpineEffectObjectHandler
{
    protected override void InvokeSkill2(SkillEvent skillEvent)
    {
        StopAndClear(Skill2);
        if (IsDamage(skillEvent))
            Shoot(Skill2, skillEvent.UnitData);
    }
}
