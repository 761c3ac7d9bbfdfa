/*
 * Runs a match of two battles between stored decks and records how their items were set up.
 * SetUpOneRoundBattleDatas stores the parties of both battles and goes back to the first;
 * StartOneRoundPvpBattle then starts the one that the round counter selects, and
 * IncreaseOneRoundBattleRound switches to the second. Separately,
 * SaveAllInvokedAutoSettingItemEvents turns the session's event log into one list of item requests
 * per call, and these lists pile up until they are cleared.
 */
using ClientDataContainer;
using GameContents.Battle.Events;
using GameContents.Battle.Events.BattleEvents;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Items;
using GameContents.Battle.Party;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace Vorn.Client;

/// <summary>Matches between stored decks, and the set-up of their items.</summary>
public sealed partial class BattleManager
{
    private readonly List<List<AutoSettingItemEvent>> savedAutoSettingItemEvents = [];

    /// <summary>
    /// Null until a match is set up.
    /// </summary>
    private (PartyMakingInfo Ally, PartyMakingInfo Enemy)? oneRoundBattleFirstRoundDatas;
    private (PartyMakingInfo Ally, PartyMakingInfo Enemy)? oneRoundBattleSecondRoundDatas;
    /// <summary>
    /// 0 for the first battle, 1 for the second.
    /// </summary>
    private int oneRoundBattleRound;
    private bool oneRoundBattlePreviousRoundWinner;

    public void SetUpOneRoundBattleDatas((PartyMakingInfo Ally, PartyMakingInfo Enemy) first, (PartyMakingInfo Ally, PartyMakingInfo Enemy) second)
    {
        oneRoundBattleFirstRoundDatas = first;
        oneRoundBattleSecondRoundDatas = second;
        // Without this, a new match set up after a finished one would begin with its second
        // battle.
        ResetOneRoundBattleRound();
    }

    public void StartOneRoundPvpBattle(GameMode gameMode, ItemPool itemPool, MapsTemplate mapsTemplate, int randomSeed)
    {
        // Other modes are only logged, and no battle starts.
        if (gameMode != GameMode.PVPAutoSetBattle)
        {
            Log.Error($"cannot idenfity {gameMode}");
            return;
        }

        // The pattern does not match null, so without a set-up nothing is started and nothing is
        // logged.
        if ((oneRoundBattleRound == 0 ? oneRoundBattleFirstRoundDatas : oneRoundBattleSecondRoundDatas) is var (ally, enemy))
            StartBattle(gameMode, ally, enemy, itemPool, mapsTemplate, randomSeed);
    }

    public void ResetOneRoundBattleRound() => oneRoundBattleRound = 0;

    /// <summary>A match has two battles, so there is only one step.</summary>
    public void IncreaseOneRoundBattleRound() => oneRoundBattleRound = 1;

    public int GetOneRoundBattleRound() => oneRoundBattleRound;

    public void SetOneRoundBattlePreviousRoundWinner(bool isWinner) => oneRoundBattlePreviousRoundWinner = isWinner;

    public bool GetOneRoundBattlePreviousRoundWinner() => oneRoundBattlePreviousRoundWinner;

    /// <summary>Keeps what was done with items in this set-up, so that the server can repeat it.</summary>
    public void SaveAllInvokedAutoSettingItemEvents()
    {
        // Reads the log without emptying it, so saving twice in a row stores the same requests
        // twice. Save before the next battle starts, because StartBattle clears the log. A set-up
        // in which nothing was done with items still adds an empty list, which keeps one list for
        // each call.
        var saved = new List<AutoSettingItemEvent>();
        foreach (var battleEvent in allInvokedEvents)
        {
            if (ToAutoSettingItemEvent(battleEvent) is { } itemEvent)
                saved.Add(itemEvent);
        }

        savedAutoSettingItemEvents.Add(saved);
    }

    /// <summary>
    /// The list itself and not a copy, so ClearSavedAutoSettingItemEvents empties it for its
    /// holders too.
    /// </summary>
    public List<List<AutoSettingItemEvent>> GetAllAutoSettingItemEvents() => savedAutoSettingItemEvents;

    public void ClearSavedAutoSettingItemEvents() => savedAutoSettingItemEvents.Clear();

    /// <summary>
    /// Null means that the event is no item request to repeat, such as equipping that did not come
    /// from the warehouse.
    /// </summary>
    private static AutoSettingItemEvent? ToAutoSettingItemEvent(BattleEvent battleEvent)
    {
        return battleEvent switch
        {
            RefreshShopEvent e => Make(ItemRequestType.RefreshItemShop, e.Refresher),
            AcquireItemEvent e => Make(ItemRequestType.BuyItemInShop, e.Acquirer, e.ItemData),
            SellItemEvent e => Make(ItemRequestType.SellItemInInventory, e.Seller, e.ItemData),
            SellItemInWarehouseEvent e => Make(ItemRequestType.SellItemInWarehouse, e.Seller, e.ItemData),
            EquipItemEvent { Method: EquipItemMethod.FromWarehouse } e => Make(ItemRequestType.EquipItem, e.Equipper, e.ItemData),
            UnequipItemEvent { Method: UnequipItemMethod.ByGoToWarehouse } e => Make(ItemRequestType.MoveItemToWarehouse, e.Unequipper, e.ItemData),
            ExchangeItemEvent e => Make(ItemRequestType.ExchangeItemsOfInvenAndWarehouse, e.Exchanger, e.ItemDataFromInven, e.ItemDataFromWarehouse),
            ResetAutoSettingEvent => Make(ItemRequestType.DesiredItem, null, isReset: true),
            ExchangeItemIndexInInventoryEvent e => Make(ItemRequestType.ExchangeItemIndexInInventory, e.Exchanger, e.ItemData, e.ExchangeItemData),
            ExchangeItemIndexInWarehouseEvent e => Make(ItemRequestType.ExchangeItemIndexInWarehouse, e.Exchanger, e.ItemData, e.ExchangeItemData),
            _ => null,
        };

        // Takes the id from the event being translated. Where there is no unit the index is 0, and
        // where there is no item the id is InvalidItemId: a sale fills item1 only, an exchange
        // both.
        AutoSettingItemEvent Make(ItemRequestType type, UnitInfo? unit, ItemData? item1 = null, ItemData? item2 = null, bool isReset = false) => new(
            battleEvent.GetId(), unit?.UnitIndex ?? 0, new AutoSettingItemEvent.EventType(isReset, type), item1?.Id ?? Consts.InvalidItemId, item2?.Id ?? Consts.InvalidItemId);
    }
}
