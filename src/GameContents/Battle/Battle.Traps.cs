/*
 * Keeps the traps laid on the cells and lets them act on units of the other side. AddTrap puts a
 * trap into Traps and hooks OnTrapRemoved to it, so the other methods end a trap through Destroy
 * rather than by touching the list. StepTraps cuts a walk short at a trap and sets it off through
 * GoOff, while OnTrapTurnExpired runs after every turn to clear those that have run out. The order
 * of Traps matters: RemoveAnyTrap takes from its front and GetStateHash reads it in sequence.
 */
using ClientDataContainer;
using GameContents.Battle.Effects;
using GameContents.Battle.Events;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Skills;
using GameContents.Battle.Units;
using MorvelUtils.Log;

namespace GameContents.Battle;

// The traps on the field.
public sealed partial class Battle
{
    private const int AnyTrapLimit = 10;

    /// <summary>Refused when the same side has one there already.</summary>
    public bool AddTrap(Unit master, SkillsTemplate skillsTemplate, TrapsTemplate trapsTemplate, Position position)
    {
        // Only the same side blocks a cell, so an ally trap and an enemy trap can share one.
        if (Traps.Exists(trap => trap.IsAlly == master.IsAlly && trap.Position.GetX() == position.GetX()))
            return false;

        var trap = new Trap(ItemPool.TakeTrapId(), master.IsAlly, trapsTemplate.Life, trapsTemplate, skillsTemplate, master, position);
        Traps.Add(trap);
        ProcessEvent(
            new TrapCreatedEvent(trap.Id, skillsTemplate.Id, trapsTemplate.Id, position, GetBattleEventIndex(), CurrentTurn),
            master.GetEventHandler(),
            static (e, handler) => handler.Process(e));
        trap.SetOnRemoved(reason => OnTrapRemoved(trap, reason));
        return true;
    }

    private void OnTrapRemoved(Trap trap, TrapDestroyedReason reason)
    {
        // The trap leaves the list before the event goes out, so a handler no longer finds it
        // there.
        Traps.Remove(trap);
        ProcessEvent(
            new TrapDestroyedEvent(trap.Id, trap.GetSkillsTemplate().Id, trap.GetTrapsTemplate().Id, reason, GetBattleEventIndex(), CurrentTurn),
            trap.GetMaster().GetEventHandler(),
            static (e, handler) => handler.Process(e));
    }

    /// <summary>A unit walks over the cells, the one it starts on included. The answer is where it really stops.</summary>
    public Position StepTraps(Unit unit, Position current, Position destination)
    {
        if (Traps.Count == 0)
            return destination;

        var first = Math.Min(current.GetX(), destination.GetX());
        var last = Math.Max(current.GetX(), destination.GetX());
        // Both ends count, whichever way the unit walks. FindAll gives a separate list, which lets
        // Destroy shrink Traps during the loop below.
        var onPath = Traps.FindAll(trap => trap.IsAlly != unit.IsAlly && trap.Position.GetX() >= first && trap.Position.GetX() <= last);
        if (onPath.Count == 0)
            return destination;

        if (unit.CanRemoveTrapByStep())
        {
            // Such a unit clears the whole path, takes no effect and walks on to its destination.
            foreach (var removed in onPath)
                removed.Destroy(TrapDestroyedReason.Removed);
            return destination;
        }

        // Only one trap goes off: the lowest cell for an ally, the highest for an enemy. An ally
        // walking from 2 to 6 over traps at 5 and 3 stops at 3, and the one at 5 stays.
        var trap = onPath[0];
        foreach (var other in onPath)
        {
            if (unit.IsAlly ? other.Position.GetX() < trap.Position.GetX() : other.Position.GetX() > trap.Position.GetX())
                trap = other;
        }

        GoOff(trap, unit);
        trap.Destroy(TrapDestroyedReason.Worked);
        return trap.Position;
    }

    private void GoOff(Trap trap, Unit victim)
    {
        var master = trap.GetMaster();
        var damage = trap.GetDamagesTemplate();
        if (!damage.IsInvalid())
            InvokeEffectOfTrap(Skill.CreateDamageEffect(master, null, [victim], trap.GetSkillsTemplate(), damage), master);

        // Damage comes first, and a victim it kills gets no abnormal state.
        if (!victim.IsDead())
        {
            InvokeEffectOfTrap(
                Skill.CreateAbnormalStateEffect(
                    master, null, [victim], trap.GetTrapAbnormalDuration(), trap.GetSkillsTemplate(), trap.GetAbnormalStateTemplate()),
                master);
        }
    }

    public void InvokeEffectOfTrap(IEffect effect, Unit trapMaster)
    {
        // Both events carry the same info, taken before the effect changes anything. Each draws
        // its index when it is built, so events raised by Invoke are numbered between them.
        var info = new EffectInfo(effect.GetTemplateName(), effect.GetTargets());
        ProcessEvent(
            new StartSkillEffectEvent(info, GetBattleEventIndex(), CurrentTurn), trapMaster.GetEventHandler(), static (e, handler) => handler.Process(e));
        effect.Invoke();
        ProcessEvent(
            new EndSkillEffectEvent(info, GetBattleEventIndex(), CurrentTurn), trapMaster.GetEventHandler(), static (e, handler) => handler.Process(e));
    }

    /// <summary>Clears traps of the other side, the oldest first.</summary>
    /// <param name="count">One more than this many go; -1 stands for ten.</param>
    public void RemoveAnyTrap(Unit remover, int count)
    {
        var limit = count == -1 ? AnyTrapLimit : count;
        var removed = new List<Trap>();
        foreach (var trap in Traps)
        {
            if (trap.IsAlly == remover.IsAlly)
                continue;

            removed.Add(trap);
            // Checked after adding: a count of 0 takes one trap, 2 takes three, and -1 up to
            // eleven.
            if (removed.Count > limit)
                break;
        }

        foreach (var trap in removed)
            trap.Destroy(TrapDestroyedReason.Removed);
    }

    public void RemoveTrap(Unit remover, Position position) =>
        Traps.Find(trap => trap.IsAlly != remover.IsAlly && trap.Position.GetX() == position.GetX())?.Destroy(TrapDestroyedReason.Removed);

    public Trap? GetTrap(int id)
    {
        if (Traps.Find(trap => trap.Id == id) is { } trap)
            return trap;

        Log.AssertAndError($"cannot find trap {id}");
        return null;
    }

    /// <summary>A trap's life is counted in turns of the whole battle.</summary>
    public void OnTrapTurnExpired()
    {
        if (Traps.Count == 0)
            return;

        // This loop runs over the live list, so OnTurnExpired must not remove a trap; the expired
        // ones go in a second pass over a copy.
        foreach (var trap in Traps)
            trap.OnTurnExpired();
        foreach (var expired in Traps.FindAll(static trap => trap.IsExpired()))
            expired.Destroy(TrapDestroyedReason.Expired);
    }
}
