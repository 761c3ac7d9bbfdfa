/*
 * Keeps the HUD, the sounds, the quest counters and the players' wishes in line with the item
 * events of a battle. ProcessItemEvent chooses the work by the type of the event. The state shared
 * between events is reservedCombineItems: a CombineItemEvent adds to it, and a later
 * AcquireItemEvent marked IsAddAsCombined shows or reserves what it holds and empties it, so the
 * combinations have to come first. Items that end up in the inventory pass through
 * AnnounceWornItem to ProcessEquipItemSpecAndSetEffect, which shows their stats and reports the
 * sets they reach.
 */
using ClientDataContainer;
using GameContents.Battle.Events;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Items;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.UI;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>Items that are bought, sold, put on and combined. They change the screen at once, also during a fight.</summary>
public abstract partial class BaseBattleScene
{
    /// <summary>Without this text no set can be announced.</summary>
    private const int SetEffectText = 10067;

    /// <summary>
    /// Most guards compare the event's own actor with the playing character, so an exchange or a
    /// shop refresh by somebody else matches no case and changes nothing. Sales and acquisitions
    /// have no guard, because those of other players can still change the friend shop.
    /// </summary>
    private void ProcessItemEvent(UnitData unitData, BattleEvent battleEvent)
    {
        switch (battleEvent)
        {
            case AcquireItemEvent e:
                ProcessAcquireItemEvent(unitData, e);
                break;
            case SellItemEvent e:
                if (Session.IsPlayingCharacter(e.Seller))
                {
                    Hud.RefreshMyInventory();
                    Hud.RefreshAllShops();
                    Hud.RefreshSetEffect();
                }

                RefreshAfterSale(e.Seller);
                break;
            case SellItemInWarehouseEvent e:
                if (Session.IsPlayingCharacter(e.Seller))
                {
                    Hud.RefreshMyWarehouse();
                    Hud.RefreshAllShops();
                }

                RefreshAfterSale(e.Seller);
                break;
            case UnequipItemEvent e when Session.IsPlayingCharacter(e.Unequipper):
                Hud.RefreshMyInventory();
                if (e.Method == UnequipItemMethod.BySell)
                {
                    Hud.RefreshMyFriendShop();
                    Hud.RefreshAllShops();
                }
                else if (e.Method == UnequipItemMethod.ByGoToWarehouse)
                {
                    Hud.RefreshMyWarehouse();
                }

                Hud.RefreshSetEffect();
                Hud.RefreshAllItems();
                Hud.UpdateLevel(unitData);
                break;
            case EquipItemEvent e when Session.IsPlayingCharacter(e.Equipper):
                ProcessEquipItemEvent(unitData, e);
                break;
            case ExchangeItemEvent e when Session.IsPlayingCharacter(e.Exchanger):
                Hud.RefreshMyInventory();
                Hud.RefreshSetEffect();
                Hud.RefreshMyWarehouse();
                // The item out of the warehouse is the one now worn, so its stats and sets are
                // announced; the one that went the other way gets no text.
                AnnounceWornItem(unitData, e.ItemDataFromWarehouse);
                unitData.CombatPowerRefresh();
                Hud.RefreshAllShops();
                Hud.RefreshAllItems();
                break;
            case ExchangeItemIndexInInventoryEvent e when Session.IsPlayingCharacter(e.Exchanger):
                Hud.RefreshMyInventory();
                break;
            case ExchangeItemIndexInWarehouseEvent e when Session.IsPlayingCharacter(e.Exchanger):
                Hud.RefreshMyWarehouse();
                break;
            case RefreshShopEvent e when Session.IsPlayingCharacter(e.Refresher):
                Sounds.RefreshShop.Play();
                Hud.RefreshAllShops();
                Hud.RemoveShopPopup();
                Hud.RefreshRefreshButton();
                Hud.RefreshAllItems();
                Hud.RefreshGold();
                break;
            case CombineItemEvent e when unitData.IsPlayingCharacter:
                // Only noted here: effect, sound and wish wait for ProcessAcquireItemEvent. The
                // counters for levels 2 and 3 rise at once, and other levels are not counted.
                reservedCombineItems.Add(e.ItemData);
                if (e.ItemData.GetLevel() == 2)
                    CurrentGame?.IncreaseMadeCountOf2LevelItem();
                else if (e.ItemData.GetLevel() == 3)
                    CurrentGame?.IncreaseMadeCountOf3LevelItem();
                break;
            case DesiredItemEvent e:
                Log.Info($"Player DesiredItemEvent Nickname : {unitData.Unit.Nickname}");
                SetPlayerDesiredItem(new ItemData(-1, e.ItemTemplateId), unitData.Unit.Nickname);
                break;
        }
    }

