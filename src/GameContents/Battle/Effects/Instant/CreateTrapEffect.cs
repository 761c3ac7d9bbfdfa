/*
 * Has the master create a trap at the given position; the base gets an empty target list, as a
 * cell is aimed at.
 */
using ClientDataContainer;
using GameContents.Battle.Units;
using MorvelUtils.Log;

namespace GameContents.Battle.Effects;

/// <summary>Lays a trap on the cell that the skill found.</summary>
public sealed class CreateTrapEffect(Unit master, Position? position, SkillsTemplate skillsTemplate, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, [], template)
{
    public override void Invoke()
    {
        // Without a position or a valid trap record nothing is laid and the template's id is
        // logged.
        if (position is not null && template.TrapConditionalRef is { } trap && !trap.IsInvalid())
            master.CreateTrap(skillsTemplate, trap, position);
        else
            Log.AssertAndError($"invalid trap.. {template.Id}");
    }
}
