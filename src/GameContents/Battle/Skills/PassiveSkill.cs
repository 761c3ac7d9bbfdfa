using ClientDataContainer;
using GameContents.Battle.Events;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;

namespace GameContents.Battle.Skills;

/// <summary>A skill that nobody chooses: its effects answer what happens in the battle.</summary>
public sealed class PassiveSkill : Skill
{
    private readonly List<PassiveSkillEffectHolder> effectHolders = [];

    /// <summary>
    /// The triggers that some level of the skill answers to, one bit each. The battle raises dozens of triggers a turn for
    /// every unit, and almost all of them end here.
    /// </summary>
    private readonly uint answeredActions;

    public PassiveSkill(SkillsTemplate template, Unit master, Battle characterBattle, int level)
        : base(template, master, characterBattle, level)
    {
        var effectCount = template.GetPassiveEffectTemplates(level)?.Count ?? 0;
        for (var i = 0; i < effectCount; i++)
            effectHolders.Add(new PassiveSkillEffectHolder(template, master, i, this));

        foreach (var effects in template.PassiveEffectTemplates)
        {
            foreach (var effect in effects)
                answeredActions |= 1u << (int)effect.Action;
        }
    }

    /// <summary>Fires every effect that answers to the trigger. True when at least one did.</summary>
    public bool Invoke(Unit trigger, Unit triggered, PassiveActionType actionType)
    {
        if ((answeredActions & (1u << (int)actionType)) == 0)
            return false;

        var started = false;
        foreach (var holder in effectHolders)
        {
            if (holder.Template() is { } effect && effect.Action == actionType)
                started |= InvokeEffect(trigger, triggered, holder, effect, started);
        }

        if (started)
        {
            battle.ProcessEvent(
                new EndPassiveSkillEvent(new SkillInfo(Template.Id), battle.GetBattleEventIndex(), battle.CurrentTurn),
                master.GetEventHandler(),
                static (e, handler) => handler.Process(e));
        }

        return started;
    }

    private bool InvokeEffect(
        Unit trigger, Unit triggered, PassiveSkillEffectHolder holder, SkillsPassiveEffectsTemplate row, bool started)
    {
        // Targets are looked for before anything can forbid the effect: the draws of that search belong to every trigger.
        var candidates = battle.AITargetSelector.Candidates;
        battle.AITargetSelector.GetPassiveEffectTargets(
            master, trigger, triggered, row.Target, row.GetDamageType(), row.Target.PassiveTarget, candidates, out var freeCell);

        List<Unit> targets = [];
        foreach (var candidate in candidates)
        {
            if (holder.CanInvoke(row, trigger, candidate))
                targets.Add(candidate);
        }

        // An effect on a free cell has no targets, so neither its condition nor the skill's situation is asked.
        var canFire = row.Target.Type == SkillTarget.EmptyEnemyVorn ? freeCell is not null : IsAvailableForOneOf(targets);
        if (!canFire || CreateEffect(row, trigger, targets, freeCell) is not { } effect)
            return false;

        if (!started)
        {
            battle.ProcessEvent(
                new StartPassiveSkillEvent(new SkillInfo(Template.Id), battle.GetBattleEventIndex(), battle.CurrentTurn),
                master.GetEventHandler(),
                static (e, handler) => handler.Process(e));
        }

        var info = new EffectInfo(effect.GetTemplateName(), effect.GetTargets());
        battle.ProcessEvent(
            new StartPassiveSkillEffectEvent(info, battle.GetBattleEventIndex(), battle.CurrentTurn),
            master.GetEventHandler(),
            static (e, handler) => handler.Process(e));
        effect.Invoke();
        battle.ProcessEvent(
            new EndPassiveSkillEffectEvent(info, battle.GetBattleEventIndex(), battle.CurrentTurn),
            master.GetEventHandler(),
            static (e, handler) => handler.Process(e));

        holder.OnEffectEnded();
        return true;
    }

    /// <summary>The situation doesn't depend on the target, but asking for it may draw, so each target gets its own try.</summary>
    private bool IsAvailableForOneOf(List<Unit> targets)
    {
        for (var i = 0; i < targets.Count; i++)
        {
            if (CheckSkillAvailable())
                return true;
        }

        return false;
    }

    public override void OnLevelUp() => Invoke(master, master, PassiveActionType.OnAcquired);

    /// <summary>Percent by which the owner's hits grow on a target in that state.</summary>
    public int GetPassiveSkillDamageUpByAbnormalState(AbnormalStateType type) =>
        SumOfStateValues(PassiveActionType.DamageUpOnAbnormalState, type);

    /// <summary>Percent by which the owner's hits grow while it is in that state itself.</summary>
    public int GetPassiveSkillDamageUpByMyAbnormalState(AbnormalStateType type) =>
        SumOfStateValues(PassiveActionType.DamageUpOnMyAbnormalState, type);

    private int SumOfStateValues(PassiveActionType actionType, AbnormalStateType type)
    {
        if ((answeredActions & (1u << (int)actionType)) == 0)
            return 0;

        var sum = 0;
        foreach (var holder in effectHolders)
        {
            if (holder.Template() is { } effect && effect.Action == actionType && effect.AbnormalStataRef is { } state && state.Type == type)
                sum += state.Value;
        }

        return sum;
    }

    public void ClearOnceEffectOfTurn()
    {
        foreach (var holder in effectHolders)
            holder.ClearOnceEffectOfTurn();
    }
}
