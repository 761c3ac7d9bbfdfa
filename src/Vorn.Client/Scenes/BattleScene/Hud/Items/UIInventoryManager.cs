/*
 * Holds the hero's inventory, warehouse, shop and set icons and turns clicks and drops into
 * requests. DropTable names the request for a drop and Send hands it to the item controller; the
 * slots follow when a refresh copies the hero's item data into them, which needs
 * SetPlayingCharacter first. ChangeShopMode chooses the shop layer that the other methods talk to.
 * Granted items wait in droppedItems while they fly: their icons are kept invisible and they don't
 * count for sets until RemoveDroppedItem.
 */
using System.Numerics;
using ClientDataContainer;
using GameContents.Battle.Items;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;
using ItemContainerType = Vorn.Client.Constants.ItemContainerType;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>
/// Everything that a hero owns or can buy, at the lower edge of a battle. What the player does here only asks for something;
/// the items move when the battle has carried it out and the next refresh comes.
/// </summary>
public sealed class UIInventoryManager : Node, IItemManager
{
    /// <summary>
    /// An index from 0: the details of the first six sets get an arrow at the left, those of later
    /// ones an arrow in the center.
    /// </summary>
    private const int LastSetBesideArrow = 5;
    private const float SetRowTop = 470;
    private const float SetWidth = 64;
    private const float LongestSetRow = 840;
    private const int SellText = 10086;
    private const int BuyText = 10090;

    private readonly Grid invetoryGrid = new(4);
    private readonly Grid warehouseGrid = new(2);
    private readonly ItemIconDropHandler inventoryDropLayer = new();
    private readonly ItemIconDropHandler warehouseDropLayer = new();
    private readonly Node itemSetEffectLayer = new();
    private readonly Node dragAndDropLayer = new() { IgnoresPointer = true };
    private readonly ShopAndFriendShopLayer shopAndFriendLayer = new();
    private readonly StoryShopLayer shopSingleLayer = new();
    private readonly List<InventorySlot> inventoryItems = [];
    private readonly List<InventorySlot> warehouseItems = [];
    private readonly List<SetEffectIcon> setEffectIcons = [];

    /// <summary>Granted items that are still on their way, with what they were merged into.</summary>
    private readonly List<(ItemData Item, ItemData? Combined)> droppedItems = [];

    /// <summary>
    /// The sets reached at the last ItemSetEffectRefresh, kept to tell which ones are new at the
    /// next.
    /// </summary>
    private HashSet<(RaceType Race, MaterialType Material, int Step)> activeSets = [];
    private UnitData? unitData;
    private PopupBase? popup;
    /// <summary>
    /// The dragged icon for which the present marks were made, null when nothing was in the hand.
    /// </summary>
    private ItemIcon? markedFor;
    /// <summary>
    /// Switched off and on by lessons. OffersWishes combines it with the shop mode.
    /// </summary>
    private bool isDesiredItemButtonActive = true;
    private bool isUIHide;
    private BaseShopLayer currentShopLayer;

    public UIInventoryManager()
    {
        this.Stretched();
        currentShopLayer = shopAndFriendLayer;
        Add(
        [
            itemSetEffectLayer.At(12, SetRowTop, 0, 60),
            new Picture(Pieces.Ui("bar-screen")) { BlocksPointer = true }.At(0, 536, Game.SurfaceWidth, 184),
            inventoryDropLayer.At(8, 544, 344, 172),
            warehouseDropLayer.At(360, 544, 180, 172),
            shopAndFriendLayer,
            shopSingleLayer,
            dragAndDropLayer,
        ]);
        inventoryDropLayer.Add([Pieces.Well(0, 0, 344, 172), invetoryGrid.At(9, 2)]);
        warehouseDropLayer.Add([Pieces.Well(0, 0, 180, 172), warehouseGrid.At(9, 2)]);
        inventoryDropLayer.Init(this, ItemContainerType.Inventory);
        warehouseDropLayer.Init(this, ItemContainerType.Warehouse);
        MakeSlots(invetoryGrid, inventoryItems, Consts.MaxItemSlot, "slot-empty", ItemContainerType.Inventory);
        MakeSlots(warehouseGrid, warehouseItems, Consts.MaxItemInWarehouse, "slot-empty-warehouse", ItemContainerType.Warehouse);
        foreach (var layer in (BaseShopLayer[])[shopAndFriendLayer, shopSingleLayer])
        {
            // The manager has to be set first, because Initialize hands it on to the slots. Both
            // layers are set up here, so ChangeShopMode can switch between them later.
            layer.SetManager(this);
            layer.Initialize();
        }

        ChangeShopMode(false);
    }

