using ClientDataContainer;
using GameContents.Battle.Events;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;
using Vorn.Client.Scenes.BattleScene.Field;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>What has happened and is still to be shown. Skills take out what belongs to them.</summary>
public sealed class SkillEventQueue
{
    private readonly List<SkillEvent> skillEvents = [];

    public int Count => skillEvents.Count;

    public IReadOnlyList<SkillEvent> Records => skillEvents;

    public void Add(SkillEvent record)
    {
        // A trap goes off before its victim is announced to have moved. It is shown when the victim has arrived.
        if (record.BattleEvent is MoveEvent or MoveImmediatelyEvent
            && skillEvents is [.., { BattleEvent: TrapDestroyedEvent { Reason: TrapDestroyedReason.Worked } } trap])
        {
            skillEvents[^1] = record;
            record = new SkillEvent(trap.UnitData, trap.BattleEvent, record.UnitData);
        }

        skillEvents.Add(record);
    }

    public SkillEvent? TakeNext()
    {
        if (skillEvents.Count == 0)
            return null;

        var record = skillEvents[0];
        skillEvents.RemoveAt(0);
        return record;
    }

    public void Remove(SkillEvent record) => skillEvents.Remove(record);

    /// <summary>The turn's events, to its end or to the one that ends what is looked at.</summary>
    private IEnumerable<SkillEvent> EventsOf(int turn, Predicate<BattleEvent>? isEnd = null)
    {
        foreach (var record in skillEvents)
        {
            if (record.BattleEvent.Turn != turn)
                continue;

            yield return record;
            if (record.BattleEvent is EndTurnEvent || isEnd?.Invoke(record.BattleEvent) == true)
                yield break;
        }
    }

    /// <summary>With what passive skills do in answer to the skill.</summary>
    private IEnumerable<SkillEvent> EventsOfSkill(int turn, bool isPassive) =>
        EventsOf(turn, isPassive ? static battleEvent => battleEvent is EndPassiveSkillEvent : static battleEvent => battleEvent is EndSkillEvent);

    /// <summary>Without what passive skills do in answer to the skill.</summary>
    private IEnumerable<SkillEvent> OwnEventsOfSkill(int turn, bool isPassive)
    {
        var answers = 0;
        foreach (var record in EventsOf(turn))
        {
            if (record.BattleEvent is StartPassiveSkillEvent)
                answers++;
            else if (record.BattleEvent is EndPassiveSkillEvent && answers > 0)
                answers--;
            else if (isPassive ? record.BattleEvent is EndPassiveSkillEvent : record.BattleEvent is EndSkillEvent)
                yield break;
            else if (answers == 0)
                yield return record;
        }
    }

    private List<SkillEvent> Take(IEnumerable<SkillEvent> records)
    {
        var taken = records.ToList();
        skillEvents.RemoveAll(taken.Contains);
        return taken;
    }

    private SkillEvent? TakeFirst(IEnumerable<SkillEvent> records, Predicate<BattleEvent> fits) =>
        Take(records.Where(record => fits(record.BattleEvent)).Take(1)).FirstOrDefault();

    /// <summary>Takes all events of a kind out of the turn, in their order.</summary>
    public List<SkillEvent> FindSkillEvent<T>(int turn, Predicate<SkillEvent>? fits = null) where T : BattleEvent =>
        Take(EventsOf(turn).Where(record => record.BattleEvent is T && fits?.Invoke(record) != false));

    public List<SkillEvent> FindStartPassiveSkillEffectEvent(int turn) =>
        Take(EventsOfSkill(turn, isPassive: true).Where(static record => record.BattleEvent is StartPassiveSkillEffectEvent));

    public SkillEvent? FindFirstMoveEvent(int turn) => TakeFirst(EventsOf(turn), static battleEvent => battleEvent is MoveEvent);

    /// <summary>The skill's next move by force, or how somebody withstood it. Moves in answer to it stand before the second one.</summary>
    public SkillEvent? FindFirstImmediatelyMoveEvent(int turn, bool isPassive) =>
        TakeFirst(OwnEventsOfSkill(turn, isPassive), static battleEvent => battleEvent is MoveImmediatelyEvent or EffectResistanceEvent);

    public SkillEvent? FindFirstAddAbnormalStateEvent(int turn, SkillsEffectsAbnormalStateTemplate effect) => TakeFirst(EventsOf(turn), battleEvent => battleEvent switch
    {
        AddAbnormalStateEvent added => added.AbnormalState.Type() == effect.Type,
        EffectResistanceEvent resisted => resisted.Effect.GetTemplateName() == effect.StringId,
        _ => false,
    });

    /// <summary>Takes out the first event that fits and belongs to the skill.</summary>
    public SkillEvent? FindOfSkill(int turn, bool isPassive, Predicate<BattleEvent> fits) => TakeFirst(EventsOfSkill(turn, isPassive), fits);

    /// <summary>Of all that is still to happen to the unit's health, its death comes first.</summary>
    public bool IsNextDeath(UnitData unitData) =>
        skillEvents.Find(record => record.UnitData == unitData && record.BattleEvent is DieEvent or DamageEvent or HealEvent or ReviveEvent)?.BattleEvent is DieEvent;

    /// <summary>Marks whom the skill's first effect is aimed at. What passive skills do meanwhile doesn't count.</summary>
    public void FindTargetSkillEvent(int turn, UnitData caster)
    {
        var isInPassive = false;
        foreach (var record in skillEvents)
        {
            if (record.BattleEvent.Turn != turn)
                continue;

            if (record.BattleEvent is StartPassiveSkillEffectEvent)
                isInPassive = true;
            else if (record.BattleEvent is EndPassiveSkillEffectEvent)
                isInPassive = false;
            if (isInPassive)
                continue;

            if (record.BattleEvent is DamageEvent or AddAbnormalStateEvent or AddBuffEvent)
                record.UnitData!.GetUnitHandler().SetTarget(true, record.BattleEvent is not DamageEvent && record.UnitData.Unit.IsAlly == caster.Unit.IsAlly);
            else if (record.BattleEvent is EndSkillEvent or EndSkillEffectEvent)
                return;
        }
    }
}
