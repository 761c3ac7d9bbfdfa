/*
 * Translates item events of a battle into refreshes of the player's screen, sounds, texts over the
 * hero, and progress of the game and the quests. ProcessEvent is the entry for the battle on
 * screen, ProcessEventOfOtherBattle for the round's other battles. Merges take two steps: a
 * CombineItemEvent only puts its item into reservedCombineItems, and the AcquireItemEvent that
 * follows with IsAddAsCombined set uses the list up and empties it. Wishes are stored with the
 * player's data in the GameManager, so without one they are not kept.
 */
using ClientDataContainer;
using GameContents.Battle.Events;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Items;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.UI;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>Items that are bought, sold, put on, combined and wished for. They change the player's screen at once, also during a fight.</summary>
public sealed class ItemNews(BattleManager session, UIManager hud)
{
    /// <summary>Without this text no set can be announced.</summary>
    private const int SetEffectText = 10067;

    /// <summary>Seconds between the texts over the hero.</summary>
    private const float TextGap = 0.3f;

    /// <summary>
    /// A template id of -1 stands for no wish, both in the stored data and in what is told to
    /// companions.
    /// </summary>
    private static readonly ItemData NoWish = new(-1, -1);

    /// <summary>
    /// The player's merged items in the order of their events, waiting for the acquisition that
    /// caused them. Its last entry is the final result of a chain of merges.
    /// </summary>
    private readonly List<ItemData> reservedCombineItems = [];

    private static SoundPlayer Sounds => SoundManager.Instance.SoundPlayer;

    /// <summary>What happens to teammates in the round's other battles.</summary>
    public void ProcessEventOfOtherBattle(Unit unit, BattleEvent battleEvent)
    {
        if (battleEvent is SellItemEvent or AcquireItemEvent or SellItemInWarehouseEvent)
            hud.RefreshMyFriendShop();
        else if (battleEvent is DesiredItemEvent wish)
            SetPlayerDesiredItem(new ItemData(-1, wish.ItemTemplateId), unit.Nickname);
    }

    /// <summary>
    /// Where a case has a condition and the event belongs to somebody else, no other case matches
    /// and nothing happens. Sales and acquisitions carry no such condition, because those of
    /// teammates change the friend shop.
    /// </summary>
    public void ProcessEvent(UnitData unitData, BattleEvent battleEvent)
    {
        switch (battleEvent)
        {
            case AcquireItemEvent e:
                ProcessAcquireItemEvent(unitData, e);
                break;
            case SellItemEvent e:
                if (session.IsPlayingCharacter(e.Seller))
                {
                    hud.RefreshMyInventory();
                    hud.RefreshAllShops();
                    hud.RefreshSetEffect();
                }

                // Runs for every seller, since the item lists and the gold are redrawn whoever has
                // sold.
                RefreshAfterSale(e.Seller);
                break;
            case SellItemInWarehouseEvent e:
                if (session.IsPlayingCharacter(e.Seller))
                {
                    hud.RefreshMyWarehouse();
                    hud.RefreshAllShops();
                }

                RefreshAfterSale(e.Seller);
                break;
            case UnequipItemEvent e when session.IsPlayingCharacter(e.Unequipper):
                hud.RefreshMyInventory();
                // The item leaves the inventory in each case, but where it goes decides what else
                // is stale: a sale changes the shops, a move changes the warehouse.
                if (e.Method == UnequipItemMethod.BySell)
                {
                    hud.RefreshMyFriendShop();
                    hud.RefreshAllShops();
                }
                else if (e.Method == UnequipItemMethod.ByGoToWarehouse)
                {
                    hud.RefreshMyWarehouse();
                }

                hud.RefreshSetEffect();
                hud.RefreshAllItems();
                hud.UpdateLevel(unitData);
                break;
            case EquipItemEvent e when session.IsPlayingCharacter(e.Equipper):
                ProcessEquipItemEvent(unitData, e);
                break;
            case ExchangeItemEvent e when session.IsPlayingCharacter(e.Exchanger):
                hud.RefreshMyInventory();
                hud.RefreshSetEffect();
                hud.RefreshMyWarehouse();
                AnnounceWornItem(unitData, e.ItemDataFromWarehouse);
                unitData.CombatPowerRefresh();
                hud.RefreshAllShops();
                hud.RefreshAllItems();
                break;
            case ExchangeItemIndexInInventoryEvent e when session.IsPlayingCharacter(e.Exchanger):
                hud.RefreshMyInventory();
                break;
            case ExchangeItemIndexInWarehouseEvent e when session.IsPlayingCharacter(e.Exchanger):
                hud.RefreshMyWarehouse();
                break;
            case RefreshShopEvent e when session.IsPlayingCharacter(e.Refresher):
                Sounds.RefreshShop.Play();
                hud.RefreshAllShops();
                hud.RemoveShopPopup();
                hud.RefreshRefreshButton();
                hud.RefreshAllItems();
                hud.RefreshGold();
                break;
            case CombineItemEvent e when unitData.IsPlayingCharacter:
                // Only remembered here. Sound, effect and texts wait for the acquisition, which
                // knows whether the item was dropped and has to arrive on screen first.
                reservedCombineItems.Add(e.ItemData);
                if (e.ItemData.GetLevel() == 2)
                    session.GameManager?.IncreaseMadeCountOf2LevelItem();
                else if (e.ItemData.GetLevel() == 3)
                    session.GameManager?.IncreaseMadeCountOf3LevelItem();
                break;
            case DesiredItemEvent e:
                Log.Info($"Player DesiredItemEvent Nickname : {unitData.Unit.Nickname}");
                SetPlayerDesiredItem(new ItemData(-1, e.ItemTemplateId), unitData.Unit.Nickname);
                // Has to come after the wish is set, as the text tells what became of this very
                // wish.
                TellWishWithoutRoom(unitData, e.ItemTemplateId);
                break;
        }
    }

