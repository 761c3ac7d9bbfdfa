/*
 * Passes battle events on to BattleManager, which keeps them together with the unit they concern.
 * In UnitEventHandler each Process overload ends in File, which adds the owner; damage and healing
 * also have their source looked up and attached. A few events do more: death and exit set flags
 * that can be asked for later, and a shop refresh is reported to the joined game.
 * BattleEventHandler does the same without an owner, except for new units. An owner has to be set
 * before events arrive if they are to be filed under a unit.
 */
using GameContents.Battle.EventHandlers;
using GameContents.Battle.Events;
using GameContents.Battle.Events.BattleEvents;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;
using Vorn.Client.Scenes.BattleScene.Field;

namespace Vorn.Client;

/// <summary>Files everything that happens to one unit in the battle session, where the battle scene finds it.</summary>
public sealed class UnitEventHandler : IUnitEventHandler
{
    private bool wasKilled;
    private bool wasExited;
    /// <summary>
    /// Stays null after the parameterless constructor until SetOwner is called. Events that come
    /// before then are filed with no unit.
    /// </summary>
    private Unit? owner;

    public UnitEventHandler()
    {
    }

    public UnitEventHandler(Unit owner) => this.owner = owner;

    /// <summary>The unit's view.</summary>
    public UnitData? OwnerDataForClient { get; private set; }

    /// <summary>
    /// Call it only once an owner is set; the null check is merely silenced for the compiler.
    /// </summary>
    public Unit GetOwner() => owner!;

    public void SetOwner(Unit owner) => this.owner = owner;

    public void SetUnitData(UnitData unitData) => OwnerDataForClient = unitData;

    /// <summary>
    /// The attacker is given only as a side and an index, so the overload with a source turns it
    /// into a unit while the index still fits.
    /// </summary>
    public void Process(DamageEvent e) => File(e, e.Attacker);

    public void Process(DieEvent e)
    {
        // Set before filing, so CheckCharacterKilled is already true for whatever InsertEvents
        // sets off.
        wasKilled = true;
        File(e);
    }

    /// <summary>
    /// The healer is looked up in the same way as an attacker.
    /// </summary>
    public void Process(HealEvent e) => File(e, e.Healer);

    public void Process(RecoverHpEvent e) => File(e);

    public void Process(ReviveEvent e) => File(e);

    public void Process(DecreaseHpEvent e) => File(e);

    public void Process(AddAbnormalStateEvent e) => File(e);

    public void Process(RemoveAbnormalStateEvent e) => File(e);

    public void Process(AddBuffEvent e) => File(e);

    public void Process(RemoveBuffEvent e) => File(e);

    public void Process(ExitEvent e)
    {
        // Filed before the flag is set, the other way round from death: during InsertEvents,
        // CheckCharacterExited does not count this exit yet.
        File(e);
        wasExited = true;
    }

    public void Process(ReflectDamageEvent e) => File(e);

    public void Process(ProtectEvent e) => File(e);

    public void Process(StartSkillEffectEvent e) => File(e);

    public void Process(EndSkillEffectEvent e) => File(e);

    public void Process(EndPassiveSkillEffectEvent e) => File(e);

    public void Process(StartSkillEvent e) => File(e);

    public void Process(EndSkillEvent e) => File(e);

    public void Process(StartPassiveSkillEffectEvent e) => File(e);

    public void Process(StartPassiveSkillEvent e) => File(e);

    public void Process(ChangeTargetEvent e) => File(e);

    public void Process(MoveEvent e) => File(e);

    public void Process(MoveImmediatelyEvent e) => File(e);

    public void Process(AssassinateEvent e) => File(e);

    public void Process(EquipItemEvent e) => File(e);

    public void Process(UnequipItemEvent e) => File(e);

    public void Process(SellItemEvent e) => File(e);

    public void Process(SellItemInWarehouseEvent e) => File(e);

    public void Process(AcquireItemEvent e) => File(e);

