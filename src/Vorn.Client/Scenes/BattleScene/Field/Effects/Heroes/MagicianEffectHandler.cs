/*
 * Shows the magician's spells when they deal damage. Skills 1 and 2 shoot their single effect,
 * skill 7 one of two bullets. Skills 3 and 8 share DropMeteor, which takes a meteor and an impact
 * from their pools and starts a coroutine that lets the one fall and then plays the other in its
 * place.
 */
using System.Collections;
using System.Numerics;

namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>Bolts and balls fly from her staff, meteors fall from the sky.</summary>
public sealed class MagicianEffectHandler : SpineEffectObjectHandler
{
    private const int Meteors = 3;
    private const float MeteorSpeed = 70;
    private const float Landed = 0.01f; // squared

    private EffectPool skill3Effects = EffectPool.Empty;
    private EffectPool skill3ImpactEffects = EffectPool.Empty;
    private EffectPool skill7Bullets = EffectPool.Empty;
    private EffectPool skill8Effects = EffectPool.Empty;
    private EffectPool skill8ImpactEffects = EffectPool.Empty;

    public override void SetEffects(HeroEffects effects)
    {
        base.SetEffects(effects);
        // Meteors and impacts have pools of equal size, since each drop takes one of both.
        skill3Effects = effects.Copies("3", Meteors);
        skill3ImpactEffects = effects.Copies("3Impact", Meteors);
        skill7Bullets = effects.Copies("7", 2);

        // One for everybody it can hit: a single one would jump from one flight to the other.
        skill8Effects = effects.Copies("8", Meteors);
        skill8ImpactEffects = effects.Copies("8Impact", Meteors);
    }

    protected override void InvokeSkill1(SkillEvent skillEvent)
    {
        if (IsDamage(skillEvent))
            Shoot(Skill1, skillEvent.Target);
    }

    protected override void InvokeSkill2(SkillEvent skillEvent)
    {
        if (IsDamage(skillEvent))
            Shoot(Skill2, skillEvent.Target);
    }

    protected override void InvokeSkill3(SkillEvent skillEvent) => DropMeteor(skill3Effects, skill3ImpactEffects, skillEvent);

    protected override void InvokeSkill7(SkillEvent skillEvent)
    {
        if (!IsDamage(skillEvent))
            return;

        // Taken from a pool and cleared alone, so a bullet already in the air flies on.
        var bullet = skill7Bullets.Next();
        bullet.Clear();
        ChangeLayerOrder(LayerOrderOf(skillEvent.UnitData), bullet);
        Shoot(bullet, skillEvent.Target);
    }

    protected override void InvokeSkill8(SkillEvent skillEvent) => DropMeteor(skill8Effects, skill8ImpactEffects, skillEvent);

    private void DropMeteor(EffectPool meteors, EffectPool impacts, SkillEvent skillEvent)
    {
        if (!IsDamage(skillEvent) || skillEvent.Target is not { } target)
            return;

        var (meteor, impact) = (meteors.Next(), impacts.Next());
        var layerOrder = LayerOrderOf(skillEvent.UnitData);
        meteor.Clear();
        ChangeLayerOrder(layerOrder, meteor);
        ChangeLayerOrder(layerOrder, impact);
        Keep(ProcessTargetOneMeteor(target.ObjectInScene, meteor, impact));
    }

    private IEnumerator ProcessTargetOneMeteor(FieldObject target, SpineEffectHandler meteor, SpineEffectHandler impact)
    {
        // Read once: the meteor falls where the target stood at the start, even if it walks on.
        var targetPosition = target.ScenePosition;
        PointDownTo(meteor, targetPosition);
        meteor.InvokeEffect();
        // The speed holds for a fire time of 100 ms; 200 ms halves it to 35 steps a second, before
        // the animation speed is multiplied in. Without a fire time the step is so long that the
        // meteor lands in the first pass.
        var step = FireTime > 0 ? Game.Clocks.DeltaTime * MeteorSpeed * 100 / FireTime * UnitHandler.GetAnimationSpeed() : float.MaxValue;
        while (true)
        {
            meteor.ScenePosition = FieldGeometry.MoveTowards(meteor.ScenePosition, targetPosition, step);
            // Squared, so it counts as landed within 0.1 steps.
            if (Vector2.DistanceSquared(meteor.ScenePosition, targetPosition) <= Landed)
                break;
            yield return null;
        }

        // Read before the meteor is cleared, then handed on, so the impact shows on the layer the
        // meteor had last.
        var layerOrder = meteor.GetLayerOrder();
        meteor.Clear();
        ChangeLayerOrder(layerOrder, impact);
        impact.ScenePosition = targetPosition;
        impact.InvokeEffect();
    }
}
