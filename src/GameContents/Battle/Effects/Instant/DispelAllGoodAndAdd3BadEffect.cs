using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>Takes everything good from the target and puts three bad states on it.</summary>
public sealed class DispelAllGoodAndAdd3BadEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template, SkillsTemplate skillsTemplate)
    : DispelAndAddEffect(master, targets, template, skillsTemplate)
{
    private readonly List<SkillsEffectsAbnormalStateTemplate> badAbnormals = MakeBadAbnormals();

    public override void Invoke() => ForEachTarget(DispelAllGoodAndAdd3Bad);

    public void DispelAllGoodAndAdd3Bad(Unit target)
    {
        target.DispelBuffOrAbnormalState(isGood: true, count: 0);
        AddBad(target);
    }

    private void AddBad(Unit target) => AddStates(target, badAbnormals);

    /// <summary>Of the states that hurt over time only the weakest, so that the three don't kill by themselves.</summary>
    private static List<SkillsEffectsAbnormalStateTemplate> MakeBadAbnormals() => FindStates(static state => state.Type switch
    {
        AbnormalStateType.Stun or AbnormalStateType.Sleep or AbnormalStateType.Restrict
            or AbnormalStateType.Freezing or AbnormalStateType.Unrecoverable => true,
        AbnormalStateType.Poison or AbnormalStateType.Burning or AbnormalStateType.Bleed => state.Value == 5,
        _ => false,
    });
}