    /// <summary>What one teammate sells, the others can buy.</summary>
    private void RefreshAfterSale(UnitInfo seller)
    {
        // The two flags are equal when seller and player are on the same side. The player's own
        // sale is left out, and an opponent's sale refreshes only the items and the gold.
        if (!Session.IsPlayingCharacter(seller) && Session.IsPlayerAlly() == seller.IsAlly)
            Hud.RefreshMyFriendShop();
        Hud.RefreshAllItems();
        Hud.RefreshGold();
    }

    /// <summary>
    /// A wish can end by putting an item on as well as by combining it, so FulfilWish is called
    /// here too. Buying an item without a combination doesn't end a wish by itself.
    /// </summary>
    private void ProcessEquipItemEvent(UnitData unitData, EquipItemEvent equipped)
    {
        if (equipped.Method == EquipItemMethod.FromWarehouse)
            Hud.RefreshMyWarehouse();
        Hud.RefreshMyInventory();
        Hud.RefreshSetEffect();
        AnnounceWornItem(unitData, equipped.ItemData);
        FulfilWish(unitData, equipped.ItemData);
        unitData.CombatPowerRefresh();
        Hud.RefreshAllShops();
        Hud.RefreshAllItems();
        Hud.UpdateLevel(unitData);
    }

    /// <summary>
    /// The wish ends when the template is the same and the item has at least WishedLevel. Without a
    /// wish the left side is null, which equals no TID, so nothing happens.
    /// </summary>
    private void FulfilWish(UnitData unitData, ItemData item)
    {
        if (GetPlayerDesiredItem(unitData.Unit.Nickname)?.TID == item.TID && item.GetLevel() >= WishedLevel)
            SetPlayerDesiredItem(null, unitData.Unit.Nickname);
    }

    /// <summary>
    /// The inventory searched is the playing unit's, whoever unitData is. An item that landed in
    /// the warehouse is passed over, with no stats, no set check and no quest report.
    /// </summary>
    private void AnnounceWornItem(UnitData unitData, ItemData item)
    {
        if (Battle.GetPlayingUnit()!.ItemInfo.GetItemDatasInInventory().Contains(item))
            ProcessEquipItemSpecAndSetEffect(unitData, item);
    }

    private void ProcessAcquireItemEvent(UnitData unitData, AcquireItemEvent acquired)
    {
        // What others acquire touches only the friend shop. The reserved combined items stay as
        // they are.
        if (!Session.IsPlayingCharacter(acquired.Acquirer))
        {
            Hud.RefreshMyFriendShop();
            return;
        }

        if (acquired.Method == AcquireItemMethod.Dropped)
        {
            // Shown when whoever dropped it has fallen.
            Log.Debug($"ReservedDropItems called [{acquired.ItemData.Id}] : {unitData.Unit.Nickname} turn : {acquired.Turn}");
            // Each reserved item is paired with the dropped one, and the list is emptied so that
            // the next acquisition doesn't show them again. A drop marked as combined with nothing
            // reserved is treated like a plain one and gets null as its partner.
            if (acquired.IsAddAsCombined && reservedCombineItems.Count > 0)
            {
                reservedCombineItems.ForEach(combined => Hud.ReserveDroppedItem(acquired.ItemData, combined));
                reservedCombineItems.Clear();
            }
            else
            {
                Hud.ReserveDroppedItem(acquired.ItemData, null);
            }

            return;
        }

        Sounds.PlayClickLevel2();
        if (acquired.Method == AcquireItemMethod.BoughtInShop)
            Hud.RefreshMyShop();
        else if (acquired.Method == AcquireItemMethod.BoughtInFriendShop)
            Hud.RefreshMyFriendShop();
        Hud.RefreshGold();
        Hud.RefreshMyInventory();
        Hud.RefreshMyWarehouse();
        Hud.RefreshSetEffect();
        Hud.RefreshAllItems();
        // Several combinations may be waiting, so each gets its own effect and sound before the
        // acquired item itself is announced.
        if (acquired.IsAddAsCombined)
        {
            reservedCombineItems.ForEach(combined => ProcessCombineItemEvent(combined, unitData));
            reservedCombineItems.Clear();
        }

        AnnounceWornItem(unitData, acquired.ItemData);
        Hud.RefreshAllItems();
    }

