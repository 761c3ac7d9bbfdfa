using ClientDataContainer;
using GameContents.Battle.AI;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Effects;

/// <summary>Walks a number of cells the way the target faces; a charmed unit walks the other way.</summary>
public sealed class MoveEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(Move);

    public void Move(Unit target)
    {
        if (!CanMoveByItself(target))
            return;

        var x = target.Position.GetX();
        var isToTheRight = (target.Direction == Direction.Right) != target.IsFascinated();
        target.TryMove(isToTheRight ? Math.Min(AITargetSelector.LastCell - x, template.Value) : -Math.Min(x, template.Value), MoveReason.Moved);
    }
}
