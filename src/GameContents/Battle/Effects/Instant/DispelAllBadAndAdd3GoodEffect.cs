/*
 * Dispels the bad buffs and states of each target, then lets the base class add random good
 * states, with no resistance roll for either step.
 */
using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>Frees the target of everything bad and puts three good states on it.</summary>
public sealed class DispelAllBadAndAdd3GoodEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template, SkillsTemplate skillsTemplate)
    : DispelAndAddEffect(master, targets, template, skillsTemplate)
{
    /// <summary>
    /// Built once per effect object, so its targets share one list of candidates.
    /// </summary>
    private readonly List<SkillsEffectsAbnormalStateTemplate> goodAbnormals = MakeGoodAbnormals();

    public override void Invoke() => ForEachTarget(DispelAllBadAndAdd3Good);

    public void DispelAllBadAndAdd3Good(Unit target)
    {
        target.DispelBuffOrAbnormalState(isGood: false, count: 0);
        AddGood(target);
    }

    private void AddGood(Unit target) => AddStates(target, goodAbnormals);

    /// <summary>
    /// Each matching record is a candidate of its own, so a type with several records is drawn more
    /// often. Hide enters only with a value of 0.
    /// </summary>
    private static List<SkillsEffectsAbnormalStateTemplate> MakeGoodAbnormals() => FindStates(static state => state.Type switch
    {
        AbnormalStateType.Shield or AbnormalStateType.Provoke or AbnormalStateType.Immunity
            or AbnormalStateType.BloodSuckingHit or AbnormalStateType.CriticalDefence => true,
        AbnormalStateType.Hide => state.Value == 0,
        _ => false,
    });
}