    private static BattleManager Session => BattleManager.Instance;

    private static ItemController? Requests => BattleManager.Instance.ItemController;

    /// <summary>
    /// None until a hero is set. The refreshes of owned items then leave the slots alone.
    /// </summary>
    private Unit? Hero => unitData?.Unit;

    /// <summary>Where the icons of sets that rise from here begin.</summary>
    public Vector2 SetEffectStart => itemSetEffectLayer.ToWorld(new Vector2(0, -16));

    private void MakeSlots(Grid grid, List<InventorySlot> slots, int count, string empty, ItemContainerType type)
    {
        // The order of the list matters: slot i shows the item at index i of the hero's list, and
        // GetReservedDropItemSlot relies on it.
        for (var i = 0; i < count; i++)
        {
            var slot = InventorySlot.Make(empty);
            slot.Init(this, type);
            slots.Add(slot);
            grid.Add(slot);
        }
    }

    // The hero

    public void SetPlayingCharacter(UnitData unitData)
    {
        // Only logged, the new hero takes over all the same. ExchangePlayingCharacter changes the
        // hero without the message.
        if (this.unitData is not null)
            Log.Error("duplicated playing unit data..");
        ExchangePlayingCharacter(unitData);
    }

    public void ExchangePlayingCharacter(UnitData unitData)
    {
        this.unitData = unitData;
        // The hidden layer is told too, so it knows the hero when the shop mode changes.
        shopAndFriendLayer.SetPlayingCharacter(unitData);
        shopSingleLayer.SetPlayingCharacter(unitData);
    }

    /// <summary>A hero without teammates has nobody who could hear of a wish.</summary>
    private bool OffersWishes => isDesiredItemButtonActive && currentShopLayer == shopAndFriendLayer;

    // Shops

    public BaseShopLayer GetCurrentShopLayer() => currentShopLayer;

    public void ChangeShopMode(bool isSinglePlayerStory)
    {
        // Only switches the layers; offers are filled in by the refreshes, which reach the current
        // layer alone.
        currentShopLayer = isSinglePlayerStory ? shopSingleLayer : shopAndFriendLayer;
        shopSingleLayer.Active = isSinglePlayerStory;
        shopAndFriendLayer.Active = !isSinglePlayerStory;
    }

    public void RefreshRefreshButton()
    {
        if (!isUIHide)
            currentShopLayer.RefreshRefreshButton();
    }

    public void SetHideInventory(bool isHide)
    {
        isUIHide = isHide;
        RefreshRefreshButton(); // while nobody saw it, it wasn't told the price
    }

    public bool IsBlocking() => currentShopLayer.IsBlocking();

    // Dropping

    public Node GetDragAndDropLayer() => dragAndDropLayer;

    /// <summary>
    /// A drop on a slot is first looked up as a move, which depends on whether the slot is taken.
    /// The other overload then treats it as a drop on the whole container, which covers trades and
    /// brings the rows up to date.
    /// </summary>
    public void OnDropItem(ItemIcon itemIcon, InventorySlot inventorySlot)
    {
        if (itemIcon.GetItemData() is not { } item)
            return;

        var (source, target) = (itemIcon.GetItemContainerType(), inventorySlot.GetInventorySlotPopupType());
        var occupant = inventorySlot.GetItemIcon()?.GetItemData();
        // Put back onto itself: nothing to ask for and nothing to refresh.
        if (source == target && occupant?.Id == item.Id)
            return;

        if (DropTable.FindMove(source, target, occupant is not null) is { } request)
            Send(request, source, item, occupant);
        OnDropItem(itemIcon, target);
    }

