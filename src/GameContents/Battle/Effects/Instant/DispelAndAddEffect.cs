using ClientDataContainer;
using GameContents.Battle.ContinuousStates;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>Turns a unit's states around: takes away all good or all bad ones and puts three random ones of the other sort on it.</summary>
public abstract class DispelAndAddEffect(
    Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template, SkillsTemplate skillsTemplate)
    : InstantEffect(master, targets, template)
{
    private const int AddedCount = 3;
    private const int AddedDuration = 3;

    /// <summary>The same state may come twice. Nobody resists, and a fallen target costs the same draws.</summary>
    protected void AddStates(Unit target, List<SkillsEffectsAbnormalStateTemplate> states)
    {
        if (states.Count == 0)
            return;

        for (var i = 0; i < AddedCount; i++)
        {
            var state = states[master.GetRandom(states.Count, RandomGeneratorUsedReason.AddInquisitorGoodOrBad)];
            target.AddAbnormalState(new AbnormalState(master, master.GetContinuousStateIndex(), skillsTemplate, state, AddedDuration));
        }
    }

    protected static List<SkillsEffectsAbnormalStateTemplate> FindStates(Func<SkillsEffectsAbnormalStateTemplate, bool> isWanted) =>
        TemplateContainer<SkillsEffectsAbnormalStateTemplate>.Values.Where(isWanted).ToList();
}
