/*
 * Builds the effect objects that carry out a skill, without running them. CreateEffect looks at
 * the kind of a row, fetches the matching record from it and passes it with the owner, the targets
 * and the skill's record to one of the static factories, which need no Skill instance. The caller
 * then runs the result: PassiveSkill calls Invoke on it between its start and end events. A null
 * means there is nothing to run, and PassiveSkill checks for it before it raises any event, so a
 * new kind of effect needs its arm here before it can fire.
 */
using ClientDataContainer;
using ClientDataContainer.Interfaces;
using GameContents.Battle.Effects;
using GameContents.Battle.Units;
using MorvelUtils.Log;

namespace GameContents.Battle.Skills;

// What a skill does to its targets. Active skills, passive skills and traps make their effects here.
public abstract partial class Skill
{
    /// <summary>
    /// The trigger is accepted but not handed to the effect, so a damage effect knows only its
    /// owner, its targets and the two records. The targets must be settled before this call:
    /// PassiveSkill filters the selector's candidates into a new list for each effect and passes
    /// that list in.
    /// </summary>
    public static IEffect CreateDamageEffect(
        Unit master, Unit? triggerForPassive, List<Unit> targets, SkillsTemplate skillTemplate, SkillsEffectsDamageTemplate damageTemplate) =>
        new DamageEffect(master, targets, skillTemplate, damageTemplate);

    /// <summary>
    /// The duration travels apart from the buff's record because it belongs to the row:
    /// CreateEffect takes it from row.GetDuration(), while the kind and strength come from the buff
    /// template. Two rows can therefore share one buff record and still last differently. The
    /// trigger is not used here either.
    /// </summary>
    public static IEffect CreateBuffEffect(
        Unit master, Unit? triggerForPassive, List<Unit> targets, int duration, SkillsTemplate skillTemplate, SkillsEffectsBuffTemplate buffTemplate) =>
        new BuffEffect(master, targets, skillTemplate, buffTemplate, duration);

    /// <summary>
    /// Works like the buff factory, with the duration again taken from the row and put last in the
    /// constructor call. Hiding comes through here too, as a row of kind AbnormalState; given as an
    /// instant type it would end in NoInstantEffect.
    /// </summary>
    public static IEffect CreateAbnormalStateEffect(
        Unit master, Unit? triggerForPassive, List<Unit> targets, int duration, SkillsTemplate skillTemplate, SkillsEffectsAbnormalStateTemplate template) =>
        new AbnormalStateEffect(master, targets, skillTemplate, template, duration);

