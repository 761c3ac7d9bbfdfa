/*
 * Tests whether one effect of a skill applies to one target, given the caller and, for a passive
 * skill, the unit that set it off. IsConditionSatisfied looks at the disabled flag, then at a hit
 * condition, which settles the answer by itself, then at chance, abnormal state and company, and
 * stops at the first failure. The hit and state checks pick the unit they examine by the
 * condition's stance.
 */
using ClientDataContainer;
using ClientDataContainer.Interfaces;
using GameContents.Battle.Units;
using MorvelUtils.Framework;
using MorvelUtils.Log;

namespace GameContents.Battle.Effects;

/// <summary>Decides, target by target, whether an effect applies.</summary>
public sealed class EffectHelper : Singleton<EffectHelper>
{
    /// <param name="triggerForPassive">The unit that set a passive skill off; none for an active skill.</param>
    public bool IsConditionSatisfied(
        SkillsTemplate skillTemplate, ISkillEffectCondition condition, Unit caller, Unit? triggerForPassive, Unit target)
    {
        // Only a skill that is found and disabled stops the effect here; a null result goes on to
        // the conditions.
        if (caller.GetSkillById(skillTemplate.Id) is { IsDisabled: true })
            return false;

        // A condition on hits decides alone: nothing else is looked at and nothing is drawn.
        var hit = condition.GetHit();
        if (hit.IsCondition)
            return IsHitSatisfied(hit.ValueConditionalRef, caller, triggerForPassive, target);

        // A chance of 30 passes on a roll of 29 and fails on 30. The draw comes before the state
        // and ally checks, so reordering them would change how many random numbers a battle uses.
        var chance = condition.GetRandom();
        if (chance.IsCondition && caller.GetRandomPercentage(RandomGeneratorUsedReason.SkillCondition) >= chance.Value)
            return false;

        var state = condition.GetAbnormalStateType();
        if (state.IsCondition && !IsStateSatisfied(skillTemplate, state.ValueConditionalRef, caller, triggerForPassive, target))
            return false;

        var ally = condition.GetWithAlly();
        return !ally.IsCondition || HasAlly(caller, ally.ValueConditionalRef);
    }

    private static bool IsHitSatisfied(HitConditionTemplate? condition, Unit caller, Unit? triggerForPassive, Unit target)
    {
        if (condition is null || condition.IsInvalid())
            return false;

        var unit = condition.Stance switch
        {
            HItConditionStanceType.Caster => caller,
            HItConditionStanceType.Trigger => triggerForPassive,
            HItConditionStanceType.Target => target,
            _ => null,
        };

        // One matching hit type is enough, and an empty list matches nothing. A null unit, from a
        // missing trigger or an unknown stance, fails without a log entry.
        return unit is not null && condition.Criteria switch
        {
            HitConditionCriteriaType.Beat => condition.HitType.Exists(unit.IsInLastBeatenSkillHitType),
            HitConditionCriteriaType.Hit => condition.HitType.Exists(unit.IsInLastSkilIHitType),
            _ => false,
        };
    }

    private static bool IsStateSatisfied(
        SkillsTemplate skillTemplate, AbnormalStateConditionTemplate? condition, Unit caller, Unit? triggerForPassive, Unit target)
    {
        if (condition is null || condition.IsInvalid())
        {
            Log.Error($"Invalid value {skillTemplate.Id}");
            return false;
        }

        return GetUnitToCheck(skillTemplate, caller, triggerForPassive, target, condition.Stance) is { } unit
            && unit.IsOnAbnormalState(condition.AbnormalStateType);
    }

    /// <summary>
    /// Null comes back silently for a Trigger stance without a trigger, but with a logged error for
    /// an unknown stance. IsStateSatisfied takes both as not satisfied.
    /// </summary>
    public static Unit? GetUnitToCheck(SkillsTemplate template, Unit caster, Unit? trigger, Unit target, HItConditionStanceType type)
    {
        switch (type)
        {
            case HItConditionStanceType.Caster:
                return caster;
            case HItConditionStanceType.Trigger:
                return trigger;
            case HItConditionStanceType.Target:
                return target;
            default:
                Log.Error($"Invalid value {template.Id} : {type}");
                return null;
        }
    }

    /// <summary>The fallen and the caller itself count as company.</summary>
    private static bool HasAlly(Unit caller, CharactersTemplate? character) =>
        character is not null && caller.GetParty().Units.Exists(unit => unit.GetTemplateId() == character.Id);
}
