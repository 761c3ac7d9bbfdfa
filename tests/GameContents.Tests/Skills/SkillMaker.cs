/*
 * Builds skill templates in code instead of reading them from the tables, and hands them to units.
 * Active and Passive make a template, Give turns it into a skill of a unit and returns that, and
 * Put lays a buff on a unit directly.
 */
using ClientDataContainer;
using ClientDataContainer.Interfaces;
using GameContents.Battle.ContinuousStates;
using GameContents.Battle.Skills;
using GameContents.Battle.Units;

namespace GameContents.Tests.Skills;

/// <summary>Skills for one test. All four levels have the same effects.</summary>
internal static class SkillMaker
{
    /// <summary>
    /// Interlocked keeps ids distinct when test classes run in parallel; the first one is 100001.
    /// </summary>
    private static int lastSkillId = 100_000;

    /// <summary>
    /// Repeat yields the same list four times, so a change to one level's list shows in all four.
    /// </summary>
    public static SkillsTemplate Active(params SkillsEffectsTemplate[] effects) => new()
    {
        Id = Interlocked.Increment(ref lastSkillId),
        Type = SkillType.Active,
        SkillCategory = SkillCategoryType.Normal,
        ActiveEffectTemplates = [.. Enumerable.Repeat(effects.ToList(), 4)],
        Effects = [.. Enumerable.Repeat(effects.ToList<ISkillEffect>(), 4)],
    };

    public static SkillsTemplate Passive(params SkillsPassiveEffectsTemplate[] effects) => new()
    {
        Id = Interlocked.Increment(ref lastSkillId),
        Type = SkillType.Passive,
        SkillCategory = SkillCategoryType.Normal,
        PassiveEffectTemplates = [.. Enumerable.Repeat(effects.ToList(), 4)],
        PassiveEffects = [.. Enumerable.Repeat(effects.ToList<ISkillEffect>(), 4)],
    };

    /// <param name="level">-1: still to be learned.</param>
    public static T Give<T>(this Unit unit, SkillsTemplate skill, int level = 0) where T : Skill
    {
        // The lookup goes by template reference, and Single throws unless exactly one skill of the
        // unit matches.
        unit.MakeSkills([], [skill], [level]);
        return (T)unit.GetProperSkillSet().GetAllPreselectedSkills().Single(known => known.Template == skill);
    }

    public static void Put(this Unit unit, BuffStatType stat, int value, SumType sumType = SumType.Normal, int turns = 3, SkillsTemplate? skill = null) =>
        unit.AddBuff(new Buff(unit.GetContinuousStateIndex(), skill ?? new SkillsTemplate(), stat, sumType, value, turns));
}
