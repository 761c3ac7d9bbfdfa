/*
 * Lists the cells that the target can go to, draws one and moves it there; a target that cannot
 * move by itself, or has no cell to go to, stays put without a draw.
 */
using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>Puts the target on a random cell among the first ones of the map.</summary>
public sealed class TeleportEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(Teleport);

    public void Teleport(Unit target)
    {
        if (!CanMoveByItself(target))
            return;

        var cells = new List<int>();
        // The upper end is excluded: a value of 3 tries the cells -3 to 2.
        for (var x = -template.Value; x < template.Value; x++)
        {
            if (target.GetMap().CanGo(x))
                cells.Add(x);
        }

        if (cells.Count == 0)
            return;

        var cell = cells[master.GetRandom(cells.Count, RandomGeneratorUsedReason.Teleport)];
        target.TryMoveImmediately(new Position(cell), MoveReason.Teleport, target);
    }
}
