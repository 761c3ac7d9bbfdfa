/*
 * Collects the fighting allies with the greatest lead over the target, lets the master draw one of
 * them and swaps the two by opposite jumps.
 */
using ClientDataContainer;
using GameContents.Battle.AI;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>The target changes places with the friend who stands furthest ahead of it.</summary>
public sealed class ChangePositionWithFastestAllyEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(ChangePositionWithFastestAlly);

    public void ChangePositionWithFastestAlly(Unit target)
    {
        var foremost = new List<Unit>();
        var longestLead = 0;
        foreach (var ally in target.GetParty().Units)
        {
            // Forward is rising x for the ally side and falling x for the other: an enemy at 8
            // sees a friend at 5 with a lead of 3.
            var lead = ally.Position.GetX() - target.Position.GetX();
            if (!target.IsAlly)
                lead = -lead;

            if (ally == target || lead < longestLead || !ally.IsFightingForOwnSide())
                continue;

            // A greater lead drops the earlier candidates, an equal one joins them: leads of 2, 4
            // and 4 leave two.
            if (lead > longestLead)
                foremost.Clear();
            longestLead = lead;
            foremost.Add(ally);
        }

        if (foremost.Count == 0)
            return;

        var chosen = master.GetSomeOfCandidates(1, foremost, RandomGeneratorUsedReason.ChangePositionWithFastestAlly)[0];
        // Taken before the first jump, which would change the difference.
        var offset = chosen.Position.GetX() - target.Position.GetX();
        target.TryMoveImmediately(offset, MoveReason.Flash);
        chosen.TryMoveImmediately(-offset, MoveReason.Flash);
    }
}
