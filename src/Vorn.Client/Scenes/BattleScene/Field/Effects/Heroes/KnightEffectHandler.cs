/*
 * Plays the effect of skill 9 beside a damaged unit, through a coroutine that ends in its first
 * step.
 */
using System.Collections;
using System.Numerics;
using Protocol.GameWebAndClient;

namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>The charge hits in front of whom it runs down.</summary>
public sealed class KnightEffectHandler : SpineEffectObjectHandler
{
    protected override void InvokeSkill9(SkillEvent skillEvent)
    {
        if (!IsDamage(skillEvent) || skillEvent.UnitData is not { } target)
            return;

        Skill9.Clear();
        var place = PositionOf(target);
        // One step towards where the target looks: at x = 4, facing right, the effect stands at 5.
        place.X += target.Unit.Direction == Direction.Right ? 1 : -1;
        Run(ProcessSkill9(place));
    }

    private IEnumerator ProcessSkill9(Vector2 position)
    {
        Skill9.ScenePosition = position;
        Skill9.InvokeEffect();
        yield break;
    }
}
