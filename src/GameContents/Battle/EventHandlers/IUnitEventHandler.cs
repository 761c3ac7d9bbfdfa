/*
 * Sets out how a unit reports to its listener: Process overloads told apart by event type, an
 * owner, and three yes-or-no queries. The overload is fixed at compile time, so the caller needs
 * the concrete event type in hand. No member has a default body, so a new overload here also needs
 * a body in each implementing class.
 */
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;

namespace GameContents.Battle.EventHandlers;

/// <summary>Hears everything that happens to one unit.</summary>
public interface IUnitEventHandler
{
    Unit GetOwner();

    /// <summary>
    /// Has to come before GetOwner is used: DummyUnitEventHandler, for one, holds null until then.
    /// </summary>
    void SetOwner(Unit owner);

    void Process(DamageEvent e);

    void Process(DieEvent e);

    void Process(HealEvent e);

    void Process(RecoverHpEvent e);

    void Process(ReviveEvent e);

    void Process(DecreaseHpEvent e);

    void Process(AddAbnormalStateEvent e);

    void Process(RemoveAbnormalStateEvent e);

    void Process(AddBuffEvent e);

    void Process(RemoveBuffEvent e);

    void Process(ExitEvent e);

    void Process(ReflectDamageEvent e);

    void Process(ProtectEvent e);

    /// <summary>
    /// BattleEvent.IsRecordableEvent accepts the starts of skills and skill effects, active and
    /// passive, but not their ends; turns are accepted at both.
    /// </summary>
    void Process(StartSkillEffectEvent e);

    void Process(EndSkillEffectEvent e);

    void Process(EndPassiveSkillEffectEvent e);

    void Process(StartSkillEvent e);

    void Process(EndSkillEvent e);

    void Process(StartPassiveSkillEffectEvent e);

    void Process(StartPassiveSkillEvent e);

    void Process(ChangeTargetEvent e);

    void Process(MoveEvent e);

    void Process(MoveImmediatelyEvent e);

    void Process(AssassinateEvent e);

    void Process(EquipItemEvent e);

    void Process(UnequipItemEvent e);

    void Process(SellItemEvent e);

    void Process(SellItemInWarehouseEvent e);

    void Process(AcquireItemEvent e);

    void Process(RefreshShopEvent e);

    void Process(ExpIncreasedEvent e);

    void Process(LevelUpEvent e);

    void Process(CombineItemEvent e);

    void Process(RefreshSkillEvent e);

    void Process(RefreshGoldEvent e);

    void Process(DropGoldEvent e);

    void Process(DropItemEvent e);

    void Process(SynchronizeRefreshedShopItemsEvent e);

    void Process(StartTurnEvent e);

    void Process(EndTurnEvent e);

    void Process(DesiredItemEvent e);

    void Process(EffectResistanceEvent e);

    void Process(AskSkillLevelUpEvent e);

    void Process(EndPassiveSkillEvent e);

    void Process(ExchangeItemEvent e);

    void Process(ReduceAllSkillsCooltimeEvent e);

    void Process(ExchangeItemIndexInInventoryEvent e);

    void Process(ExchangeItemIndexInWarehouseEvent e);

    void Process(TrapCreatedEvent e);

    void Process(TrapDestroyedEvent e);

    /// <summary>
    /// The queries take no event, so an implementation can answer only from what it has kept; the
    /// dummy keeps nothing.
    /// </summary>
    bool CheckCharacterKilled();

    bool IsItemEventInvoked();

    bool IsAcquireSkillEventInvoked();
}