    public void Process(RefreshShopEvent e)
    {
        File(e);
        // Each player's refresh comes through a handler like this one, so the nicknames are
        // compared: only a refresh by the joined player ends the one that the joined game is
        // waiting for. Without a joined game the event is just filed.
        if (BattleManager.Instance.JoinedGame is { } joined && joined.Nickname == owner?.Nickname)
            joined.EndShopRefresh();
    }

    public void Process(ExpIncreasedEvent e) => File(e);

    public void Process(LevelUpEvent e) => File(e);

    public void Process(CombineItemEvent e) => File(e);

    public void Process(RefreshSkillEvent e) => File(e);

    public void Process(RefreshGoldEvent e) => File(e);

    public void Process(DropGoldEvent e) => File(e);

    public void Process(DropItemEvent e) => File(e);

    public void Process(SynchronizeRefreshedShopItemsEvent e) => File(e);

    public void Process(StartTurnEvent e) => File(e);

    public void Process(EndTurnEvent e) => File(e);

    public void Process(DesiredItemEvent e) => File(e);

    public void Process(EffectResistanceEvent e) => File(e);

    public void Process(AskSkillLevelUpEvent e) => File(e);

    public void Process(EndPassiveSkillEvent e) => File(e);

    public void Process(ExchangeItemEvent e) => File(e);

    public void Process(ReduceAllSkillsCooltimeEvent e) => File(e);

    public void Process(ExchangeItemIndexInInventoryEvent e) => File(e);

    public void Process(ExchangeItemIndexInWarehouseEvent e) => File(e);

    public void Process(TrapCreatedEvent e) => File(e);

    public void Process(TrapDestroyedEvent e) => File(e);

    /// <summary>Stays so when the unit is revived.</summary>
    public bool CheckCharacterKilled() => wasKilled;

    public bool CheckCharacterExited() => wasExited;

    /// <summary>Nobody is captured in these battles.</summary>
    public bool CheckCaptured() => false;

    public bool IsItemEventInvoked() => false;

    public bool IsAcquireSkillEventInvoked() => false;

    /// <summary>
    /// The owner is read when the event happens, so a later SetOwner does not move events that are
    /// already filed.
    /// </summary>
    private void File(BattleEvent battleEvent) => BattleManager.Instance.InsertEvents(owner, battleEvent);

    /// <summary>Units are named by their place in the party, which changes as soon as a summoned one leaves. So it is read at once.</summary>
    private void File(BattleEvent battleEvent, UnitInfo source)
    {
        // The event goes in first and gets its source afterwards. If there is no owner, or no unit
        // at that index, it stays filed without a source.
        File(battleEvent);
        // IsAlly picks the party and UnitIndex the place in it: an ally with index 2 is whoever
        // stands at 2 in the allied party right now.
        if (owner?.Battle.GetParty(source.IsAlly).GetUnitAtIndex(source.UnitIndex) is { } unit)
            BattleManager.Instance.SetSource(battleEvent, unit);
    }
}

/// <summary>The same for what happens to the battle as a whole. Only a new unit is shown; it belongs to whoever made it.</summary>
public sealed class BattleEventHandler : IBattleEventHandler
{
    /// <summary>
    /// Null as the owner marks an event that concerns no single unit.
    /// </summary>
    public void Process(TickPassedEvent e) => BattleManager.Instance.InsertEvents(null, e);

    public void Process(WinEvent e) => BattleManager.Instance.InsertEvents(null, e);

    public void Process(LoseEvent e) => BattleManager.Instance.InsertEvents(null, e);

    /// <summary>
    /// Filed under the unit whose skill made the new one, not under the new unit itself.
    /// </summary>
    public void Process(CreateNewUnitEvent e) => BattleManager.Instance.InsertEvents(e.SkillUser, e);

    public void Process(UnitIndexChangeEvent e) => BattleManager.Instance.InsertEvents(null, e);

    public void Process(RandomGeneratorUsedEvent e) => BattleManager.Instance.InsertEvents(null, e);
}
