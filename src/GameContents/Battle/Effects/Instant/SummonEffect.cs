/*
 * Has each target summon the character that the template refers to; with a missing or invalid
 * reference nothing is summoned, and the error names the effect template's id, not a character's.
 */
using ClientDataContainer;
using GameContents.Battle.Units;
using MorvelUtils.Log;

namespace GameContents.Battle.Effects;

/// <summary>A creature joins the target's side.</summary>
public sealed class SummonEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(Summon);

    public void Summon(Unit target)
    {
        if (template.CharacterConditionalRef is { } character && !character.IsInvalid())
            target.SummonUnit(character.Id);
        else
            Log.AssertAndError($"cannot find summon id {template.Id}");
    }
}
