/*
 * Ties a timed state to the unit that caused it and to the template that gives its type and
 * strength. AbnormalStateHolder files it by type, and CanDuplicated decides there whether a
 * newcomer joins or replaces an earlier one.
 */
using ClientDataContainer;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.ContinuousStates;

/// <summary>A state such as poison, sleep or a shield, put on a unit by <paramref name="invoker"/>.</summary>
public sealed class AbnormalState(Unit invoker, int id, SkillsTemplate skillTemplate, SkillsEffectsAbnormalStateTemplate template, int duration)
    : ContinuousState(id, duration, skillTemplate)
{
    public Unit Invoker { get; } = invoker;

    public SkillsEffectsAbnormalStateTemplate AbnormalStateTemplate { get; } = template;

    public AbnormalStateType Type() => AbnormalStateTemplate.Type;

    public override string GetName() => Type().ToString();

    /// <summary>Whether states of this kind pile up instead of replacing each other.</summary>
    public bool CanDuplicated() => AbnormalStateTemplate.IsReiteration;

    /// <summary>
    /// Looked up by type number, so the table needs an entry for every type in use; dispelling
    /// picks its candidates by this.
    /// </summary>
    public override bool IsGood() => Consts.AbnormalStateIsGood[(int)Type()];

    public int GetPoisonPercentage() => ValueOf(AbnormalStateType.Poison);

    public int GetBurningZoneDamage() => ValueOf(AbnormalStateType.Burning);

    public int GetBleedingDamage() => ValueOf(AbnormalStateType.Bleed);

    public int GetShield() => ValueOf(AbnormalStateType.Shield);

    public int GetIncreaseDefenceForMoreEnemies() => ValueOf(AbnormalStateType.IncreaseDefenceForMoreEnemies);

    public int GetIncreaseMagicAttackForLessEnemies() => ValueOf(AbnormalStateType.IncreaseMagicAttackForLessEnemies);

    /// <summary>
    /// Any state may be asked for any value: a Poison state of value 5 answers 5 for poison and 0
    /// for shield.
    /// </summary>
    private int ValueOf(AbnormalStateType type) => Type() == type ? AbnormalStateTemplate.Value : 0;
}