    /// <summary>A skill may have granted it at once.</summary>
    private void TellWishWithoutRoom(UnitData unitData, int wishedTemplateId)
    {
        // Looks up the item granted for the wish and searches it in the party's friend shop. The
        // hint appears only if it lies there with the wished template; a missing shop or item
        // gives null, which equals no template id.
        var granted = session.Battle!.ItemPool.GetWishedItemId(unitData.Unit.Nickname, 0);
        if (unitData.IsPlayingCharacter && unitData.Unit.GetParty().ItemDatasInFriendShop?.Find(granted)?.TID == wishedTemplateId)
            hud.ShowItemEffectText(unitData, StringsHelper.GetMessage(StringsHelper.Message.LootWithoutRoom), 0, isItemSetEffect: false);
    }

    /// <summary>What one teammate sells, the others can buy.</summary>
    private void RefreshAfterSale(UnitInfo seller)
    {
        // Compares sides instead of asking for an ally, so it holds whichever side the player is
        // on. The player's own sale and those of opponents leave the friend shop alone.
        if (!session.IsPlayingCharacter(seller) && session.IsPlayerAlly() == seller.IsAlly)
            hud.RefreshMyFriendShop();
        hud.RefreshAllItems();
        hud.RefreshGold();
    }

    private void ProcessEquipItemEvent(UnitData unitData, EquipItemEvent equipped)
    {
        if (equipped.Method == EquipItemMethod.FromWarehouse)
            hud.RefreshMyWarehouse();
        hud.RefreshMyInventory();
        hud.RefreshSetEffect();
        AnnounceWornItem(unitData, equipped.ItemData);
        // Here a wish ends because the wished item is put on at full level;
        // ProcessCombineItemEvent does the same for one that reaches it by merging.
        FulfilWish(unitData, equipped.ItemData);
        unitData.CombatPowerRefresh();
        hud.RefreshAllShops();
        hud.RefreshAllItems();
        hud.UpdateLevel(unitData);
    }

    // Wishes

    /// <param name="item">None when nothing is wished for any more.</param>
    public void SetPlayerDesiredItem(ItemData? item, string nickname)
    {
        // Single battles have no GameManager, so there is nowhere to keep a wish.
        if (session.GameManager is null)
            return;

        item ??= NoWish;
        FindPlayerDatas(nickname)?.ItemInfo.SetDesiredItemData(item.TID);
        // The wish of a teammate is stored too, but the button shows the player's own, so it
        // changes only for the nickname of the playing unit.
        if (session.Battle?.GetPlayingUnit()?.Nickname == nickname)
            hud.DesiredItemButtonRefresh(item);
        hud.RefreshMyContainer();
    }

    public ItemData? GetPlayerDesiredItem(string nickname) => FindPlayerDatas(nickname)?.ItemInfo.DesiredItemData;

    /// <summary>The wish outlives the round.</summary>
    public void RefreshDesiredItem()
    {
        // Setting the stored wish again leaves its template id as it is and brings the button and
        // the container up to date. With -1 or no stored data there is nothing to show.
        if (session.Battle?.GetPlayingUnit() is { } hero && GetPlayerDesiredItem(hero.Nickname) is { TID: not -1 } wish)
            SetPlayerDesiredItem(wish, hero.Nickname);
    }

