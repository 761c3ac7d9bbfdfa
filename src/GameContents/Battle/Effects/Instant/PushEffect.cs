/*
 * Shifts each target along the line, or raises a resistance event instead when
 * CanInvokeContinuousState refuses.
 */
using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>Pushes the target a number of cells the way the master's side advances.</summary>
public sealed class PushEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(Push);

    public void Push(Unit target)
    {
        if (!CanInvokeContinuousState(target))
        {
            target.InvokeEffectResistanceEvent(this);
            return;
        }

        // The sign follows the master's side, not the target's: with a value of 3, a target at 5
        // goes to 8 for an ally master and to 2 otherwise.
        var offset = master.IsAlly ? template.Value : -template.Value;
        target.TryMoveImmediately(new Position(target.Position.GetX() + offset), MoveReason.Pushed, master);
    }
}
