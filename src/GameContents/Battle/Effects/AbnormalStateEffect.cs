/*
 * Decides for each target separately whether the state lands, and reports a resistance event on
 * the target if it doesn't.
 */
using ClientDataContainer;
using GameContents.Battle.ContinuousStates;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>Puts an abnormal state on each target that doesn't resist it.</summary>
public sealed class AbnormalStateEffect(
    Unit master, List<Unit> targets, SkillsTemplate skillTemplate, SkillsEffectsAbnormalStateTemplate abnormalStateTemplate, int duration)
    : EffectBase(master, targets)
{
    public override void Invoke()
    {
        foreach (var target in targets)
        {
            // Each target gets its own AbnormalState, as the turns left are counted in the object.
            // A resisting target takes no state number from the master.
            if (CanInvokeContinuousState(target))
                target.AddAbnormalState(new AbnormalState(master, master.GetContinuousStateIndex(), skillTemplate, abnormalStateTemplate, duration));
            else
                target.InvokeEffectResistanceEvent(this);
        }
    }

    public override string GetTemplateName() => abnormalStateTemplate.StringId;
}