    /// <param name="position">The free cell that the skill found; only traps are laid on one.</param>
    public static IEffect? CreateInstantEffect(
        Unit master, Unit? triggerForPassive, List<Unit> targets, SkillsTemplate skillTemplate, SkillsEffectsInstantTemplate template, Position? position) =>
        template.Type switch
        {
            InstantType.Move => new MoveEffect(master, targets, template),
            InstantType.Flash => new FlashEffect(master, targets, template),
            InstantType.Teleport => new TeleportEffect(master, targets, template),
            InstantType.DispelAllBad => new DispelAllBadEffect(master, targets, template),
            InstantType.Pull => new PullEffect(master, targets, template),
            InstantType.Push => new PushEffect(master, targets, template),
            InstantType.Revive => new ReviveEffect(master, targets, template),
            InstantType.Heal => new HealEffect(master, targets, template),
            InstantType.MoveLeft => new MoveLeftEffect(master, targets, template),
            InstantType.MoveRight => new MoveRightEffect(master, targets, template),
            InstantType.Assassinate => new AssassinateEffect(master, targets, template),
            InstantType.DispelAllGood => new DispelAllGoodEffect(master, targets, template),
            InstantType.DispelOneBad => new DispelOneBadEffect(master, targets, template),
            InstantType.DispelOneGood => new DispelOneGoodEffect(master, targets, template),
            InstantType.MoveBack => new MoveBackEffect(master, targets, template),
            InstantType.ReduceCooltime => new ReduceCooltimeEffect(master, targets, template),
            InstantType.MoveToNearestAlly => new MoveToNearestAllyEffect(master, targets, template),
            InstantType.ChangePositionWithFastestAlly => new ChangePositionWithFastestAllyEffect(master, targets, template),
            InstantType.IncreaseActionGauge => new IncreaseActionGaugeEffect(master, targets, template),
            InstantType.DispelAll => new DispelAllEffect(master, targets, template),
            InstantType.MoveToNearestEnemy => new MoveToNearestEnemyEffect(master, targets, template),
            InstantType.IncreaseNextAttackRange => new IncreaseNextAttackRangeEffect(master, targets, template),
            InstantType.GiveAdditionalTurn => new GiveAdditionalTurnEffect(master, targets, template),
            InstantType.SetHpTo1 => new SetHpTo1Effect(master, targets, template),
            InstantType.DispelAllGoodAndAdd3Bad => new DispelAllGoodAndAdd3BadEffect(master, targets, template, skillTemplate),
            InstantType.DispelAllBadAndAdd3Good => new DispelAllBadAndAdd3GoodEffect(master, targets, template, skillTemplate),
            InstantType.IncreaseMAttackByEffectHit => new IncreaseMAttackByEffectHitEffect(master, targets, template),
            InstantType.IncreaseHpByEffectResistance => new IncreaseHpByEffectResistanceEffect(master, targets, template),
            InstantType.Blocking => new BlockingEffect(master, targets, template),
            InstantType.DecreaseGold => new DecreaseGoldEffect(master, targets, template),
            InstantType.IncreaseDefenceByGold => new DefenceBonusFromGoldEffect(master, targets, template),
            InstantType.SaveGoldByAttack => new SaveRateFromGoldAttackEffect(master, targets, template),
            InstantType.ReduceRefreshCost => new ReduceRefreshCostPercentageEffect(master, targets, template),
            InstantType.IncreaseMonsterDropGold => new IncreaseMonsterDropGoldEffect(master, targets, template),
            InstantType.IncreaseStartGold => new IncreaseStartGoldEffect(master, targets, template),
            InstantType.ReduceSpecialTradeCost => new ReduceSpecialTradeEffect(master, targets, template),
            InstantType.GiveWishItem => new GiveFirstWishEffect(master, targets, template),
            InstantType.CreateTrap => new CreateTrapEffect(master, position, skillTemplate, template),
            InstantType.Summon => new SummonEffect(master, targets, template),
            InstantType.SummonSelf => new SummonSelfEffect(master, targets, template),
            InstantType.RemoveTrap => new RemoveTrapEffect(master, template),
            InstantType.RemoveTrapByStep => new RemoveTrapOnVornEffect(master, template),
            InstantType.TakeAdditionalTurns => new SetAdditionalTurnEffect(master, template),
            InstantType.LongCoolFirst => new LongCooltimeFirstEffect(master, targets, template),
            InstantType.MoveAllAlliesToMe => new MoveAllAlliesToMeEffect(master, targets, template),
            InstantType.MoveIfPossible => new MoveIfPossibleEffect(master, targets, template),
            _ => NoInstantEffect(template), // hiding, for one, is an abnormal state
        };

    /// <summary>
    /// Gives the switch above an arm that both logs and yields null, which a plain expression
    /// couldn't do. An instant type without its own arm lands here. In PassiveSkill the null makes
    /// InvokeEffect return false: no events are raised, OnEffectEnded isn't reached, and an effect
    /// that may fire only once stays unspent.
    /// </summary>
    private static IEffect? NoInstantEffect(SkillsEffectsInstantTemplate template)
    {
        // The entry names the instant type but not the skill, since only the effect's record is
        // passed in. CreateEffect, by contrast, returns null for an unknown kind of row without
        // logging.
        Log.AssertAndError($"invalid template type {template.Type}");
        return null;
    }

    /// <summary>The effect that a row of this skill's effect table describes, or none when the row names no known kind.</summary>
    protected IEffect? CreateEffect(ISkillEffect row, Unit? triggerForPassive, List<Unit> targets, Position? freeCell) => row.Type() switch
    {
        SkillEffectType.Damage => CreateDamageEffect(master, triggerForPassive, targets, Template, row.GetDamageTemplate()!),
        SkillEffectType.Buff => CreateBuffEffect(master, triggerForPassive, targets, row.GetDuration(), Template, row.GetBuffTemplate()!),
        SkillEffectType.AbnormalState =>
            CreateAbnormalStateEffect(master, triggerForPassive, targets, row.GetDuration(), Template, row.GetAbnormalStateTemplate()!),
        SkillEffectType.Instant => CreateInstantEffect(master, triggerForPassive, targets, Template, row.GetInstantTemplate()!, freeCell),
        _ => null,
    };
}
