/*
 * Applies special trades: lasting ones are kept in a list, immediate ones give experience, gold or
 * items to heroes of the first battle. PushOrInvokeSpecialTradeData chooses between the two by the
 * trade's type. RemoveEndedSpecialTradeDatas counts the kept trades down, and
 * GetLeftRoundSpecialTradeData tells how long one still holds.
 */
using ClientDataContainer;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Items;
using GameContents.Battle.SpecialTrade;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;

namespace GameContents.Battle;

// Offers after a won boss round: some act at once, the others change the rules of the next three rounds.
public sealed partial class GameManager
{
    private readonly List<SpecialTradeData> specialTradeDatas = [];

    /// <param name="refreshSpecialTradeGoldFunction">Told the amount when the trade gave gold.</param>
    public void PushOrInvokeSpecialTradeData(StageSpecialTradesTemplate template, Action<int> refreshSpecialTradeGoldFunction)
    {
        // Depends on the order of the enum: lasting types must lie below
        // GiveRandomItemImmediately, immediate ones at or above it.
        if (template.Type < SpecialTradeType.GiveRandomItemImmediately)
        {
            specialTradeDatas.Add(new SpecialTradeData(template));
            return;
        }

        if (GetFirstBattle() is not { } battle)
            return;

        var heroes = battle.GetAllAllyUnits();
        switch (template.Type)
        {
            case SpecialTradeType.GiveExpToHeroImmediately:
                heroes.ForEach(hero => hero.IncreaseExp(template.Value));
                break;
            case SpecialTradeType.GiveRandomItemImmediately:
                heroes.ForEach(hero => hero.ReceiveGift(itemPool.CreateItem((ItemTier)template.Value)));
                break;
            case SpecialTradeType.GiveGoldToHeroImmediately:
                heroes.ForEach(hero => hero.ItemInfo.IncreaseGold(template.Value, canIncrease: true));
                // Each hero got the full amount, and the callback is told that amount once, not
                // the sum.
                refreshSpecialTradeGoldFunction(template.Value);
                break;
            case SpecialTradeType.LevelUpRandomItemImmediately:
                heroes.ForEach(GiveCopyOfRandomItem);
                break;
            case SpecialTradeType.GiveWishItemImmediately:
                GiveWishItem(battle, count: template.Value is 2 or 3 ? template.Value : 1);
                break;
        }
    }

    /// <summary>
    /// Hands over another item with the same TID and does not raise a level itself. Items already
    /// at MaxItemLevel are no candidates, and without candidates nothing is drawn from the
    /// generator.
    /// </summary>
    private void GiveCopyOfRandomItem(Unit hero)
    {
        var candidates = hero.ItemInfo.GetItemDatasInInventory().FindAll(item => item.GetLevel() < Consts.MaxItemLevel);
        if (candidates.Count > 0)
            hero.ReceiveGift(itemPool.CreateNewItemOfSameTID(candidates[randomGenerator.GetRandom(candidates.Count)]));
    }

    private void GiveWishItem(Battle battle, int count)
    {
        // The wish goes to the playing unit alone, and only if it belongs to a blue player.
        if (battle.GetPlayingUnit() is not { } hero || !IsBlueTeamPlayer(hero.Nickname))
            return;

        var desired = hero.ItemInfo.GetItemInfo().DesiredItemData;
        // A wish whose TID has no template is replaced by a tier five item from the pool.
        var item = TemplateContainer<ItemsTemplate>.Find(desired.TID).IsInvalid()
            ? itemPool.CreateItem(ItemTier.Five)
            : itemPool.CreateNewItemOfSameTID(desired);
        hero.ReceiveGift(item);
        // Copies follow the item just given, replacement included: a count of 3 means one item and
        // two copies with its TID.
        for (var copy = 1; copy < count; copy++)
            hero.ReceiveGift(itemPool.CreateNewItemOfSameTID(item));
    }

    /// <summary>Announces an item that a unit was given.</summary>
    public static void ProcessAddItemEvent(Unit unit, ItemData item, ItemAddedResult result, Battle battle)
    {
        if (result == ItemAddedResult.Failure)
            return;

        var combined = result == ItemAddedResult.AddAsCombined;
        battle.ProcessEvent(
            new AcquireItemEvent(
                unit.GetUnitInfo(), item, AcquireItemMethod.GivenBySpecialTrade, combined, battle.GetBattleEventIndex(), battle.CurrentTurn),
            unit.GetEventHandler(),
            static (e, handler) => handler.Process(e));
        // Only an item that went to the inventory uncombined is also announced as equipped, after
        // its acquisition.
        if (result == ItemAddedResult.ToInventory)
        {
            battle.ProcessEvent(
                new EquipItemEvent(
                    unit.GetUnitInfo(), battle.RaceCalledCount, item, EquipItemMethod.ByAcquired, battle.GetBattleEventIndex(), battle.CurrentTurn),
                unit.GetEventHandler(),
                static (e, handler) => handler.Process(e));
        }
    }

    /// <summary>Closing a round uses up one round of every active trade.</summary>
    private void RemoveEndedSpecialTradeDatas()
    {
        // Counting down comes first, so a trade with one round left is gone after this call, and
        // one with three goes at the third.
        specialTradeDatas.ForEach(trade => trade.DecreaseLeft());
        specialTradeDatas.RemoveAll(trade => trade.LeftRound == 0);
    }

    /// <summary>Rounds for which the trade still holds, -1 when it is not active.</summary>
    public int GetLeftRoundSpecialTradeData(StageSpecialTradesTemplate template) =>
        specialTradeDatas.Find(trade => trade.Template.Id == template.Id)?.LeftRound ?? -1;
}
