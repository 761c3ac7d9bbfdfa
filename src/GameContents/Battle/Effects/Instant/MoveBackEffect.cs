using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>Walks a number of cells back, seen from the master's side.</summary>
public sealed class MoveBackEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(Move);

    public void Move(Unit target)
    {
        if (CanMoveByItself(target))
            target.TryMove(master.IsAlly ? -template.Value : template.Value, MoveReason.Moved);
    }
}
