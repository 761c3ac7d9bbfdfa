/*
 * Answers the bard's skill events in two ways: skills 1 and 7 stop their single note and shoot it
 * again, skills 3 and 9 strike with a copy from a pool of three, so that several units can be
 * reached.
 */
using GameContents.Battle.Events.UnitEvents;

namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>Notes fly at enemies; the songs for friends sound where these stand.</summary>
public sealed class BardEffectHandler : SpineEffectObjectHandler
{
    private EffectPool skill3Effects = EffectPool.Empty;
    private EffectPool bardSongOfWindEffects = EffectPool.Empty;

    public override void SetEffects(HeroEffects effects)
    {
        base.SetEffects(effects);
        skill3Effects = effects.Copies("3", 3);
        bardSongOfWindEffects = effects.Copies("9", 3);
    }

    protected override void InvokeSkill1(SkillEvent skillEvent)
    {
        if (!IsDamage(skillEvent))
            return;

        StopAndClear(Skill1);
        Shoot(Skill1, skillEvent.UnitData);
    }

    /// <summary>
    /// There is no test for damage here, so any event of this skill shows the effect.
    /// </summary>
    protected override void InvokeSkill3(SkillEvent skillEvent) => Strike(skill3Effects, skillEvent.UnitData);

    protected override void InvokeSkill7(SkillEvent skillEvent)
    {
        if (!IsDamage(skillEvent))
            return;

        StopAndClear(Skill7);
        Shoot(Skill7, skillEvent.UnitData);
    }

    protected override void InvokeSkill9(SkillEvent skillEvent)
    {
        // Other events of the same skill are passed over; only the shortened cooldown sounds at
        // its unit.
        if (skillEvent.BattleEvent is ReduceAllSkillsCooltimeEvent)
            Strike(bardSongOfWindEffects, skillEvent.UnitData);
    }
}
