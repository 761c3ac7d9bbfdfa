using ClientDataContainer;
using GameContents.Battle.Effects;
using GameContents.Battle.Units;
using MorvelUtils.Log;

namespace GameContents.Battle.Skills;

/// <summary>One effect of a passive skill. Its record is looked up at every use, because the skill's level may have changed.</summary>
public sealed class PassiveSkillEffectHolder(SkillsTemplate skillsTemplate, Unit master, int effectIndex, PassiveSkill passiveSkill)
{
    private bool invokedAtThisTurn;

    public int EffectIndex { get; } = effectIndex;

    public SkillsPassiveEffectsTemplate? Template()
    {
        var level = passiveSkill.GetLevel();
        var template = skillsTemplate.GetPassiveEffectTemplate(level, EffectIndex);
        if (template is not null && !template.IsInvalid())
            return template;

        Log.AssertAndError($"invalid template {level} {EffectIndex}");
        return null;
    }

    /// <summary>When the effect fires; <see cref="PassiveActionType.Max"/> for never.</summary>
    public PassiveActionType GetPassiveActionType() => Template()?.Action ?? PassiveActionType.Max;

    /// <summary>Whether the effect may fire on the target now. Only a condition of chance draws, and only when nothing else forbids it.</summary>
    public bool CanInvoke(SkillsPassiveEffectsTemplate template, Unit trigger, Unit target)
    {
        if ((invokedAtThisTurn && template.Effect.Once)
            || (!template.IsDeadAction && master.IsDead())
            || (!template.IsDisabledAction && master.IsActionDisabled())
            || (template.IsInfluencedCoolDown && passiveSkill.GetCoolDownTurns() > 0))
            return false;

        return EffectHelper.Instance.IsConditionSatisfied(skillsTemplate, template.Condition, master, trigger, target);
    }

    public void OnEffectEnded() => invokedAtThisTurn = true;

    /// <summary>Lets an effect fire again that may fire only once. The turns of a battle never do this: once means once in a battle.</summary>
    public void ClearOnceEffectOfTurn() => invokedAtThisTurn = false;
}
