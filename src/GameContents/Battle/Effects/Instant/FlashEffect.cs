/*
 * Jumps each target along its facing, unless it is restricted or its actions are disabled.
 */
using ClientDataContainer;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Effects;

/// <summary>Jumps a number of cells the way the target faces.</summary>
public sealed class FlashEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(Flash);

    public void Flash(Unit target)
    {
        // A value of 3 gives an offset of 3 when facing right and -3 otherwise.
        if (CanMoveByItself(target))
            target.TryMoveImmediately(target.Direction == Direction.Right ? template.Value : -template.Value, MoveReason.Flash);
    }
}
