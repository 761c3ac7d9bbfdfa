/*
 * Flags each target for an immediate next turn; those on the master's side get it without a roll,
 * others only if they fail to resist.
 */
using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>The target takes the next turn at once.</summary>
public sealed class GiveAdditionalTurnEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(GiveAdditionalTurn);

    public void GiveAdditionalTurn(Unit target)
    {
        if (CanInvokeContinuousState(target))
            target.SetAchieveNextTurnImmediate();
    }
}
