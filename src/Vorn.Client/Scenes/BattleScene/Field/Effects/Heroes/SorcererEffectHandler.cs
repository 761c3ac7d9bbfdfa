/*
 * Answers skill events with flying effects: slots 1, 2 and 7 shoot their own effect, while slot 3
 * throws shells and sets ice. SetEffects must run before the first skill, because it fills the
 * pool that Freeze draws from.
 */
using System.Numerics;

namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>The storm of elements: five shells for everybody it hits, and ice where the first two came down.</summary>
public sealed class SorcererEffectHandler : ShellEffectHandler
{
    /// <summary>
    /// A damage event of skill 3 takes five shells, so 15 is three events' worth, as many as there
    /// are copies of ice.
    /// </summary>
    private const int MaxBullet = 15;

    private EffectPool skill3FreezeEffects = EffectPool.Empty;

    protected override float BulletSpeed => 70;

    protected override int ShellCount => MaxBullet;

    public override void SetEffects(HeroEffects effects)
    {
        base.SetEffects(effects);
        skill3FreezeEffects = effects.Copies("3Freeze", 3);
    }

    protected override void InvokeSkill1(SkillEvent skillEvent)
    {
        StopAndClear(Skill1);
        if (IsBaseAttack(skillEvent))
            Shoot(Skill1, skillEvent.UnitData);
    }

    protected override void InvokeSkill2(SkillEvent skillEvent)
    {
        StopAndClear(Skill2);
        if (IsDamage(skillEvent))
            Shoot(Skill2, skillEvent.UnitData);
    }

    protected override void InvokeSkill3(SkillEvent skillEvent)
    {
        if (!IsDamage(skillEvent))
            return;

        var layerOrder = LayerOrderOf(skillEvent.UnitData);
        // Read once, so the ice comes up where the unit stood when the event arrived, even if it
        // has moved since.
        var target = PositionOf(skillEvent.UnitData);
        Skill3.Clear();
        Run(ProcessTargetTwoBullet(
            (TakeShell(layerOrder), Beside(target, -0.5f, 0)), (TakeShell(layerOrder), Beside(target, 0.5f, 1)), 0, () => Freeze(target)));
        Run(ProcessTargetTwoBullet((TakeShell(layerOrder), Beside(target, -2, 0)), (TakeShell(layerOrder), Beside(target, 0, -0.5f)), 0.2f));
        Run(ProcessTargetOneBullet(Beside(target, -1.7f, 1), TakeShell(), 0.4f));
    }

    protected override void InvokeSkill7(SkillEvent skillEvent)
    {
        StopAndClear(Skill7);
        if (IsBaseAttack(skillEvent))
            Shoot(Skill7, skillEvent.UnitData);
    }

    private void Freeze(Vector2 place)
    {
        var ice = skill3FreezeEffects.Next();
        // The place comes first, because InvokeEffect may throw its first particles at once, from
        // wherever the effect then is.
        ice.ScenePosition = place;
        ice.InvokeEffect();
    }
}
