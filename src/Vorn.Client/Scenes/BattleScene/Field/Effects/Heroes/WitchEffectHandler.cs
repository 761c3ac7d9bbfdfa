/*
 * Shows a hero's skill events: slots 1 and 7 shoot their effect, slots 2 and 3 place theirs at the
 * damaged unit.
 */
namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>Spells are thrown, poison and spiders come up where the enemy stands.</summary>
public sealed class WitchEffectHandler : SpineEffectObjectHandler
{
    protected override void InvokeSkill1(SkillEvent skillEvent)
    {
        StopAndClear(Skill1);
        if (IsBaseAttack(skillEvent))
            Shoot(Skill1, skillEvent.UnitData);
    }

    protected override void InvokeSkill2(SkillEvent skillEvent)
    {
        if (IsDamage(skillEvent))
            PlaceAt(Skill2, skillEvent.UnitData);
    }

    protected override void InvokeSkill3(SkillEvent skillEvent)
    {
        if (IsDamage(skillEvent))
            PlaceAt(Skill3, skillEvent.UnitData);
    }

    protected override void InvokeSkill7(SkillEvent skillEvent)
    {
        if (!IsDamage(skillEvent))
            return;

        // Two checks follow each other: an event without damage leaves the last shot alone, while
        // damage that is no base attack clears it and shoots nothing.
        StopAndClear(Skill7);
        if (IsBaseAttack(skillEvent))
            Shoot(Skill7, skillEvent.UnitData);
    }
}
