/*
 * Ignores unit events, so that a unit can report to a handler without asking whether anybody
 * listens. The Process overloads are virtual with empty bodies, and a subclass overrides just
 * those it needs. The owner is the only state: SetOwner has to run before GetOwner gives anything
 * useful. The three queries at the end answer false and are not virtual.
 */
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;

namespace GameContents.Battle.EventHandlers;

/// <summary>For units that nobody watches.</summary>
public class DummyUnitEventHandler : IUnitEventHandler
{
    private Unit owner = null!; // the unit takes possession while it is built

    public Unit GetOwner() => owner;

    /// <summary>
    /// The parameter hides the field, so "this." is needed to reach it. A second call replaces the
    /// owner.
    /// </summary>
    public void SetOwner(Unit owner) => this.owner = owner;

    /// <summary>
    /// Overloads are chosen at compile time from the argument's declared type. There is none for
    /// the base class BattleEvent, so a caller that holds just a BattleEvent has to find its
    /// concrete type first.
    /// </summary>
    public virtual void Process(DamageEvent e)
    {
    }

    public virtual void Process(DieEvent e)
    {
    }

    public virtual void Process(HealEvent e)
    {
    }

    /// <summary>
    /// HealEvent and RecoverHpEvent are unrelated classes, so a subclass that overrides one of the
    /// two overloads still ignores the other event.
    /// </summary>
    public virtual void Process(RecoverHpEvent e)
    {
    }

    public virtual void Process(ReviveEvent e)
    {
    }

    public virtual void Process(DecreaseHpEvent e)
    {
    }

    public virtual void Process(AddAbnormalStateEvent e)
    {
    }

    public virtual void Process(RemoveAbnormalStateEvent e)
    {
    }

    public virtual void Process(AddBuffEvent e)
    {
    }

    public virtual void Process(RemoveBuffEvent e)
    {
    }

    public virtual void Process(ExitEvent e)
    {
    }

    public virtual void Process(ReflectDamageEvent e)
    {
    }

    public virtual void Process(ProtectEvent e)
    {
    }

    public virtual void Process(StartSkillEffectEvent e)
    {
    }

    public virtual void Process(EndSkillEffectEvent e)
    {
    }

    public virtual void Process(EndPassiveSkillEffectEvent e)
    {
    }

    public virtual void Process(StartSkillEvent e)
    {
    }

    public virtual void Process(EndSkillEvent e)
    {
    }

    public virtual void Process(StartPassiveSkillEffectEvent e)
    {
    }

    public virtual void Process(StartPassiveSkillEvent e)
    {
    }

    public virtual void Process(ChangeTargetEvent e)
    {
    }

    public virtual void Process(MoveEvent e)
    {
    }

    /// <summary>
    /// A subclass that follows the unit's position needs this overload as well as the one for
    /// MoveEvent, since neither calls the other.
    /// </summary>
    public virtual void Process(MoveImmediatelyEvent e)
    {
    }

    public virtual void Process(AssassinateEvent e)
    {
    }

    public virtual void Process(EquipItemEvent e)
    {
    }

    public virtual void Process(UnequipItemEvent e)
    {
    }

    public virtual void Process(SellItemEvent e)
    {
    }

    public virtual void Process(SellItemInWarehouseEvent e)
    {
    }

    public virtual void Process(AcquireItemEvent e)
    {
    }

    public virtual void Process(RefreshShopEvent e)
    {
    }

    public virtual void Process(ExpIncreasedEvent e)
    {
    }

    public virtual void Process(LevelUpEvent e)
    {
    }

    public virtual void Process(CombineItemEvent e)
    {
    }

    public virtual void Process(RefreshSkillEvent e)
    {
    }

    public virtual void Process(RefreshGoldEvent e)
    {
    }

    public virtual void Process(DropGoldEvent e)
    {
    }

    public virtual void Process(DropItemEvent e)
    {
    }

    public virtual void Process(SynchronizeRefreshedShopItemsEvent e)
    {
    }

    public virtual void Process(StartTurnEvent e)
    {
    }

    public virtual void Process(EndTurnEvent e)
    {
    }

    public virtual void Process(DesiredItemEvent e)
    {
    }

    public virtual void Process(EffectResistanceEvent e)
    {
    }

    public virtual void Process(AskSkillLevelUpEvent e)
    {
    }

    public virtual void Process(EndPassiveSkillEvent e)
    {
    }

    public virtual void Process(ExchangeItemEvent e)
    {
    }

    public virtual void Process(ReduceAllSkillsCooltimeEvent e)
    {
    }

    public virtual void Process(ExchangeItemIndexInInventoryEvent e)
    {
    }

    public virtual void Process(ExchangeItemIndexInWarehouseEvent e)
    {
    }

    public virtual void Process(TrapCreatedEvent e)
    {
    }

    public virtual void Process(TrapDestroyedEvent e)
    {
    }

    /// <summary>
    /// Stays false even after a DieEvent has come in, because no Process overload here keeps
    /// anything.
    /// </summary>
    public bool CheckCharacterKilled() => false;

    /// <summary>
    /// A subclass that hides this with a new method is still answered with false through the
    /// interface, unless it names IUnitEventHandler again in its own declaration.
    /// </summary>
    public bool IsItemEventInvoked() => false;

    public bool IsAcquireSkillEventInvoked() => false;
}