    /// <summary>
    /// The combined item may lie in the inventory or in the warehouse, so both are searched. In
    /// neither it gets no effect, but its sound still plays. Levels outside 1 to 3 are silent.
    /// </summary>
    private void ProcessCombineItemEvent(ItemData item, UnitData unitData)
    {
        var items = unitData.Unit.ItemInfo;
        if (items.GetItemDatasInInventory().Contains(item))
            Hud.CombineItemEffectInvoke(item);
        if (items.GetItemDatasInWarehouse().Contains(item))
            Hud.CombineItemEffectInvoke(item);

        var level = item.GetLevel();
        var sound = level switch
        {
            1 => Sounds.ItemCombination1,
            2 => Sounds.ItemCombination2,
            3 => Sounds.ItemCombination3,
            _ => null,
        };
        sound?.Play();
        if (!unitData.IsPlayingCharacter)
            return;

        FulfilWish(unitData, item);
        MakeItemLevelUpQuests(level);
    }

    /// <summary>Tells over the hero what the item brings, and what set it completes.</summary>
    private void ProcessEquipItemSpecAndSetEffect(UnitData unitData, ItemData item)
    {
        var templates = FindTemplates(item);
        // Grows by NumberGap with each line, so the first stat comes at 0, the second at NumberGap
        // and the third at twice that.
        var delay = 0f;
        foreach (var (label, value) in templates.SelectMany(ItemHelper.GetItemSpecWithoutZeroValue))
        {
            Hud.ShowItemEffectText(unitData, $"{label} + {value}", delay, false);
            delay += NumberGap;
        }

        // The stats are on their way by now. Leaving here skips both sets, so neither CurrentGame
        // nor the quests hear of them.
        if (TemplateContainer<StringsTemplate>.Find(SetEffectText).IsInvalid())
        {
            Log.Error($"stringTemplate is Invalidate! template id : {SetEffectText}");
            return;
        }

        // The first template is the item's own record, and only its race and material are looked
        // up. The further records of a combined item add stats alone.
        var (race, material) = (templates[0].Race, templates[0].Material);
        var raceSet = unitData.Unit.ItemInfo.GetRaceSetInfo(race);
        var isRaceSetShown = StandsAtLevel(ItemInfoForBattle.RaceSetLevelChecker[(int)race], raceSet);
        if (isRaceSetShown)
        {
            Hud.ShowItemSetEffectDesc(StringsHelper.GetEffectByRaceType(race, raceSet), race, 0);
            CurrentGame?.CompleteRaceSet(race, raceSet.Level);
            ReportSet(raceSet);
        }

        // Checked apart from the race set, so one item can complete both. The last argument is
        // then 0.4 after the race text's 0, and 0.2 when the material text stands alone.
        var materialSet = unitData.Unit.ItemInfo.GetMaterialSetInfo(material);
        if (!StandsAtLevel(ItemInfoForBattle.MaterialSetLevelChecker[(int)material], materialSet))
            return;

        Hud.ShowItemSetEffectDesc(StringsHelper.GetEffectByMaterialType(material, materialSet), material, isRaceSetShown ? 0.4f : 0.2f);
        CurrentGame?.CompleteMaterialSet(material, materialSet.Level);
        ReportSet(materialSet);
    }

    /// <summary>The item's own record, then those whose stats a combined one carries too.</summary>
    private static List<ItemsTemplate> FindTemplates(ItemData item)
    {
        List<int> ids = item.GetLevel() switch
        {
            3 => [item.TID, item.TID2, item.TID3, item.TID32],
            2 => [item.TID, item.TID2],
            _ => [item.TID],
        };
        // ConvertAll keeps the order, so index 0 is the item's own record and Zip pairs each
        // record with its id. Once an invalid fourth is removed, Zip stops after three pairs and
        // no error is logged for it. Other invalid records are logged but stay in the list.
        var templates = ids.ConvertAll(TemplateContainer<ItemsTemplate>.Find);
        if (templates.Count == 4 && templates[3].IsInvalid())
            templates.RemoveAt(3); // not every item of the highest level has a fourth
        foreach (var (template, id) in templates.Zip(ids))
        {
            if (template.IsInvalid())
                Log.Error($"itemsTemplate is Invalidate! id {id}");
        }

        return templates;
    }

    /// <summary>
    /// The count has to match a level exactly. With levels at 2 and 4 pieces, the third piece
    /// matches nothing and doesn't repeat the announcement of the second.
    /// </summary>
    private static bool StandsAtLevel(ItemSetInfo[] levels, ItemSetInfo current) => Array.Exists(levels, level => level.MatchCount == current.MatchCount);

    /// <summary>
    /// Level 2 and above count as TwoLevelSet, anything lower as OneLevelSet. Callers come here
    /// only after StandsAtLevel has agreed.
    /// </summary>
    private static void ReportSet(ItemSetInfo set) => QuestControl.QuestRefreshAsync(set.Level >= 2 ? QuestType.TwoLevelSet : QuestType.OneLevelSet, false);
}
