using ClientDataContainer;
using ClientDataContainer.Interfaces;
using GameContents.Battle.Events;
using Vorn.Client.Scenes.BattleScene.Field;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>Which rows of the tables a skill's events are about, and which of them are shown.</summary>
internal static class SkillEffectLookup
{
    public static ISkillEffect? GetSkillEffect(UnitData unitData, SkillsTemplate template, EffectInfo effectInfo)
    {
        foreach (var skill in unitData.Unit.GetActiveSkills())
        {
            if (template.GetActiveEffects(skill.GetLevel())?.Find(IsIt) is { } effect)
                return effect;
        }

        // The blow may have raised the very skill that dealt it.
        return template.Effects.SelectMany(static level => level).FirstOrDefault(IsIt);

        bool IsIt(ISkillEffect effect) => effect.GetSubsection() == effectInfo.TemplateName;
    }

    public static ISkillEffect? GetPassiveSkillEffect(UnitData unitData, EffectInfo effectInfo)
    {
        foreach (var skill in unitData.Unit.GetAllSkills())
        {
            if (skill.Template.Type == SkillType.Passive && skill.Template.GetPassiveSkillEffects(skill.GetLevel())?.Find(IsIt) is { } effect)
                return effect;
        }

        return unitData.Unit.GetAllSkills().SelectMany(static skill => skill.Template.PassiveEffects).SelectMany(static level => level).FirstOrDefault(IsIt);

        bool IsIt(ISkillEffect effect) => effect.GetSubsection() == effectInfo.TemplateName;
    }

    /// <summary>
    /// One burst of numbers and one pose are enough for a skill: only its first damage is shown, and of its states those
    /// that no stronger one before them hides.
    /// </summary>
    /// <returns>What is shown, and the states that only get an icon.</returns>
    public static (List<ISkillEffect> Execution, List<SkillsEffectsAbnormalStateTemplate> Except) CheckDuplicateSkillEffects(List<ISkillEffect> effects)
    {
        var execution = new List<ISkillEffect>();
        var except = new List<SkillsEffectsAbnormalStateTemplate>();
        foreach (var effect in effects)
        {
            var isHidden = effect.Type() switch
            {
                SkillEffectType.Damage => execution.Exists(static shown => shown.Type() == SkillEffectType.Damage),
                SkillEffectType.AbnormalState => IsHidden(effect.GetAbnormalStateTemplate()!),
                _ => false,
            };
            if (!isHidden)
                execution.Add(effect);
        }

        return (execution, except);

        bool IsHidden(SkillsEffectsAbnormalStateTemplate state)
        {
            var shownStates = execution.FindAll(static shown => shown.Type() == SkillEffectType.AbnormalState);
            if (shownStates.Exists(shown => shown.GetAbnormalStateTemplate()!.Type == state.Type))
            {
                except.Add(state);
                return true;
            }

            var priority = GetPriorityAbnormalState(state.Type);
            var stronger = shownStates.FindIndex(shown => PriorityOf(shown) > priority);
            if (stronger < 0)
                return false;

            foreach (var weaker in shownStates.Take(stronger).Where(shown => PriorityOf(shown) < priority))
            {
                except.Add(weaker.GetAbnormalStateTemplate()!);
                execution.Remove(weaker);
            }

            except.Add(state);
            return true;
        }

        static int PriorityOf(ISkillEffect effect) => GetPriorityAbnormalState(effect.GetAbnormalStateTemplate()!.Type);
    }

    public static int GetPriorityAbnormalState(AbnormalStateType type) => type switch
    {
        AbnormalStateType.Stun => 5,
        AbnormalStateType.Freezing => 4,
        AbnormalStateType.Restrict => 3,
        AbnormalStateType.Sleep => 1,
        _ => 0,
    };
}
