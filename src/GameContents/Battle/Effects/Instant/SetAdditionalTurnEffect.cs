using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>The master takes extra turns, one at each end of its next turns.</summary>
public sealed class SetAdditionalTurnEffect(Unit master, SkillsEffectsInstantTemplate template) : InstantEffect(master, [], template)
{
    public override void Invoke() => master.SetAdditionalTurns(template.Value);
}
