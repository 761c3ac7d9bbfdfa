/*
 * Moves each target by -1 on x, whatever its side or facing, and skips those that are restricted
 * or can't act.
 */
using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>One step to the left.</summary>
public sealed class MoveLeftEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(Move);

    public void Move(Unit target)
    {
        if (CanMoveByItself(target))
            target.TryMove(-1, MoveReason.Moved);
    }
}
