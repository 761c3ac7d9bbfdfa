/*
 * Fires a volley of five shells when skill 3 deals damage that isn't magical, one at the target
 * and four around it, spread over 0.9 seconds. The flight and the impact come from the base class.
 */
using ClientDataContainer;
using GameContents.Battle.Events.UnitEvents;

namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>The broadside: five cannon balls around whoever it hits.</summary>
public sealed class CaptainEffectHandler : ShellEffectHandler
{
    /// <summary>
    /// Three volleys use 15 shells, so a number comes round again in the fourth.
    /// </summary>
    private const int MaxConnonShot = 16;

    protected override float BulletSpeed => 80;

    protected override int ShellCount => MaxConnonShot;

    protected override void InvokeSkill3(SkillEvent skillEvent)
    {
        if (skillEvent.BattleEvent is not DamageEvent damage || damage.DamageSet.DamageType == DamageType.Magical)
            return;

        var layerOrder = LayerOrderOf(skillEvent.UnitData);
        var target = PositionOf(skillEvent.Target);
        // Shells are taken at once, before any delay, so overlapping volleys get different
        // numbers.
        Run(ProcessTargetOneBullet(target, TakeShell(layerOrder), 0));
        Run(ProcessTargetTwoBullet((TakeShell(layerOrder), Beside(target, 0.5f, 0.9f)), (TakeShell(layerOrder), Beside(target, 0.9f, -0.8f)), 0.3f));
        Run(ProcessTargetOneBullet(Beside(target, -1.4f, -0.6f), TakeShell(layerOrder), 0.5f));
        Run(ProcessTargetOneBullet(Beside(target, -0.8f, 0.6f), TakeShell(layerOrder), 0.9f));
    }
}