    public void OnDropItem(ItemIcon itemIcon, ItemContainerType itemContainerType)
    {
        // In round 0 of the first two lessons a drop on a container trades nothing and refreshes
        // nothing.
        if (Session.GameManager is { Lesson: 1 or 2, Round: 0 } || itemIcon.GetItemData() is not { } item)
            return;

        var source = itemIcon.GetItemContainerType();
        var request = DropTable.FindTrade(source, itemContainerType);
        // There is no occupant here, so FindTrade must not give one of the exchange requests, for
        // which Send needs one. Without a trade isAccepted is false.
        var isAccepted = request is { } trade && Send(trade, source, item, null);
        // Puts the icons back in line with the hero's data, also after a refused drop. It must
        // come before a sold icon is hidden, since a refresh makes icons active again.
        InventoryRefresh();
        WarehouseRefresh();
        RemovePopup();
        if (isAccepted && request is ItemRequestType.SellItemInInventory or ItemRequestType.SellItemInWarehouse)
            itemIcon.Active = false; // gone at once; a refresh brings it back if the battle thinks otherwise
        // After a sale from the inventory the sets are refreshed only if it was accepted.
        // Otherwise they are refreshed when the item was dropped on another container and
        // FindTrade knew no request for the pair; a purchase therefore changes nothing here yet.
        if (request == ItemRequestType.SellItemInInventory ? isAccepted : source != itemContainerType && request is null)
            ItemSetEffectRefresh();
    }

    /// <summary>
    /// False without an item controller or when a sale is turned down. The other requests report
    /// nothing back and count as accepted once they are handed on, so true doesn't mean that the
    /// battle agreed. The exchanges need an occupant.
    /// </summary>
    private bool Send(ItemRequestType request, ItemContainerType source, ItemData item, ItemData? occupant)
    {
        if (Requests is not { } requests)
            return false;

        switch (request)
        {
            case ItemRequestType.SellItemInInventory:
                return requests.RequestSellItemInInventory(item);
            case ItemRequestType.SellItemInWarehouse:
                return requests.RequestSellItemInWarehouse(item);
            case ItemRequestType.BuyItemInShop:
                ExplainFullInventory(item);
                requests.RequestBuyItem(item);
                break;
            case ItemRequestType.BuyItemInFriendShop:
                ExplainFullInventory(item);
                requests.RequestBuyItemInFriendShop(item);
                break;
            case ItemRequestType.MoveItemToWarehouse:
                requests.RequestMoveItemToWarehouse(item);
                break;
            case ItemRequestType.EquipItem:
                requests.RequestEquipItemInInventory(item);
                break;
            // The inventory's item goes first and the warehouse's second, whichever was dragged.
            // Here the dragged one is from the inventory; in the next case it is the occupant.
            case ItemRequestType.ExchangeItemsOfInvenAndWarehouse when source == ItemContainerType.Inventory:
                requests.RequestExchangeItemInventoryAndWarehouse(item, occupant!);
                break;
            case ItemRequestType.ExchangeItemsOfInvenAndWarehouse:
                requests.RequestExchangeItemInventoryAndWarehouse(occupant!, item);
                break;
            case ItemRequestType.ExchangeItemIndexInInventory:
                requests.RequestExchangeItemIndexInInventory(item, occupant!);
                break;
            case ItemRequestType.ExchangeItemIndexInWarehouse:
                requests.RequestExchangeItemIndexInWarehouse(item, occupant!);
                break;
        }

        return true;
    }

    /// <summary>The battle will refuse the purchase, and does so without a word.</summary>
    public void ExplainFullInventory(ItemData item)
    {
        // Compared with false because the result is null without a hero, and then nothing is said.
        if (Hero?.ItemInfo.CanAdd(item) == false)
            Refusal.Say(StringsHelper.Message.NoRoomForItem);
    }

