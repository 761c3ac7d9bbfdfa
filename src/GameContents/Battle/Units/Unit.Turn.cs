/*
 * Runs a unit's turn from start to end and keeps the action gauge that decides when the next one
 * comes. DoActionsOnTurn clears the flags of the last turn, takes the speed, lets the unit act
 * through Act and UseSkill, and closes with OnMyTurnEnded, which empties the gauge, applies damage
 * over time, ticks states down and settles whether another turn follows at once. Skills live in
 * characterSkillSet, buffs and abnormal states in their holders; random draws go to the battle, so
 * their number and order matter to everybody in it.
 */
using ClientDataContainer;
using GameContents.Battle.ContinuousStates;
using GameContents.Battle.Effects;
using GameContents.Battle.Events;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Skills;
using MorvelUtils.Log;

namespace GameContents.Battle.Units;

// The unit's own turn, its action gauge and its skills.
public partial class Unit
{
    /// <summary>The race counts with the speed that the unit had at the start of its last turn.</summary>
    private int previousTurnSpeed;

    /// <summary>
    /// Set when an Attack passive is invoked on this unit, and cleared at the start of its turn. It
    /// decides whether the TurnEndOfNotUsedDamageSkill passives run.
    /// </summary>
    private bool usedDamageSkillAtThisTurn;
    private bool achieveNextTurnImmediate;
    /// <summary>
    /// Turns still owed to the unit; EarnNextTurn uses up one at each turn's end.
    /// </summary>
    private int additionalTurns;
    private int continuousStateIndex;
    private readonly List<Unit> preEffectTargets = [];

    /// <summary>
    /// A dead unit leaves before the try block, so OnMyTurnEnded does not run for it and its gauge
    /// stays as it is.
    /// </summary>
    public void DoActionsOnTurn()
    {
        ResetAchieveNextTurnImmediate();
        // Taken before anything acts, so a speed buff gained during this turn fills the gauge
        // faster only after the unit's next turn has begun.
        previousTurnSpeed = GetSpeed();
        if (IsDead())
            return;

        // The turn also ends for a unit that cannot act. Otherwise its gauge would stay full, and
        // the state that holds it would never tick down.
        try
        {
            if (!IsActionDisabled())
                Act();
        }
        finally
        {
            OnMyTurnEnded();
        }
    }

    private void Act()
    {
        characterSkillSet.InvokePassiveSkills(this, this, PassiveActionType.TurnStart);
        // Comes after the TurnStart passives, so IsPreviousTurnTakenUnit still answers for the
        // earlier unit while they run.
        battle.SetPreviousTurnTakenUnit(this);
        // The selector may find nothing to use; the turn then passes without a skill.
        if (battle.AISkillSelector.GetUnitActionAtCurrentTurn(this, characterSkillSet.AllActiveSkills) is { } skill)
            UseSkill(skill);
    }

    public void UseSkill(ActiveSkill activeSkill)
    {
        // Targets kept by an earlier skill must not carry over into this one.
        preEffectTargets.Clear();
        // Looked up once, so the start and end events carry the same index; the battle event index
        // is read afresh for each. A skill outside the list gives -1.
        var skillIndex = characterSkillSet.AllActiveSkills.IndexOf(activeSkill);
        Raise(
            new StartSkillEvent(new SkillInfo(activeSkill.GetTemplateId()), skillIndex, battle.GetBattleEventIndex(), battle.CurrentTurn),
            static (e, handler) => handler.Process(e));
        activeSkill.Start(adjustCoolTime: true, SkillDamageType.ActiveAttackSkill);
        Raise(
            new EndSkillEvent(new SkillInfo(activeSkill.GetTemplateId()), skillIndex, battle.GetBattleEventIndex(), battle.CurrentTurn),
            static (e, handler) => handler.Process(e));
    }

    /// <summary>
    /// The order matters. The gauge is emptied first, so this happens even if damage over time
    /// kills the unit. That damage comes before the ticks, so a state in its last turn still hurts.
    /// A unit killed by it gets no ticks, no passives and no further turn.
    /// </summary>
    public void OnMyTurnEnded()
    {
        InitializeActionGaugeByTurn();
        if (AdjustDotAndCheckKilled())
            return;

        ProcessRemoveAbnormalStateResult(abnormalStateHolder.DecreaseTick());
        buffHolder.DecreaseTick();
        characterSkillSet.OnTurnEnded();
        characterSkillSet.InvokePassiveSkills(this, this, PassiveActionType.TurnEnd);
        if (!usedDamageSkillAtThisTurn)
            characterSkillSet.InvokePassiveSkills(this, this, PassiveActionType.TurnEndOfNotUsedDamageSkill);
        EarnNextTurn();
    }