    private CharacterRelatedDatas? FindPlayerDatas(string nickname)
    {
        if (session.GameManager is not { } game)
            return null;

        // A nickname in neither team searches an empty list and gives null, which callers must
        // expect.
        var team = game.IsBlueTeamPlayer(nickname) ? game.GetBlueTeamDatas() : game.IsRedTeamPlayer(nickname) ? game.GetRedTeamDatas() : [];
        return team.Find(player => player.Nickname == nickname);
    }

    private void FulfilWish(UnitData unitData, ItemData item)
    {
        // The wish stays until the item is at MaxItemLevel: a lower level of the wished template
        // is only a step towards it. Without stored data the left side is null and differs from
        // any template id.
        if (GetPlayerDesiredItem(unitData.Unit.Nickname)?.TID != item.TID || item.GetLevel() < Consts.MaxItemLevel)
            return;

        SetPlayerDesiredItem(null, unitData.Unit.Nickname);
        // The companions are told separately, since the line above changes only this machine's
        // data.
        unitData.Unit.TellCompanions(NoWish.TID);
    }

    private void AnnounceWornItem(UnitData unitData, ItemData item)
    {
        // An item that landed in the warehouse brings the hero nothing yet, so it stays silent.
        if (session.Battle!.GetPlayingUnit()!.ItemInfo.GetItemDatasInInventory().Contains(item))
            ProcessEquipItemSpecAndSetEffect(unitData, item);
    }

    /// <summary>What the hero wore already is no news, only what the merge has drawn.</summary>
    private void AnnounceMerge(UnitData unitData, ItemData acquired)
    {
        // The pattern fails on an empty list and otherwise takes the last merge. If that is the
        // acquired item itself, it counts as new as a whole and all its values are told.
        if (reservedCombineItems is not [.., var merged] || merged == acquired)
        {
            AnnounceWornItem(unitData, acquired); // its equal lay in the warehouse
            return;
        }

        // A merge that ended in the warehouse changes nothing the hero wears.
        if (!session.Battle!.GetPlayingUnit()!.ItemInfo.GetItemDatasInInventory().Contains(merged))
            return;

        // The second level brings TID2 and the third one TID32, both drawn, and TID3: the TID2 of the item that is used up. That item
        // has just come or been merged, so its value is news. But when the same one was merged twice, its own TID2 is.
        var wasMergedTwice = reservedCombineItems is [var first, _, ..] && first == merged;
        // Below the highest level only TID2 is news. At the highest level a single merge gives
        // TID3 and TID32, while a list such as [A, A] gives TID2 and TID32, because A passed
        // through both levels in one go.
        int[] news = merged.GetLevel() < Consts.MaxItemLevel ? [merged.TID2] : [wasMergedTwice ? merged.TID2 : merged.TID3, merged.TID32];
        // Slots that hold no valid template are dropped, so they bring no empty text.
        ShowItemSpecs(unitData, acquired, [.. news.Select(TemplateContainer<ItemsTemplate>.Find).Where(static template => !template.IsInvalid())]);
    }

    /// <param name="item">That has come, whatever has become of it.</param>
    private void ShowItemSpecs(UnitData unitData, ItemData item, List<ItemsTemplate> templates) => hud.TellOnArrival(item, () =>
    {
        // Runs on through all templates, so that no two texts overlap: three values appear at 0,
        // 0.3 and 0.6 seconds after the item has arrived.
        var delay = 0f;
        foreach (var (label, value) in templates.SelectMany(ItemHelper.GetItemSpecWithoutZeroValue))
        {
            hud.ShowItemEffectText(unitData, $"{label} + {value}", delay, false);
            delay += TextGap;
        }
    });

