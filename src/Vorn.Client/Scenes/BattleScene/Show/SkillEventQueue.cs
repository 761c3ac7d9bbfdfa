using ClientDataContainer;
using GameContents.Battle.Events;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;
using MorvelUtils.Log;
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

    /// <summary>Takes all events of a kind out of the turn, in their order.</summary>
    public List<SkillEvent> FindSkillEvent<T>(int turn, Predicate<SkillEvent>? fits = null) where T : BattleEvent
    {
        var found = new List<SkillEvent>();
        foreach (var record in skillEvents)
        {
            if (record.BattleEvent.Turn != turn)
                continue;
            if (record.BattleEvent is T && fits?.Invoke(record) != false)
                found.Add(record);
            if (record.BattleEvent is EndTurnEvent)
                break;
        }

        skillEvents.RemoveAll(found.Contains);
        return found;
    }

    /// <summary>Takes out the turn's first event that fits; none when the end comes first.</summary>
    private SkillEvent? TakeFirst(int turn, Predicate<BattleEvent> fits, Predicate<BattleEvent> isEnd)
    {
        var index = skillEvents.FindIndex(record => record.BattleEvent.Turn == turn && (fits(record.BattleEvent) || isEnd(record.BattleEvent)));
        if (index < 0 || !fits(skillEvents[index].BattleEvent))
            return null;

        var found = skillEvents[index];
        skillEvents.RemoveAt(index);
        return found;
    }

    public SkillEvent? FindFirstMoveEvent(int turn) => TakeFirst(turn, static battleEvent => battleEvent is MoveEvent, static battleEvent => battleEvent is EndTurnEvent);

    /// <summary>The turn's next move by force, or how somebody withstood it.</summary>
    public SkillEvent? FindFirstImmediatelyMoveEvent(int turn, bool isPassive)
    {
        // Passive skills that answer the first move stand before the second one. What they do is theirs.
        var answers = 0;
        var found = TakeFirst(
            turn,
            battleEvent => answers == 0 && battleEvent is MoveImmediatelyEvent or EffectResistanceEvent,
            battleEvent =>
            {
                if (battleEvent is StartPassiveSkillEvent)
                    answers++;
                else if (battleEvent is EndPassiveSkillEvent && answers > 0)
                    answers--;
                else
                    return battleEvent is EndTurnEvent || (isPassive ? battleEvent is EndPassiveSkillEvent : battleEvent is EndSkillEvent);
                return false;
            });
        if (found is null)
            Log.Debug("Not Found MoveImmediatelyEvent!");
        return found;
    }

    public SkillEvent? FindFirstAddAbnormalStateEvent(int turn, SkillsEffectsAbnormalStateTemplate effect) => TakeFirst(
        turn,
        battleEvent => battleEvent switch
        {
            AddAbnormalStateEvent added => added.AbnormalState.Type() == effect.Type,
            EffectResistanceEvent resisted => resisted.Effect.GetTemplateName() == effect.StringId,
            _ => false,
        },
        static battleEvent => battleEvent is EndTurnEvent);

    public List<SkillEvent> FindStartPassiveSkillEffectEvent(int turn)
    {
        var found = new List<SkillEvent>();
        foreach (var record in skillEvents)
        {
            if (record.BattleEvent.Turn != turn)
                continue;
            if (record.BattleEvent is EndPassiveSkillEvent)
                break;
            if (record.BattleEvent is StartPassiveSkillEffectEvent)
                found.Add(record);
        }

        skillEvents.RemoveAll(found.Contains);
        return found;
    }

    /// <summary>The first event that fits and belongs to the skill. It stays in the queue.</summary>
    public SkillEvent? FindOfSkill(int turn, bool isPassive, Predicate<BattleEvent> fits)
    {
        foreach (var record in skillEvents)
        {
            var battleEvent = record.BattleEvent;
            if (battleEvent.Turn != turn)
                continue;
            if (fits(battleEvent))
                return record;
            if (battleEvent is EndTurnEvent || (isPassive ? battleEvent is EndPassiveSkillEvent : battleEvent is EndSkillEvent))
                return null;
        }

        return null;
    }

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
