/*
 * Builds the shop for a battle with teammates: a row of own offers, a row of what the team sold,
 * and a button for one wished item. Initialize runs the set-up of the base class and then adds the
 * team's row to the same parent; the refresh methods fill the rows from the hero's and the party's
 * item data. A wish goes out as a request from OnDesiredItemPopupClose, and its icon changes when
 * DesiredItemButtonRefresh is called with the new item. Taking a wish back clears the icon at once
 * and then sends -1.
 */
using GameContents.Battle.Items;
using Protocol.GameWebAndClient;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;
using ItemContainerType = Vorn.Client.Constants.ItemContainerType;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>The hero's own shop, below it what teammates sold, at half the price, and the item that the hero wishes for.</summary>
public sealed class ShopAndFriendShopLayer : BaseShopLayer
{
    private readonly List<InventorySlot> friendShopItems = [];
    private readonly Node friendSlots = new();
    private readonly Button desiredItemButton = new Button(Looks.Blue).Named("wish");
    private readonly Picture wishMark = Pieces.Icon("wish", 52);
    private readonly ItemIcon wish = new(62);

    public ShopAndFriendShopLayer() : base(new RefreshButton(112))
    {
        Add(RefreshButton.At(524, 80));
        Add(desiredItemButton.At(640, 80, 84, 84));
        desiredItemButton.Add(wish.At(10, 5));
        desiredItemButton.Add(wishMark.At(16, 10));
        desiredItemButton.Clicked += OnDesiredItemButtonClick;
        wish.SetRayTargets(false); // the click is for the button
        wish.Active = false;
    }

    public override void Initialize()
    {
        base.Initialize();
        ShopSlots.Add(friendSlots);
        foreach (var slot in MakeSlots(isOfTeam: true))
        {
            slot.Init(ItemManager, ItemContainerType.FriendShop);
            friendShopItems.Add(slot);
            friendSlots.Add(slot);
        }
    }

    protected override IEnumerable<InventorySlot> MakeSlots() => MakeSlots(isOfTeam: false);

    /// <summary>
    /// Slot i begins at 8 + i * SlotStep in both rows, so a team offer stands right below the own
    /// offer with the same index, 82 lower. The slots are made while the result is enumerated, so a
    /// second enumeration would make new ones.
    /// </summary>
    private static IEnumerable<InventorySlot> MakeSlots(bool isOfTeam)
    {
        for (var i = 0; i < SlotCount; i++)
            yield return new InventorySlot(new ShopCell(isOfTeam).Stretched(), 124, 80, 9, 4).At(8 + i * SlotStep, isOfTeam ? 88 : 6);
    }

    protected override ItemIconOfShop MakeIcon() => new();

    public override void RefreshShop()
    {
        if (Hero is not { } hero)
            return;

        RefreshShopItems(ShopItems, hero.ItemInfo.GetItemDatasInShop(), ItemContainerType.Shop);
        BlockInFightsThatCount();
    }

    public override void RefreshFriendShop()
    {
        // A party without a shop list gives an empty list, so the row is refreshed with no offers
        // instead of keeping old ones.
        if (Hero is { } hero)
            RefreshShopItems(friendShopItems, hero.Battle.GetParty(hero.IsAlly).ItemDatasInFriendShop?.GetValues() ?? [], ItemContainerType.FriendShop);
    }

    public override void RefreshAllItems()
    {
        base.RefreshAllItems();
        RefreshIcons(friendShopItems);
    }

    public override void UpdateConcurrentlyCalculatedUI()
    {
        base.UpdateConcurrentlyCalculatedUI();
        UpdateCombatPower(friendShopItems);
    }

    // The wish

    public void HideHopeItemButton() => desiredItemButton.Active = false;

    public void RestoreHopeItemButton() => desiredItemButton.Active = true;

    public override void DesiredItemButtonRefresh(ItemData? desiredItemData)
    {
        // A TID of -1 means no wish, just as null does. If a wish comes while there is no hero,
        // the icon keeps what it had.
        if (desiredItemData is null or { TID: -1 })
            wish.Clear();
        else if (Hero is { } hero)
            wish.Refresh(desiredItemData, ItemManager, ItemContainerType.DesiredItem, hero);
        ShowWish();
    }

    /// <summary>
    /// Goes by the item that the icon holds, so it has to run after each change to wish. Without a
    /// wish the mark sits in the middle of the 84 wide button (16 + 52 + 16); with one it shrinks
    /// to 38 and moves to the right edge (46 + 38 = 84).
    /// </summary>
    private void ShowWish()
    {
        wish.Active = wish.GetItemData() is not null;
        if (wish.Active)
            wishMark.At(46, -10, 38, 38);
        else
            wishMark.At(16, 10, 52, 52);
    }

    public void OnDesiredItemButtonClick()
    {
        if (wish.GetItemData() is null)
        {
            var picker = new PopupDesiredItem();
            picker.BuildOnce();
            picker.Init(OnDesiredItemPopupClose);
            UIManager.SetPopup(picker);
            return;
        }

        UIManager.ShowConfirmAlert(StringsHelper.GetMessage(Message.Notice), StringsHelper.GetMessage(Message.UnequipHopeItem), PopupConfirmAlert.PopupType.YesOrNo, alert =>
        {
            if (alert.GetPopupResult() != PopupConfirmAlert.PopupResult.Yes)
                return;

            // The button doesn't wait for the battle's answer here; the -1 in the request is the
            // same sign for no wish that DesiredItemButtonRefresh understands.
            wish.Clear();
            ShowWish();
            Session.ItemController?.DesiredItemRequest(new ItemRequest(ItemController.GetCurrentTurn(), ItemRequestType.DesiredItem, -1, -1));
        });
    }

    /// <summary>Sends the wish unless it makes no sense; then whatever asked for it stays open.</summary>
    /// <param name="desiredItemData">None to close without a wish.</param>
    public void OnDesiredItemPopupClose(ItemData? desiredItemData)
    {
        // This check comes before the one for null, so without a game or a hero the popup isn't
        // even closed.
        if (Session.GameManager is not { } game || Hero is not { } hero)
            return;

        if (desiredItemData is null)
        {
            UIManager.ClosePopup(false);
            return;
        }

        if (hero.ItemInfo.HaveThreeLevelItem(desiredItemData.TID))
        {
            Refuse(Message.AlreadyMaxStar);
            return;
        }

        foreach (var mate in GetTeam(game, hero))
        {
            // A mate stands in the way only if it is somebody other than the hero, told by
            // nickname, wishes for the same TID, and has a battle that the game can find.
            if (mate.Nickname == hero.Nickname || mate.ItemInfo.DesiredItemData?.TID != desiredItemData.TID || game.GetRelatedBattle(mate.Nickname) is null)
                continue;

            Refuse(Message.AlreadyHopeItemOtherUser);
            return;
        }

        Session.ItemController?.DesiredItemRequest(new ItemRequest(ItemController.GetCurrentTurn(), ItemRequestType.DesiredItem, desiredItemData.TID, -1));
        UIManager.ClosePopup(false);
    }

    /// <summary>
    /// Only shows the reason and closes nothing, so the player can choose something else.
    /// </summary>
    private static void Refuse(Message reason) =>
        UIManager.ShowConfirmAlert(StringsHelper.GetMessage(Message.Notice), StringsHelper.GetMessage(reason), PopupConfirmAlert.PopupType.Confirm, isAside: true);
}
