using ClientDataContainer;
using GameContents.Battle.ContinuousStates;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>Changes a stat of each target, friend or enemy. Nobody resists a buff, not even a bad one.</summary>
public sealed class BuffEffect(Unit master, List<Unit> targets, SkillsTemplate skillTemplate, SkillsEffectsBuffTemplate buffTemplate, int duration)
    : EffectBase(master, targets)
{
    public override void Invoke()
    {
        foreach (var target in targets)
        {
            target.AddBuff(new Buff(
                master.GetContinuousStateIndex(), skillTemplate, buffTemplate.Type, buffTemplate.SumType, buffTemplate.Value, duration));
        }
    }

    public override string GetTemplateName() => buffTemplate.StringId;
}
