/*
 * Gives derived effects a shared jump: one pass over the units gathers those at the shortest
 * distance, then one is drawn and the target is moved by the difference of the two positions.
 */
using ClientDataContainer;
using GameContents.Battle.AI;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>Jumps onto the cell of the nearest of some units; equally near ones are chosen from by chance.</summary>
public abstract class MoveToNearestEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    /// <summary>
    /// Starting limit of the search, and inclusive: a unit exactly 100 away still counts, one at
    /// 101 is passed over.
    /// </summary>
    private const int FarthestDistance = 100;

    protected void MoveToNearest(Unit target, List<Unit> units, RandomGeneratorUsedReason reason)
    {
        var x = target.Position.GetX();
        var nearest = new List<Unit>();
        var shortest = FarthestDistance;
        foreach (var unit in units)
        {
            var distance = Math.Abs(unit.Position.GetX() - x);
            if (unit == target || distance > shortest || !unit.IsFightingForOwnSide())
                continue;

            // A strictly shorter distance drops the earlier finds, an equal one joins them:
            // distances 5, 3, 3 leave the two units at 3.
            if (distance < shortest)
                nearest.Clear();
            shortest = distance;
            nearest.Add(unit);
        }

        if (nearest.Count == 0)
            return;

        var chosen = master.GetSomeOfCandidates(1, nearest, reason)[0];
        target.TryMoveImmediately(chosen.Position.GetX() - x, MoveReason.Flash);
    }
}