    /// <summary>While something is in the player's hand, the places that take it light up.</summary>
    private void MarkTargets()
    {
        // Called in every frame, but the marks are made anew only when the dragged icon changes.
        // Letting go is such a change too and clears them.
        var icon = ItemIcon.CurrentDragItemIcon;
        if (icon == markedFor)
            return;

        markedFor = icon;
        Mark(inventoryItems);
        Mark(warehouseItems);
        // Max stands for an empty hand. DropTable must know no trade from it, because the price
        // below is read from the icon without a check for null.
        var source = icon?.GetItemContainerType() ?? ItemContainerType.Max;
        var isOffer = DropTable.FindTrade(source, ItemContainerType.Inventory) is not null;
        inventoryDropLayer.SetDropMark(isOffer, StringsHelper.GetMessage(BuyText));
        warehouseDropLayer.SetDropMark(isOffer);
        // The shop takes an owned item only while it isn't blocking, and then shows what the sale
        // would bring.
        var isOwned = DropTable.FindTrade(source, ItemContainerType.Shop) is not null && !IsBlocking();
        currentShopLayer.SetDropMark(isOwned, isOwned ? $"{StringsHelper.GetMessage(SellText)}  +{MainControl.ParseProperty(GetSellingPrice(icon!.GetItemData()!))}" : "");

        void Mark(List<InventorySlot> slots)
        {
            foreach (var slot in slots)
            {
                var occupant = slot.GetItemIcon();
                // Neither the slot that holds the icon nor its HomeSlot lights up. For the rest
                // FindMove decides, the same lookup that OnDropItem uses, so a marked slot is one
                // that leads to a request.
                slot.SetDropMark(icon is not null && occupant != icon && slot != icon.HomeSlot
                    && DropTable.FindMove(icon.GetItemContainerType(), slot.GetInventorySlotPopupType(), occupant is not null) is not null);
            }
        }
    }

    /// <summary>
    /// What the item costs in the teammates' shop is what the hero gets for it. Without a battle
    /// the discount is passed as 1.
    /// </summary>
    public static int GetSellingPrice(ItemData item) => ItemDataHelper.Instance.GetItemPrice(item, isInFriendShop: true, Session.Battle?.GetDiscount() ?? 1);

    // Refreshes

    public void InventoryRefresh() => RefreshOwnedItems(inventoryItems, Hero?.ItemInfo.GetItemDatasInInventory(), ItemContainerType.Inventory);

    public void WarehouseRefresh() => RefreshOwnedItems(warehouseItems, Hero?.ItemInfo.GetItemDatasInWarehouse(), ItemContainerType.Warehouse);

    /// <summary>
    /// Makes slot i hold items[i] and keeps icons whose item hasn't changed. With items A, B and
    /// slots that hold A, C, D, the first keeps its icon, the second gets a new one for B and the
    /// third is emptied. A null list, as without a hero, changes nothing.
    /// </summary>
    private void RefreshOwnedItems(List<InventorySlot> slots, List<ItemData>? items, ItemContainerType type)
    {
        if (items is null)
            return;

        for (var i = 0; i < slots.Count; i++)
        {
            var item = i < items.Count ? items[i] : null;
            if (slots[i].GetItemIcon()?.GetItemData() != item)
            {
                slots[i].DeleteItem();
                if (item is not null)
                    slots[i].SetItemIcon(new ItemIcon());
            }

            // An entry with a TID of -1 takes up an index, but its icon isn't filled in.
            if (item is null || item.TID == -1 || slots[i].GetItemIcon() is not { } icon)
                continue;

            icon.Active = true;
            // An item in flight has its slot already, but stays invisible there until
            // UIEffectManager fades it in.
            icon.ChangeAlphaValue(IsDroppedItem(item) ? 0 : 1);
            icon.Refresh(item, this, type, Hero!);
            currentShopLayer.RefreshDesiredItem(icon);
        }
    }

    public void RefreshAllItems()
    {
        currentShopLayer.RefreshAllItems();
        InventoryRefresh();
        WarehouseRefresh();
    }

    /// <summary>In every frame.</summary>
    public void UpdateConcurrentlyCalculatedUI()
    {
        currentShopLayer.UpdateConcurrentlyCalculatedUI();
        for (var i = 0; i < inventoryItems.Count; i++)
            inventoryItems[i].GetItemIcon()?.RefreshCombatPower();
        for (var i = 0; i < warehouseItems.Count; i++)
            warehouseItems[i].GetItemIcon()?.RefreshCombatPower();
        MarkTargets();
    }