    private void ProcessAcquireItemEvent(UnitData unitData, AcquireItemEvent acquired)
    {
        // What a teammate or an opponent acquires touches only the friend shop. From here on the
        // item is the player's own.
        if (!session.IsPlayingCharacter(acquired.Acquirer))
        {
            hud.RefreshMyFriendShop();
            return;
        }

        // A dropped item is reserved and the method ends, without the click and the refreshes
        // below, which are for items that are there at once.
        if (acquired.Method == AcquireItemMethod.Dropped)
        {
            // Shown when whoever dropped it has fallen.
            Log.Trace($"ReservedDropItems called [{acquired.ItemData.Id}] : {unitData.Unit.Nickname} turn : {acquired.Turn}");
            if (acquired.IsAddAsCombined && reservedCombineItems.Count > 0)
            {
                // Each merge is reserved under the same acquired item, so the whole chain is tied
                // to the one drop. The list may be cleared only after AnnounceMerge has read it.
                reservedCombineItems.ForEach(combined => hud.ReserveDroppedItem(acquired.ItemData, combined));
                AnnounceMerge(unitData, acquired.ItemData);
                reservedCombineItems.Clear();
            }
            else
            {
                hud.ReserveDroppedItem(acquired.ItemData, null);
            }

            return;
        }

        Sounds.PlayClickLevel2();
        if (acquired.Method == AcquireItemMethod.BoughtInShop)
            hud.RefreshMyShop();
        else if (acquired.Method == AcquireItemMethod.BoughtInFriendShop)
            hud.RefreshMyFriendShop();
        hud.RefreshGold();
        hud.RefreshMyInventory();
        hud.RefreshMyWarehouse();
        hud.RefreshSetEffect();
        hud.RefreshAllItems();
        if (acquired.IsAddAsCombined)
        {
            // The effects are played first, then the texts follow for the final result, and the
            // list is emptied last because both steps read it. Entries left behind would be told
            // again with the next merge.
            reservedCombineItems.ForEach(combined => ProcessCombineItemEvent(combined, unitData));
            AnnounceMerge(unitData, acquired.ItemData);
            reservedCombineItems.Clear();
        }
        else
        {
            AnnounceWornItem(unitData, acquired.ItemData);
        }

        hud.RefreshAllItems();
    }

    private void ProcessCombineItemEvent(ItemData item, UnitData unitData)
    {
        var items = unitData.Unit.ItemInfo;
        // The effect is started for whichever place holds the item now, so the two checks do not
        // depend on where it was merged.
        if (items.GetItemDatasInInventory().Contains(item))
            hud.CombineItemEffectInvoke(item);
        if (items.GetItemDatasInWarehouse().Contains(item))
            hud.CombineItemEffectInvoke(item);

        var level = item.GetLevel();
        var sound = level switch
        {
            1 => Sounds.ItemCombination1,
            2 => Sounds.ItemCombination2,
            3 => Sounds.ItemCombination3,
            _ => null,
        };
        // Levels outside 1 to 3 have no sound, and the null is simply skipped.
        sound?.Play();
        if (!unitData.IsPlayingCharacter)
            return;

        FulfilWish(unitData, item);
        BattleQuests.MakeItemLevelUpQuests(level);
    }

    /// <summary>Tells over the hero what the item brings, and what set it completes.</summary>
    private void ProcessEquipItemSpecAndSetEffect(UnitData unitData, ItemData item)
    {
        var templates = ItemInfoForBattle.GetTemplates(item);
        if (templates is not [var own, ..])
            return;

        ShowItemSpecs(unitData, item, templates);
        if (TemplateContainer<StringsTemplate>.Find(SetEffectText).IsInvalid())
        {
            Log.Error($"stringTemplate is Invalidate! template id : {SetEffectText}");
            return;
        }

        var (race, material) = (own.Race, own.Material);
        var raceSet = unitData.Unit.ItemInfo.GetRaceSetInfo(race);
        // The table is indexed by the numeric value of the race, so the order of the enum and of
        // the table must agree; the same goes for materials below.
        var isRaceSetShown = StandsAtLevel(ItemInfoForBattle.RaceSetLevelChecker[(int)race], raceSet);
        if (isRaceSetShown)
        {
            hud.TellOnArrival(item, () => hud.ShowItemSetEffectDesc(StringsHelper.GetEffectByRaceType(race, raceSet), race, 0));
            session.GameManager?.CompleteRaceSet(race, raceSet.Level);
            BattleQuests.ReportSet(raceSet);
        }

        var materialSet = unitData.Unit.ItemInfo.GetMaterialSetInfo(material);
        if (!StandsAtLevel(ItemInfoForBattle.MaterialSetLevelChecker[(int)material], materialSet))
            return;

        // The last argument is larger when a race set was announced too, 0.4 instead of 0.2,
        // against 0 for the race text, which sets the two descriptions apart.
        hud.TellOnArrival(item, () => hud.ShowItemSetEffectDesc(StringsHelper.GetEffectByMaterialType(material, materialSet), material, isRaceSetShown ? 0.4f : 0.2f));
        session.GameManager?.CompleteMaterialSet(material, materialSet.Level);
        BattleQuests.ReportSet(materialSet);
    }

    /// <summary>
    /// Asks for an exact count, so a set is announced when a step is reached and not between steps.
    /// If steps were at 2 and 4, counts 2 and 4 would match and 3 would not.
    /// </summary>
    private static bool StandsAtLevel(ItemSetInfo[] levels, ItemSetInfo current) => Array.Exists(levels, level => level.MatchCount == current.MatchCount);
}