    private void EarnNextTurn()
    {
        // An owed turn is used before the Wood set is asked, and no number is drawn for it. With 2
        // owed turns, two turn ends set the flag and leave 1 and then 0; the third falls through
        // to the set.
        if (additionalTurns >= 1)
        {
            achieveNextTurnImmediate = true;
            additionalTurns--;
            return;
        }

        var wood = ItemInfo.GetMaterialSetInfo(MaterialType.Wood);
        // The level is tested first, so a unit without the set draws nothing. Swapping the two
        // conditions would shift the battle's random stream.
        if (wood.Level >= 1 && battle.GetRandomPercentage(RandomGeneratorUsedReason.AdditionalTurn) < wood.Value1)
            achieveNextTurnImmediate = true;
    }

    /// <summary>The end of anybody's turn.</summary>
    public void ProcessActionsOfTurnEnded() => ProcessDroppedItems();

    /// <summary>
    /// All three run, with no check for death in between; only the final state is reported.
    /// </summary>
    public bool AdjustDotAndCheckKilled()
    {
        PoisonHp();
        BurnHp();
        BleedHp();
        return IsDead();
    }

    public void PoisonHp() => DamageOverTime(abnormalStateHolder.GetPoisonHpAndInvoker(GetMaxHp()), SkillDamageType.Poison);

    public void BurnHp() => DamageOverTime(abnormalStateHolder.GetBurnDamageAndInvoker(GetMaxHp()), SkillDamageType.Burn);

    public void BleedHp() => DamageOverTime(abnormalStateHolder.GetBleedDamageAndInvoker(GetMaxHp()), SkillDamageType.Bleed);

    private void DamageOverTime((Unit? Invoker, int Damage) dot, SkillDamageType type)
    {
        // A dot of 0 raises no damage at all. Without a known invoker the unit counts as its own
        // attacker.
        if (dot.Damage != 0)
            Damage(dot.Invoker ?? this, new DamageSet(dot.Damage, 0, type, DamageType.Physical, null, false, DamageEffect.AdditionalHitType.None));
    }

    public bool GetAchieveNextTurnImmediate() => achieveNextTurnImmediate;

    /// <summary>
    /// Clears the damage skill flag as well, so calling it in the middle of a turn would make the
    /// unit look as if it had not attacked.
    /// </summary>
    public void ResetAchieveNextTurnImmediate()
    {
        usedDamageSkillAtThisTurn = false;
        achieveNextTurnImmediate = false;
    }

    /// <param name="elapsedTime">Milliseconds of battle time.</param>
    public double IncreaseAndGetActionGauge(double elapsedTime)
    {
        // Speed is gauge per second and time is in milliseconds: speed 120 over 500 ms adds 60,
        // with the gauge full at 100. A dead unit gains nothing and returns the gauge it had.
        if (!IsDead())
            stats.ActionGauge.Modify(previousTurnSpeed * elapsedTime / 1000);
        return stats.ActionGauge.GetCurrent();
    }

    /// <summary>
    /// Only a forecast; nothing is stored, and the sum is not limited to the maximum here: 80 with
    /// speed 120 and 500 ms gives 140.
    /// </summary>
    public double GetExpectedNextActionGauge(double timeToElapse) => stats.ActionGauge.GetCurrent() + previousTurnSpeed * timeToElapse / 1000;

    public void ChangeActionGauge(double changed)
    {
        if (!IsDead())
            stats.ActionGauge.Modify(changed);
    }

    public double GetCurrentActionGauge() => stats.ActionGauge.GetCurrent();

    public double GetMaxActionGauge() => stats.ActionGauge.Max();

    public void InitializeActionGaugeByTurn() => stats.ActionGauge.Set(0);

    public bool IsPreviousTurnTakenUnit() => battle.IsPreviousTurnTakenUnit(this);

    public void InvokePassiveSkills(Unit trigger, Unit triggered, PassiveActionType type)
    {
        // Noted before the passives run, so they already see the turn as one with an attack.
        if (type == PassiveActionType.Attack)
            usedDamageSkillAtThisTurn = true;
        characterSkillSet.InvokePassiveSkills(trigger, triggered, type);
    }

    public void InvokeMyTeamPassiveSkills(Unit trigger, Unit triggered, PassiveActionType type) => party.InvokePassiveSkills(trigger, triggered, type);

