using ClientDataContainer;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Items;
using GameContents.Battle.SpecialTrade;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;

namespace GameContents.Battle;

// Offers after a won boss round: some act at once, the others change the rules from the shop that opens now to the end of the third round.
public sealed partial class GameManager
{
    private readonly List<SpecialTradeData> specialTradeDatas = [];

    /// <param name="refreshSpecialTradeGoldFunction">Told the amount when the trade gave gold, also for an item that found no room.</param>
    public void PushOrInvokeSpecialTradeData(StageSpecialTradesTemplate template, Action<int> refreshSpecialTradeGoldFunction)
    {
        var battle = GetFirstBattle();
        if (template.Type < SpecialTradeType.GiveRandomItemImmediately)
        {
            specialTradeDatas.Add(new SpecialTradeData(template));
            battle?.PutInForce(template);
            return;
        }

        if (battle is null)
            return;

        var heroes = battle.GetAllAllyUnits();
        switch (template.Type)
        {
            case SpecialTradeType.GiveExpToHeroImmediately:
                heroes.ForEach(hero => hero.IncreaseExp(template.Value));
                break;
            case SpecialTradeType.GiveRandomItemImmediately:
                heroes.ForEach(hero => Give(hero, itemPool.CreateItem((ItemTier)template.Value), refreshSpecialTradeGoldFunction));
                break;
            case SpecialTradeType.GiveGoldToHeroImmediately:
                heroes.ForEach(hero => hero.ItemInfo.IncreaseGold(template.Value, canIncrease: true));
                refreshSpecialTradeGoldFunction(template.Value);
                break;
            case SpecialTradeType.LevelUpRandomItemImmediately:
                heroes.ForEach(hero => GiveCopyOfRandomItem(hero, refreshSpecialTradeGoldFunction));
                break;
            case SpecialTradeType.GiveWishItemImmediately:
                GiveWishItem(battle, count: template.Value is 2 or 3 ? template.Value : 1, refreshSpecialTradeGoldFunction);
                break;
        }
    }

    private void GiveCopyOfRandomItem(Unit hero, Action<int> refreshSpecialTradeGoldFunction)
    {
        var candidates = hero.ItemInfo.GetItemDatasInInventory().FindAll(item => item.GetLevel() < Consts.MaxItemLevel);
        if (candidates.Count > 0)
            Give(hero, itemPool.CreateNewItemOfSameTID(candidates[randomGenerator.GetRandom(candidates.Count)]), refreshSpecialTradeGoldFunction);
    }

    private void GiveWishItem(Battle battle, int count, Action<int> refreshSpecialTradeGoldFunction)
    {
        if (battle.GetPlayingUnit() is not { } hero || !IsBlueTeamPlayer(hero.Nickname))
            return;

        var desired = hero.ItemInfo.GetItemInfo().DesiredItemData;
        var item = TemplateContainer<ItemsTemplate>.Find(desired.TID).IsInvalid()
            ? itemPool.CreateItem(ItemTier.Five)
            : itemPool.CreateNewItemOfSameTID(desired);
        Give(hero, item, refreshSpecialTradeGoldFunction);
        for (var copy = 1; copy < count; copy++)
            Give(hero, itemPool.CreateNewItemOfSameTID(item), refreshSpecialTradeGoldFunction);
    }

    private static void Give(Unit hero, ItemData item, Action<int> refreshSpecialTradeGoldFunction)
    {
        var gold = hero.ItemInfo.GetGold();
        hero.ReceiveGift(item);
        if (hero.ItemInfo.GetGold() > gold)
            refreshSpecialTradeGoldFunction(hero.ItemInfo.GetGold() - gold);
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
        specialTradeDatas.ForEach(trade => trade.DecreaseLeft());
        specialTradeDatas.RemoveAll(trade => trade.LeftRound == 0);
    }

    /// <summary>Rounds for which the trade still holds, -1 when it is not active. The shop before the first of them comes on top.</summary>
    public int GetLeftRoundSpecialTradeData(StageSpecialTradesTemplate template) =>
        specialTradeDatas.Find(trade => trade.Template.Id == template.Id) is { LeftRound: var left } ? Math.Min(left, SpecialTradeData.adjustedRoundCount) : -1;
}
