using ClientDataContainer;
using GameContents.Battle.AI;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Effects;

/// <summary>Walks the way the target faces, at most as far as the nearest enemy is away. Roots don't hold it back.</summary>
public sealed class MoveIfPossibleEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(MoveIfPossible);

    public void MoveIfPossible(Unit target)
    {
        var distance = 100;
        foreach (var enemy in target.GetEnemyParty().Units)
        {
            if (enemy.IsFightingForOwnSide())
                distance = Math.Min(distance, Math.Abs(enemy.Position.GetX() - target.Position.GetX()));
        }

        var step = Math.Min(distance, template.Value);
        var isToTheRight = (target.Direction == Direction.Right) != target.IsFascinated();
        target.TryMove(isToTheRight ? step : -step, MoveReason.Moved);
    }
}