    public void CombineItemEffectInvoke(ItemData itemData)
    {
        // The item is looked for by Id in both rows; where it isn't found nothing happens.
        FindSlot(inventoryItems, itemData)?.CombineItemEffectInvoke();
        FindSlot(warehouseItems, itemData)?.CombineItemEffectInvoke();
    }

    private static InventorySlot? FindSlot(List<InventorySlot> slots, ItemData item) => slots.Find(slot => slot.GetItemIcon()?.GetItemData()?.Id == item.Id);

    // Sets

    public void SetItemSetEffectIconsActive(bool isActive) => itemSetEffectLayer.Active = isActive;

    /// <summary>Reached sets first, then by how many of their items are worn. Items on their way don't count yet.</summary>
    public List<(bool Active, RaceType Race, MaterialType Material, int MatchCount)> GetItemSetEffect()
    {
        if (Session.Battle?.GetPlayingUnit() is not { } hero)
            return [];

        // Counts what the slots show, not the hero's list, so InventoryRefresh has to run before
        // this to give the present state.
        var items = new List<ItemData>();
        foreach (var slot in inventoryItems)
        {
            if (slot.GetItemIcon()?.GetItemData() is { } item && !IsDroppedItem(item))
                items.Add(item);
        }

        var sets = new List<(bool Active, RaceType Race, MaterialType Material, int MatchCount)>();
        for (var race = RaceType.Human; race < RaceType.Max; race++)
        {
            // Only races of the hero count, and one matching item is enough to be listed; Active
            // needs a level above 0. The kind that doesn't apply is set to Max, so a race set
            // carries MaterialType.Max and a material set RaceType.Max.
            if (hero.GetRaces().Contains(race) && ItemInfoForBattle.GetRaceSetInfo(items, race) is { MatchCount: > 0 } set)
                sets.Add((set.Level > 0, race, MaterialType.Max, set.MatchCount));
        }

        for (var material = MaterialType.Glass; material < MaterialType.Max; material++)
        {
            if (hero.GetMaterials().Contains(material) && ItemInfoForBattle.GetMaterialSetInfo(items, material) is { MatchCount: > 0 } set)
                sets.Add((set.Level > 0, RaceType.Max, material, set.MatchCount));
        }

        // Inactive with 3, active with 2 and active with 4 become active 4, active 2, inactive 3.
        // The sort is stable, so on a tie races stay ahead of materials.
        return [.. sets.OrderByDescending(static set => set.Active).ThenByDescending(static set => set.MatchCount)];
    }

    public void ItemSetEffectRefresh()
    {
        // Nothing is refreshed while the row is hidden, so after showing it again it needs another
        // call.
        if (!itemSetEffectLayer.Active)
            return;

        var sets = GetItemSetEffect();
        // Compares only which sets there are and in what order, so a mere change of count doesn't
        // introduce the row again. The old icons are needed for it and are destroyed afterwards.
        if (!sets.Select(static set => (set.Race, set.Material)).SequenceEqual(setEffectIcons.Select(static icon => (icon.GetRaceType(), icon.GetMaterialType()))))
            UIManager.Introduce(itemSetEffectLayer);
        setEffectIcons.ForEach(static icon => icon.Destroy());
        setEffectIcons.Clear();
        // Icons stand 64 apart until the row would grow longer than 840. For 13 sets 776 / 12 is
        // still above 64; for 14 the step is 776 / 13, about 59.7, and the last icon ends at 840.
        // Math.Max keeps one set or none from dividing by zero.
        var step = Math.Min(SetWidth, (LongestSetRow - SetWidth) / Math.Max(1, sets.Count - 1));
        var reached = new HashSet<(RaceType, MaterialType, int)>();
        foreach (var (index, (isActive, race, material, matchCount)) in sets.Index())
        {
            var icon = new SetEffectIcon();
            icon.SetOnClickedCallback(OnSetEffectIconClick);
            // A single set is both first and last and counts as Left.
            var place = index == 0 ? Constants.ObjectPosition.Left : index == sets.Count - 1 ? Constants.ObjectPosition.Right : Constants.ObjectPosition.Center;
            icon.SetRaceTypeOrMaterialType(race, material, matchCount, place);
            itemSetEffectLayer.Add(icon.At(index * step, 0));
            setEffectIcons.Add(icon);
            if (!isActive)
            {
                icon.SetDisabled();
                continue;
            }

            // The reached count is part of the key, so going from one step of a set to the next
            // counts as new.
            var set = (race, material, icon.ReachedMatchCount);
            reached.Add(set);
            icon.ActiveSetEffectInvoke(isNew: !activeSets.Contains(set)); // the row is made anew all the time, its light is for what is new
        }

        // Replaced as a whole, so a set that was lost and is reached again lights up as new.
        activeSets = reached;
    }

