using ClientDataContainer;
using GameContents.Battle.Effects;
using GameContents.Battle.Events;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;
using MorvelUtils.Log;

namespace GameContents.Battle.Skills;

/// <summary>A skill that its owner uses in its own turn: a chain of effects, each with targets and a condition of its own.</summary>
public sealed class ActiveSkill : Skill
{
    /// <summary>Fixed when the skill is made: a higher level reads other effects, never more of them.</summary>
    private readonly int effectCount;

    private int effectIndex;
    private bool isInvoked;
    private (int Level, List<DamageType> Types)? attackTypes; // computer players ask for them at every look at an item

    /// <summary>What the last use was for.</summary>
    public SkillDamageType DamageType { get; private set; }

    public ActiveSkill(SkillsTemplate template, Unit master, Battle battle, int level)
        : base(template, master, battle, level)
    {
        if (template.Type != SkillType.Active)
            Log.AssertAndErrorAndExit($"{template.Id} : invalid skill type {template.Type}");

        effectCount = template.GetActiveEffects(level)?.Count ?? 0;
        if (effectCount == 0)
            Log.AssertAndErrorAndExit($"{template.Id} : skill should have effect {template.Type} level {level}");
    }

    /// <summary>
    /// Whether the skill would find a target in a situation that allows it. The answer may draw random numbers, so when and
    /// how often it is asked is part of the battle.
    /// </summary>
    public bool CanUse(bool checkCoolTime)
    {
        if ((checkCoolTime && IsInCoolDownTurns()) || IsDisabled)
            return false;

        var effect = Template.GetActiveEffectTemplate(GetLevel(), 0);
        if (effect is null)
        {
            Log.AssertAndError("What?");
            return false;
        }

        var targets = battle.AITargetSelector.Candidates;
        battle.AITargetSelector.GetActiveEffectTargets(master, effect.Target, effect.GetDamageType(), targets, out var freeCell);
        if (effect.Target.Type == SkillTarget.EmptyEnemyVorn)
            return freeCell is not null;

        // The situation doesn't depend on the target, but every test may draw again, so each target gets its own.
        for (var i = 0; i < targets.Count; i++)
        {
            if (CheckSkillAvailable())
                return true;
        }

        return false;
    }

    public void Start(bool adjustCoolTime, SkillDamageType damageType)
    {
        if (!CanUse(adjustCoolTime))
            return;

        DamageType = damageType;
        if (adjustCoolTime)
            coolDownTurns = Template.CoolDown + 1; // the end of this very turn takes one off

        effectIndex = 0;
        InvokeEffect();
    }

    public void InvokeEffect()
    {
        if (effectIndex >= effectCount)
            Log.ErrorAndExit($"Invalid effect index {Template.StringId}");

        isInvoked = false;
        IEffect? effect = null;
        try
        {
            effect = PrepareEffect();
            if (effect is null)
                return;

            AnnounceStart(effect);
            effect.Invoke();
            isInvoked = true;
        }
        finally
        {
            effectIndex++;
            OnEffectEnded(effect);
        }
    }

    /// <summary>Finds the targets of the effect whose turn it is. None of them left means no effect, and the chain goes on.</summary>
    private IEffect? PrepareEffect()
    {
        var row = Template.GetActiveEffectTemplate(GetLevel(), effectIndex);
        if (row is null)
            return null;

        var targets = battle.AITargetSelector.Candidates;
        battle.AITargetSelector.GetActiveEffectTargets(master, row.Target, row.GetDamageType(), targets, out var freeCell);
        var satisfied = GetSatisfiedTargets(targets, row);
        master.SetPreEffectTargets(targets);

        if (row.Target.Type == SkillTarget.EmptyEnemyVorn)
        {
            if (freeCell is null)
            {
                Log.Info($"cannot use skill {master.Nickname}");
                return null;
            }
        }
        else if (satisfied.Count == 0)
        {
            return null;
        }

        return CreateEffect(row, null, satisfied, freeCell);
    }

    public void OnEffectEnded(IEffect? effect)
    {
        if (effect is not null && isInvoked)
            AnnounceEnd(effect);

        if (effectIndex < effectCount)
            InvokeEffect();
        else
            OnSkillEnded();
    }

    private void OnSkillEnded()
    {
        master.OnSkillEnded(this);
        master.ClearLastSkillHitType();
        master.ResetNextAttackIncreasedRange();
    }

    /// <summary>The targets for which the effect's condition holds, in their order. A condition of chance draws once for each.</summary>
    public List<Unit> GetSatisfiedTargets(List<Unit> targets, SkillsEffectsTemplate effect)
    {
        var satisfied = new List<Unit>(targets.Count);
        foreach (var target in targets)
        {
            if (EffectHelper.Instance.IsConditionSatisfied(Template, effect.Condition, master, null, target))
                satisfied.Add(target);
        }

        return satisfied;
    }

    /// <summary>The kinds of damage that the skill deals at its current level, one for each effect that deals any.</summary>
    public List<DamageType> GetSkillAttackTypes()
    {
        var level = GetLevel();
        if (attackTypes is not var (knownLevel, known) || knownLevel != level)
            attackTypes = (level, known = FindAttackTypes(level));
        return known;
    }

    private List<DamageType> FindAttackTypes(int level)
    {
        var types = new List<DamageType>();
        foreach (var effect in Template.GetActiveEffectTemplates(level) ?? [])
        {
            if (effect.DamageRef is { } damage && !damage.IsInvalid())
                types.Add(damage.Type);
        }

        return types;
    }

    public static bool IsTargetChanged(List<Unit> olds, List<Unit> news) =>
        olds.Count != news.Count || !olds.All(old => news.Any(unit => unit.GetUnitInfo().IsEqual(old.GetUnitInfo())));

    public void SetMoveSkill() => IsMoveSkill = true;

    public void SetCoolDownTicks(int coolTick) => coolDownTurns = coolTick;

    private void AnnounceStart(IEffect effect) => battle.ProcessEvent(
        new StartSkillEffectEvent(new EffectInfo(effect.GetTemplateName(), effect.GetTargets()), battle.GetBattleEventIndex(), battle.CurrentTurn),
        master.GetEventHandler(),
        static (e, handler) => handler.Process(e));

    private void AnnounceEnd(IEffect effect) => battle.ProcessEvent(
        new EndSkillEffectEvent(new EffectInfo(effect.GetTemplateName(), effect.GetTargets()), battle.GetBattleEventIndex(), battle.CurrentTurn),
        master.GetEventHandler(),
        static (e, handler) => handler.Process(e));
}
