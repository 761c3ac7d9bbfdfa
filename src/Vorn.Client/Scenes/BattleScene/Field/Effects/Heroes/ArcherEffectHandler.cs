/*
 * Shows the archer's arrows for skills 1, 2 and 7 once an event deals damage. ShootArrow measures
 * how far the target is and picks the straight or the curved flight. Skills 1 and 7 reuse a single
 * arrow, which is stopped first, while skill 2 draws on a small pool.
 */
using System.Numerics;

namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>Arrows fly straight at whoever stands near, and in an arc at all others.</summary>
public sealed class ArcherEffectHandler : SpineEffectObjectHandler
{
    private const int Arrows = 2;

    private EffectPool skill2Effects = EffectPool.Empty;

    public override void SetEffects(HeroEffects effects)
    {
        base.SetEffects(effects);
        skill2Effects = effects.Copies("2", Arrows);
    }

    /// <summary>
    /// Takes the arc whatever the distance, as it doesn't go through ShootArrow.
    /// </summary>
    public void ProcessBaseAttack(FieldObject target) => Keep(ProcessProjectileParabolicAttack(Skill1, target, 0));

    protected override void InvokeSkill1(SkillEvent skillEvent)
    {
        if (!IsDamage(skillEvent))
            return;

        // Comes before the test for a base attack, so other damage of this skill also ends the
        // arrow in flight.
        StopAndClear(Skill1);
        if (IsBaseAttack(skillEvent))
            ShootArrow(Skill1, skillEvent.UnitData, 2.5f);
    }

    /// <summary>Nothing is stopped, so that two arrows can be in the air.</summary>
    protected override void InvokeSkill2(SkillEvent skillEvent)
    {
        if (!IsDamage(skillEvent))
            return;

        var arrow = skill2Effects.Next();
        arrow.Clear();
        ChangeLayerOrder(LayerOrderOf(skillEvent.UnitData), arrow);
        ShootArrow(arrow, skillEvent.UnitData, 3);
    }

    protected override void InvokeSkill7(SkillEvent skillEvent)
    {
        if (!IsDamage(skillEvent))
            return;

        StopAndClear(Skill7);
        ShootArrow(Skill7, skillEvent.UnitData, 3);
    }

    private void ShootArrow(BaseEffectObject arrow, UnitData? target, float straightBelow)
    {
        if (target is null)
            return;

        // With a limit of 2.5 a target 2 steps away is shot at straight; at exactly 2.5 the arrow
        // already takes the arc.
        var distance = Vector2.Distance(Place, target.GetUnitHandler().GetEffectTargetTransform().ScenePosition);
        if (distance < straightBelow)
            Shoot(arrow, target);
        else
            Throw(arrow, target);
    }
}