    public void OnSetEffectIconClick(SetEffectIcon icon)
    {
        if (Session.GameManager is { Lesson: 1 } && !NewTutorialProcessor.Instance.IsShowingSetEffectPopup)
            return; // nobody knows yet what a set is

        var index = setEffectIcons.IndexOf(icon);
        var detail = new PopupSetEffectDetail();
        detail.BuildOnce();
        detail.SetUI(icon.GetRaceType(), icon.GetMaterialType(), unitData!, OffersWishes, shopAndFriendLayer.OnDesiredItemPopupClose);
        detail.StandOver(icon, index > LastSetBesideArrow ? Constants.PopupArrowAlignment.Center : Constants.PopupArrowAlignment.Left);
        SetPopup(detail, true);
    }

    // Popups

    public void OnItemClick(ItemIcon itemIcon)
    {
        if (itemIcon.GetItemData() is not { } item || Session.Battle is null) // it is over, and the next scene on its way
            return;

        // Owned items are given popup types of their own and shop offers keep theirs. The arrow is
        // at the right for both shops and at the left for everything else.
        var (type, arrow) = itemIcon.GetItemContainerType() switch
        {
            ItemContainerType.Shop => (ItemContainerType.Shop, Constants.PopupArrowAlignment.Right),
            ItemContainerType.FriendShop => (ItemContainerType.FriendShop, Constants.PopupArrowAlignment.Right),
            ItemContainerType.Inventory => (ItemContainerType.PopupInventory, Constants.PopupArrowAlignment.Left),
            ItemContainerType.Warehouse => (ItemContainerType.PopupWarehouse, Constants.PopupArrowAlignment.Left),
            var other => (other, Constants.PopupArrowAlignment.Left),
        };
        RefreshAllItems(); // the fight has changed what items are worth since, and the icon says the same as its details
        var detail = new PopupItemDetail();
        detail.BuildOnce();
        // Without the last callback the details have no way to send a wish.
        detail.Set(item, type, arrow, RemovePopup, OffersWishes ? shopAndFriendLayer.OnDesiredItemPopupClose : null);
        SetPopup(detail, false);
    }

    public void SetPopup(PopupBase popup, bool worldPositionStays)
    {
        // Remembered so that RemovePopup closes this very popup and not just whichever is open.
        this.popup = popup;
        UIManager.SetPopup(popup, worldPositionStays, RemovePopup, isAside: UIManager.HasAnyPopup()); // an item of another popup
    }

    /// <summary>
    /// The popup may have been closed elsewhere while the field still refers to it, hence IsAlive.
    /// </summary>
    public bool HavePopup() => popup is { IsAlive: true };

    public bool CannotRemovePopup() => popup is PopupItemDetail detail && detail.IsUndestroyableByTutorial();

    public void RemovePopup()
    {
        if (!HavePopup() || CannotRemovePopup())
            return;

        // The field is emptied before closing, because UIManager was given RemovePopup as a
        // callback; if closing calls it, it finds nothing left to do.
        var closed = popup!;
        popup = null;
        UIManager.ClosePopup(closed);
    }

    public void RefreshDetailPopupIsBuyable()
    {
        if (HavePopup())
            (popup as PopupItemDetail)?.RefreshBuyable();
    }

    // Items that are granted for a kill fly into their slots

    public void ReserveDroppedItem(ItemData itemData, ItemData? combineItemData)
    {
        // The first reservation stays, along with what it was merged into; a second one for the
        // same item is dropped.
        if (IsDroppedItem(itemData))
        {
            Log.Info($"The item is already reserved. {itemData.Id}");
            return;
        }

        Log.Trace($"The item is reserved. itemId : {itemData.Id}");
        droppedItems.Add((itemData, combineItemData));
    }