    /// <summary>The skill's place in the hero's own list, by which motions and effects are chosen.</summary>
    public int GetFightSkillIndex(string templateStringId)
    {
        // For a clan dungeon monster this is the list of the monster's own template, otherwise
        // that of the character. An unknown id is logged and gives the index just past the end.
        var skills = templateUnitSkill.Skills;
        var index = skills.FindIndex(skill => skill.StringId == templateStringId);
        if (index >= 0)
            return index;

        Log.AssertAndError($"cannot find fight skill {templateStringId}");
        return skills.Count;
    }

    public int GetActiveSkillIndex(ActiveSkill skill)
    {
        // Compares template ids, not instances, so another instance of the same skill is found
        // too. A failed search gives the count, for which GetSkillName returns an empty name.
        var index = characterSkillSet.AllActiveSkills.FindIndex(active => active.GetTemplateId() == skill.GetTemplateId());
        if (index >= 0)
            return index;

        Log.AssertAndError($"cannot find skill {skill.GetTemplateStringId()}");
        return characterSkillSet.AllActiveSkills.Count;
    }

    public string GetSkillName(int activeIndex) =>
        activeIndex >= 0 && activeIndex < characterSkillSet.AllActiveSkills.Count
            ? characterSkillSet.AllActiveSkills[activeIndex].GetTemplateStringId()
            : "";

    public Skill? GetSkillById(int id) => characterSkillSet.GetSkillById(id);

    public List<Skill> GetAllSkills() => characterSkillSet.GetAllSkills();

    public List<ActiveSkill> GetActiveSkills() => characterSkillSet.AllActiveSkills;

    public SkillSet GetProperSkillSet() => characterSkillSet;

    /// <summary>
    /// Empty and invalid entries are left out, so a position in the result can differ from the
    /// position in the template.
    /// </summary>
    public static List<SkillsTemplate> GetSkillsByTemplate(CharactersTemplate template) =>
        template.Skills.FindAll(static skill => skill is not null && !skill.IsInvalid());

    public List<Buff> GetBuffs() => buffHolder.GetBuffs();

    public List<AbnormalState> GetAbnormalStates() => abnormalStateHolder.GetAbnormalStates();

    /// <summary>In the order in which they came.</summary>
    public IEnumerable<ContinuousState> GetContinuousStates() =>
        GetBuffs().Concat<ContinuousState>(GetAbnormalStates()).OrderBy(static state => state.id);

    public bool IsOnBuffState(BuffStatType type) => GetBuffs().Exists(buff => buff.StatType == type);

    public bool IsActionDisabled() => abnormalStateHolder.IsActionDisabled();

    public bool IsRestricted() => IsOnAbnormalState(AbnormalStateType.Restrict);

    /// <summary>The number of the next state that this unit causes.</summary>
    public int GetContinuousStateIndex() => continuousStateIndex++;

    /// <summary>
    /// Hands out the unit's own list; its content changes with the next UseSkill or
    /// SetPreEffectTargets.
    /// </summary>
    public List<Unit> GetPreEffectTargets() => preEffectTargets;

    /// <summary>Keeps the units, not the list.</summary>
    public void SetPreEffectTargets(List<Unit> targets)
    {
        preEffectTargets.Clear();
        preEffectTargets.AddRange(targets);
    }

    /// <summary>
    /// Whether the passive skill that replaces a move acted instead. It is tried once for every passive skill of the unit, and
    /// each try may draw.
    /// </summary>
    public bool GetOverridedMove()
    {
        for (var i = 0; i < characterSkillSet.PassiveSkills.Count; i++)
        {
            if (characterSkillSet.MoveSkillOverride is { } replacement && replacement.Invoke(this, this, PassiveActionType.MoveOverrided))
                return true;
        }

        return false;
    }

    public bool IsHighCoolSkillFirst()
    {
        if (battle.IsHighCoolFirst())
            return true;

        // One unit with the flag is enough for its whole party, dead or alive.
        foreach (var unit in party.Units)
        {
            if (unit.longCooltimeFirst)
                return true;
        }

        return false;
    }

    /// <summary>An active skill has run its course.</summary>
    public virtual void OnSkillEnded(ActiveSkill skill)
    {
    }

    /// <summary>
    /// Draws from the battle's shared stream, so an extra call changes the later results of all
    /// units.
    /// </summary>
    public int GetRandomPercentage(RandomGeneratorUsedReason reason) => battle.GetRandomPercentage(reason);

    public int GetRandom(int max, RandomGeneratorUsedReason reason) => battle.GetRandom(max, reason);

    public int GetRandom(int min, int max, RandomGeneratorUsedReason reason) => battle.GetRandom(min, max, reason);

    public List<T> GetSomeOfCandidates<T>(int pickCount, List<T> candidates, RandomGeneratorUsedReason reason) =>
        battle.GetSomeOfCandidates(pickCount, candidates, reason);
}
