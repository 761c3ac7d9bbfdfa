using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>Clears traps of the other side, the oldest first.</summary>
public sealed class RemoveTrapEffect(Unit master, SkillsEffectsInstantTemplate template) : InstantEffect(master, [], template)
{
    public override void Invoke() => master.RemoveAnyTrap(template.Value);
}