    /// <summary>
    /// FindIndex instead of Find, because Find would return a default tuple for no match, which is
    /// not null.
    /// </summary>
    public (ItemData Item, ItemData? Combined)? GetDroppedItem(ItemData itemData) =>
        droppedItems.FindIndex(entry => entry.Item == itemData) is >= 0 and var index ? droppedItems[index] : null;

    /// <summary>
    /// A copy, so the caller can remove reservations while going through it.
    /// </summary>
    public List<(ItemData Item, ItemData? Combined)> GetDroppedItems() => [.. droppedItems];

    /// <summary>
    /// From the next refresh on the item's icon is fully visible and the item counts for its sets.
    /// </summary>
    public void RemoveDroppedItem(ItemData itemData) => droppedItems.RemoveAll(entry => entry.Item == itemData);

    public bool IsDroppedItem(ItemData itemData) => droppedItems.Exists(entry => entry.Item == itemData);

    /// <summary>Where the item lies now, or what it was merged into. None when it is gone again.</summary>
    public InventorySlot? GetReservedDropItemSlot(ItemData dropItemData)
    {
        if (Session.Battle?.GetPlayingUnit()?.ItemInfo is not { } items)
            return null;

        var (worn, stored) = (items.GetItemDatasInInventory(), items.GetItemDatasInWarehouse());
        // First the item itself by Id, in the inventory and then in the warehouse. If it was
        // merged away, the held item of the same TID with the highest Id takes its place: for a
        // dropped Id 7 and held Ids 4 and 9 of that TID, the slot of 9 is returned.
        return SlotAt(inventoryItems, worn.FindIndex(IsItself)) ?? SlotAt(warehouseItems, stored.FindIndex(IsItself))
            ?? SlotAt(inventoryItems, NewestOfKind(worn)) ?? SlotAt(warehouseItems, NewestOfKind(stored));

        bool IsItself(ItemData item) => item.Id == dropItemData.Id;

        int NewestOfKind(List<ItemData> held)
        {
            var newest = -1;
            for (var i = 0; i < held.Count; i++)
            {
                if (held[i].TID == dropItemData.TID && (newest < 0 || held[i].Id > held[newest].Id))
                    newest = i;
            }

            return newest;
        }

        // FindIndex and NewestOfKind give -1 for no match. That becomes null here, which lets the
        // chain of ?? go on to the next place.
        static InventorySlot? SlotAt(List<InventorySlot> slots, int index) => index >= 0 && index < slots.Count ? slots[index] : null;
    }

    public void SetInventorySlotItemData(ItemData itemData, InventorySlot inventory, bool isDropped)
    {
        // An icon that is already there is reused and keeps its alpha, so isDropped matters only
        // for a new one.
        if (inventory.GetItemIcon() is { } icon)
        {
            icon.Refresh(itemData, icon.GetManager(), icon.GetItemContainerType(), Hero!);
            return;
        }

        icon = new ItemIcon();
        icon.ChangeAlphaValue(isDropped ? 0 : 1);
        icon.Refresh(itemData, inventory.GetItemManager(), inventory.GetInventorySlotPopupType(), Hero!);
        inventory.SetItemIcon(icon);
    }

    // Lessons show one thing at a time

    public void DisableRefreshButtonForTutorial() => currentShopLayer.HideRefreshButton();

    /// <summary>
    /// Reaches the current layer only, so the shop mode has to be the same as when the button was
    /// hidden.
    /// </summary>
    public void EnableRefreshButtonForTutorial() => currentShopLayer.RestoreRefreshButton();

    /// <summary>
    /// Hides the button and also clears the flag, so that OffersWishes keeps the details of items
    /// and sets from offering a wish.
    /// </summary>
    public void DisableDesireItemButtonForTutorial()
    {
        shopAndFriendLayer.HideHopeItemButton();
        isDesiredItemButtonActive = false;
    }

    public void EnableDesireItemButtonForTutorial()
    {
        shopAndFriendLayer.RestoreHopeItemButton();
        isDesiredItemButtonActive = true;
    }
}
