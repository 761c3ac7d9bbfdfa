/*
 * Jumps each target by the master's x less its own: from 7 to a master at 4 the offset is -3.
 * CanMoveByItself isn't asked.
 */
using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>The target jumps to the master's cell.</summary>
public sealed class MoveAllAlliesToMeEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(MoveAllAlliesToMe);

    public void MoveAllAlliesToMe(Unit target) => target.TryMoveImmediately(master.Position.GetX() - target.Position.GetX(), MoveReason.Flash);
}
