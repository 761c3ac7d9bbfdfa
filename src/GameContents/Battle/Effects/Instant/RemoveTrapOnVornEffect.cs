using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>The master clears every trap that it steps on.</summary>
public sealed class RemoveTrapOnVornEffect(Unit master, SkillsEffectsInstantTemplate template) : InstantEffect(master, [], template)
{
    public override void Invoke() => master.SetRemoveTrapByStep();
}
