/*
 * Fills a popup with one item and offers what fits the place where it lies: selling, moving or
 * wishing for owned items, buying from a shop, or confirming a drop. Set drives it: it stores the
 * item, its Type and the callbacks, then a chain of private steps fills the nodes laid out by
 * Build and picks the active buttons. Selling, moving and buying send a request to the session's
 * ItemController and end in OnClose, which tells the opener. RefreshBuyable and RemoveIfSold react
 * to later changes and read what Set kept, so Set has to come first.
 */
using System.Numerics;
using ClientDataContainer;
using GameContents.Battle.Items;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using SkiaSharp;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Parts;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Text;
using Vorn.Engine.Widgets;
using ItemContainerType = Vorn.Client.Constants.ItemContainerType;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>What an item is, what it does for the hero, and what can be done with it where it lies.</summary>
public sealed class PopupItemDetail : PopupBase
{
    private const int TitleText = 30123;
    private const int SellText = 10086;
    private const int ToWarehouseText = 10087;
    private const int ToInventoryText = 10088;
    private const int WishText = 10089;
    private const int BuyText = 10090;
    private const int NotEnoughGoldText = 10091;
    private const float PopupWidth = 560;
    /// <summary>
    /// Two rows of stats need 280 + 2 * 50 + 122 = 502, so the popup starts to grow at the third
    /// row.
    /// </summary>
    private const float LeastHeight = 504;
    private const float StatsTop = 280;
    private const float StatStep = 50;
    private const float DrawerTime = 0.22f;

    private readonly SimpleItemIcon itemIcon = new(136);
    private readonly Label itemName = new Label(Texts.Ink.Sized(28)).At(188, 56, 340, 40);
    private readonly Tag itemLevel = new("violet");
    private readonly Picture itemRaceIcon = new Picture().Sized(36, 36);
    private readonly Picture itemMaterialIcon = new Picture().Sized(36, 36);
    private readonly Label itemDesc = new Label(Texts.InkHint.Wrapped with { VerticalAlign = VerticalAlign.Top }).At(188, 138, 348, 68);
    private readonly Label powerUpLabel = new Label(Texts.InkHint.Sized(20)).At(44, 208, 280, 58);
    private readonly Label powerUpValue = new Label(Texts.Ink.Sized(34).Right).At(324, 208, 180, 58);
    /// <summary>
    /// Shown instead of powerUpValue when GetPrecalculatedTotalPower reports a combination. Once
    /// started it has to be stopped again, which OnClose, OnClickHope and ReleaseResources do.
    /// </summary>
    private readonly CombatPowerRandomNumberEffect combatPowerRandomNumberEffect = new(Texts.Ink.Sized(34).Coloured(Colours.InkGood));
    private readonly Grid itemAbilityGrid = new(2) { Gap = new(8, 6) };
    private readonly ItemComponents itemSpecDetailLayer = new();
    private readonly Button detailButton = new Button(Looks.RoundBlue).Named("detail");
    private readonly Picture detailButtonImage = Pieces.Icon("arrow-right", 36);
    private readonly Button sellButton = new Button(Looks.Blue).Named("sell");
    private readonly Label sellPrice = new(Texts.Button.Sized(22));
    /// <summary>
    /// The dark box blocks the pointer, so while this cover is active a press doesn't reach the
    /// sell button beneath it.
    /// </summary>
    private readonly Node sellButtonBlockImage = new Node { new ColourBox(Colours.Night.WithAlpha(0xb0), 20) { BlocksPointer = true }.Stretched(), Pieces.Icon("lock", 40).Centred(0, -4) };
    private readonly Button moveButton = new Button(Looks.Blue).Named("move");
    private readonly Button hopeItemButton = new Button(Looks.Blue, StringsHelper.GetMessage(WishText)).Named("hope");
    private readonly Button buyButton = new Button(Looks.Gold).Named("buy");
    private readonly Label buyPrice = new(Texts.MainButton);
    private readonly Row buyOffer = new(10, 0.5f);
    private readonly Button acquireButton = new Button(Looks.Gold) { Icon = Pieces.Icon("check-mark", 52) }.Named("acquire");
    private readonly Row buttons = new(8) { Along = 0.5f };
    private readonly Picture body = Pieces.Popup(0, 0, PopupWidth, LeastHeight);
    private ItemData itemData = null!; // Set comes before anything is shown
    /// <summary>
    /// The owner at the time of Set. itemData is the caller's own object and its Owner can change
    /// later, so RemoveIfSold needs this earlier value to notice it.
    /// </summary>
    private string firstOwner = "";
    private bool undestroyableByClickForTutorial;
    private Action? onCloseCallback;
    private Action<ItemData?>? onDesiredItemCallback;

    /// <summary>What the popup shows the item as.</summary>
    public ItemContainerType Type { get; private set; } = ItemContainerType.Max;

    public override bool IsForChoosing => true;

    private static BattleManager Session => BattleManager.Instance;

    /// <summary>
    /// The null-forgiving marks state a precondition: use the popup only while there is a battle
    /// with a playing unit, or reading the hero throws.
    /// </summary>
    private static Unit Hero => BattleManager.Instance.Battle!.GetPlayingUnit()!;

    /// <summary>
    /// Dropped and the starting value Max are neither on offer nor owned, so this isn't the
    /// opposite of IsOwned.
    /// </summary>
    private bool IsOffer => Type is ItemContainerType.Shop or ItemContainerType.FriendShop;

    /// <summary>Where a finger points at the button that buys the item; none when it isn't for sale.</summary>
    public Vector2? BuyPlace => IsOffer ? buyButton.ToWorld(new(buyButton.Width - 40, 0)) : null;

    private bool IsOwned => Type is ItemContainerType.PopupInventory or ItemContainerType.PopupWarehouse;

    protected override Node Build()
    {
        SetUpButtons();
        itemSpecDetailLayer.Active = false;
        detailButton.Add(detailButtonImage.At(14, 8));
        // Later children lie over earlier ones: the detail drawer comes before body so that it can
        // slide out from behind it.
        return new Node
        {
            itemSpecDetailLayer.At(PopupWidth - 28, 88),
            body,
            new Ribbon(PopupWidth / 2, -38) { Title = { Text = StringsHelper.GetMessage(TitleText) } },
            itemIcon.At(32, 56),
            itemName,
            new Row(8) { itemLevel, itemRaceIcon, itemMaterialIcon }.At(188, 96),
            itemDesc,
            Pieces.LightWell(24, 208, PopupWidth - 48, 60),
            powerUpLabel,
            powerUpValue,
            combatPowerRandomNumberEffect,
            itemAbilityGrid.At(24, StatsTop),
            buttons,
            detailButton.At(PopupWidth - 34, 206, 64, 64),
        }.Stretched();
    }

    private void SetUpButtons()
    {
        var sellOffer = new Row(6, 0.5f) { new Label(sellPrice.Style, StringsHelper.GetMessage(SellText)), Pieces.Icon("coin", 28), sellPrice };
        sellButton.Add([sellOffer.Stretched(), sellButtonBlockImage.Stretched(0, 0, 0, -11).Hidden()]);
        buyOffer.Add([new Label(Texts.MainButton, StringsHelper.GetMessage(BuyText)), Pieces.Icon("coin", 38), buyPrice]);
        buyButton.Add(buyOffer.Stretched());
        moveButton.Label.Style = hopeItemButton.Label.Style = moveButton.Label.Style.Sized(22);
        // The three buttons for owned items fill the row exactly: 164 + 200 + 132 and two gaps of
        // 8 make 512, which is PopupWidth - 48. A wider one needs room from the others.
        buttons.Add([sellButton.Sized(164, 72), moveButton.Sized(200, 72), hopeItemButton.Sized(132, 72), buyButton.Sized(320, 76), acquireButton.Sized(320, 76)]);
        On(sellButton, OnClickSell);
        On(moveButton, OnClickMove);
        On(buyButton, OnClickBuy);
        // Accepting a dropped item sends no request from here; only the close callback hears of
        // it.
        On(acquireButton, OnClose);
        On(hopeItemButton, OnClickHope);
        On(detailButton, ProcessToggleDetailInfomation);
    }

    /// <param name="onDesiredItemCallback">None where nobody can be told of a wish.</param>
    public void Set(
        ItemData itemData, ItemContainerType type, Constants.PopupArrowAlignment popupArrowAlignment, Action onCloseCallback, Action<ItemData?>? onDesiredItemCallback)
    {
        SoundManager.PlayClickLevel1();
        (this.itemData, Type, this.onCloseCallback, this.onDesiredItemCallback) = (itemData, type, onCloseCallback, onDesiredItemCallback);
        firstOwner = itemData.Owner;
        // Sets the starting state of the buttons from Type and itemData, so it must follow the
        // assignment above and precede the tutorial and wish steps, which only switch buttons off.
        // Run after them, it would switch those buttons on again.
        RefreshButton();
        ShowItem(TemplateContainer<ItemsTemplate>.Find(itemData.TID));
        itemSpecDetailLayer.Show(itemData);
        sellPrice.Text = MainControl.ParseProperty(UIInventoryManager.GetSellingPrice(itemData));
        DisableMoveAndSellButtonForTutorial();
        ShowCombatPower();
        SetTeamFightSellbutton();
        SetHopeItemButton();
        MakeTotalAbilityItemSpecString();
    }

    private void ShowItem(ItemsTemplate template)
    {
        itemIcon.Refresh(itemData);
        itemLevel.Text = $"Lv.{itemData.GetLevel()}";
        itemName.Text = template.NameRef.Get();
        itemDesc.Text = template.DescriptionRef.Get();
        itemRaceIcon.Sprite = AtlasControl.GetSetEffectIcon(template.Race);
        // Each symbol shows only if the hero has that race or material too; a missing symbol means
        // no match, not that the item has none.
        itemRaceIcon.Active = Hero.GetRaces().Contains(template.Race);
        itemMaterialIcon.Sprite = AtlasControl.GetSetEffectIcon(template.Material);
        itemMaterialIcon.Active = Hero.GetMaterials().Contains(template.Material);
    }

    /// <summary>
    /// Writes the power line by Type: an item in the inventory shows the figure from
    /// GetPowerOfWornItem, one in the warehouse or a shop shows the change it would bring, and a
    /// dropped one leaves the line empty.
    /// </summary>
    private void ShowCombatPower()
    {
        var power = Hero.GetCurrentTotalPower();
        if (Type == ItemContainerType.PopupInventory)
        {
            powerUpLabel.Text = StringsHelper.GetMessage(Message.PowerOfThisItem);
            powerUpValue.Text = MainControl.ParseProperty(ItemIcon.GetPowerOfWornItem(Hero, itemData, power));
            return;
        }

        if (!IsOffer && !IsOwned)
            return;

        powerUpLabel.Text = StringsHelper.GetMessage(Message.PowerUp);
        var (isCombined, powerWithItem) = Hero.GetPrecalculatedTotalPower(itemData, clearWarehouse: true);
        powerUpValue.Text = isCombined ? "+?" : ItemIcon.WriteChange(powerWithItem - power);
        // With 1000 now, 1150 gives a change of 150 in the good colour, 950 gives -50 in red, and
        // an equal figure stays in plain ink. A combination counts as good, whatever the figures
        // say.
        powerUpValue.Style = powerUpValue.Style.Coloured(isCombined || powerWithItem > power ? Colours.InkGood : powerWithItem < power ? new SKColor(0xc2, 0x33, 0x4f) : Colours.Ink);
        powerUpValue.Active = !isCombined;
        if (!isCombined)
            return;

        combatPowerRandomNumberEffect.StartRandomNumberEffect(ItemIcon.GuessDigits(power));
        // 504 is the right edge of powerUpValue (324 + 180). Taking off the effect's own width
        // aligns it on the right like the label it replaces.
        combatPowerRandomNumberEffect.At(504 - combatPowerRandomNumberEffect.Width, 214);
    }

    /// <summary>Everything that the item adds, also what it gained by merging.</summary>
    private void MakeTotalAbilityItemSpecString()
    {
        // A list searched by label keeps the stats in the order in which they first appear. Equal
        // labels from several templates are summed, so 10 and 15 under one label become a single
        // entry of 25.
        var totals = new List<(string Label, int Value)>();
        foreach (var template in ItemInfoForBattle.GetTemplates(itemData))
        {
            foreach (var (label, value) in ItemHelper.GetItemSpecWithoutZeroValue(template))
            {
                var known = totals.FindIndex(total => total.Label == label);
                if (known < 0)
                    totals.Add((label, value));
                else
                    totals[known] = (label, totals[known].Value + value);
            }
        }

        foreach (var (label, value) in totals)
        {
            var ability = new AbilityItem();
            ability.SetAbilityName(label);
            ability.SetAbilityNum(value);
            // Entries are only appended, so the method counts on an empty grid and Set on one call
            // per popup.
            itemAbilityGrid.Add(ability);
        }

        // The grid has two columns; an odd count would leave half a row bare, so a dimmed entry
        // without name or number fills it.
        if (totals.Count % 2 == 1)
        {
            var filler = new AbilityItem();
            filler.SetDim(true);
            itemAbilityGrid.Add(filler);
        }

        // Adding 1 before the integer division rounds the rows up: five stats make 3 rows and 280
        // + 150 + 122 = 552, while up to four stay at 504.
        var height = MathF.Max(LeastHeight, StatsTop + (totals.Count + 1) / 2 * StatStep + 122);
        this.At((Game.SurfaceWidth - PopupWidth) / 2, MathF.Round((Game.SurfaceHeight - height) / 2) + 16, PopupWidth, height);
        // body was made with LeastHeight and isn't stretched, so it has to be given the final size
        // by hand. The button row likewise hangs 100 above the new bottom edge.
        body.Size = Size;
        buttons.At(24, height - 100, PopupWidth - 48, 76);
    }

    // Buttons

    private void RefreshButton()
    {
        acquireButton.Active = Type == ItemContainerType.Dropped;
        buyButton.Active = IsOffer;
        sellButton.Active = moveButton.Active = hopeItemButton.Active = !IsOffer && Type != ItemContainerType.Dropped;
        CheckBuyable();
        if (Type is ItemContainerType.PopupWarehouse or ItemContainerType.PopupInventory)
            moveButton.Text = StringsHelper.GetMessage(Type == ItemContainerType.PopupWarehouse ? ToInventoryText : ToWarehouseText);
        else if (!IsOffer && Type != ItemContainerType.Dropped)
            Log.Warn("do not enter here");
    }

    /// <summary>
    /// Works out price and discount anew on each call and brings the button into line with the
    /// hero's gold. False can also mean that the item isn't for sale at all, in which case nothing
    /// is touched.
    /// </summary>
    public bool CheckBuyable()
    {
        if (!IsOffer)
            return false;

        var price = ItemDataHelper.Instance.GetItemPrice(itemData, Type == ItemContainerType.FriendShop, Session.Battle!.GetDiscount());
        var isBuyable = Hero.ItemInfo.CanDecreaseGold(price);
        buyButton.Enabled = isBuyable;
        // The row with the price and the button's own text share one place, so exactly one of them
        // is shown: the row when gold suffices, the text when it doesn't.
        buyOffer.Active = isBuyable;
        buyPrice.Text = MainControl.ParseProperty(price);
        buyButton.Text = isBuyable ? "" : StringsHelper.GetMessage(NotEnoughGoldText);
        return isBuyable;
    }

    /// <summary>The hero's gold has changed.</summary>
    public void RefreshBuyable() => CheckBuyable();

    /// <summary>A teammate may have been quicker.</summary>
    public void RemoveIfSold()
    {
        // Only a friend shop item can be taken by someone else in this way; for other types the
        // owner isn't looked at.
        if (Type == ItemContainerType.FriendShop && itemData.Owner != firstOwner)
            UIManager.ClosePopup(this);
    }

    private void DisableMoveAndSellButtonForTutorial()
    {
        // Without a GameManager the pattern doesn't match and the buttons stay as RefreshButton
        // left them.
        if (Session.GameManager is { Lesson: 1 or 2, Round: 0 })
            sellButton.Active = moveButton.Active = hopeItemButton.Active = false;
    }

    private void SetTeamFightSellbutton()
    {
        // In a round between players an owned item can't be sold until the battle has ended. In
        // other rounds the cover stays hidden, as SetUpButtons left it.
        if (IsOwned && Session.GameManager?.IsRoundBetweenPlayers() == true)
            sellButtonBlockImage.Active = !Session.IsBattleEnded();
    }

    private void SetHopeItemButton()
    {
        // Only ever hides the button. A wish needs a listener, and an item for which
        // HaveThreeLevelItem answers true needs no more copies.
        if (onDesiredItemCallback is null || Hero.ItemInfo.HaveThreeLevelItem(itemData.TID))
            hopeItemButton.Active = false;
    }

    /// <summary>
    /// Type picks the request, as the controller has one for each place. The popup closes at once
    /// without waiting for an answer, and the item isn't changed here.
    /// </summary>
    private void OnClickSell()
    {
        if (Type == ItemContainerType.PopupWarehouse)
            Session.ItemController?.RequestSellItemInWarehouse(itemData);
        else if (Type == ItemContainerType.PopupInventory)
            Session.ItemController?.RequestSellItemInInventory(itemData);
        else
            Log.Error("do not enter here");
        OnClose();
    }

    private void OnClickMove()
    {
        if (Type == ItemContainerType.PopupWarehouse)
        {
            if (Hero.ItemInfo.GetItemDatasInInventory().Count >= Consts.MaxItemSlot)
                Refusal.Say(Message.NoRoomForItem);
            Session.ItemController?.RequestEquipItemInInventory(itemData);
        }
        else if (Type == ItemContainerType.PopupInventory)
        {
            if (Hero.ItemInfo.GetItemDatasInWarehouse().Count >= Consts.MaxItemInWarehouse)
                Refusal.Say(Message.NoRoomForItem);
            Session.ItemController?.RequestMoveItemToWarehouse(itemData);
        }
        else
        {
            Log.Error("do not enter here");
        }

        OnClose();
    }

    private void OnClickBuy()
    {
        // The lesson's hold ends with the press itself, before gold is checked.
        undestroyableByClickForTutorial = false;
        // The hero's gold may have changed since the button was last updated, so it is checked
        // again. If it falls short, the button already says so and the popup stays open.
        if (!CheckBuyable())
            return;

        if (!Hero.ItemInfo.CanAdd(itemData))
            Refusal.Say(Message.NoRoomForItem);
        if (Type == ItemContainerType.FriendShop)
            Session.ItemController?.RequestBuyItemInFriendShop(itemData);
        else
            Session.ItemController?.RequestBuyItem(itemData);
        OnClose();
    }

    private void OnClickHope()
    {
        combatPowerRandomNumberEffect.StopRandomNumberEffect();
        // Unlike the other actions this one doesn't go through OnClose; whether the popup stays is
        // up to the callback.
        onDesiredItemCallback?.Invoke(itemData);
    }

    private void ProcessToggleDetailInfomation()
    {
        var opens = !itemSpecDetailLayer.Active;
        itemSpecDetailLayer.Active = opens;
        detailButtonImage.Scale = new(opens ? -1 : 1, 1);
        if (!opens)
            return;

        // Put back by its own width before each opening, so that it starts behind the body: a
        // drawer 300 wide slides from 232 to 532. The move runs on unscaled time, and closing just
        // switches the drawer off.
        itemSpecDetailLayer.X = PopupWidth - 28 - itemSpecDetailLayer.Width;
        itemSpecDetailLayer.Play(itemSpecDetailLayer.MoveTo(PopupWidth - 28, itemSpecDetailLayer.Y, DrawerTime), unscaled: true);
    }

    /// <summary>A lesson holds the popup open until the player buys.</summary>
    public void SetUndestroyableByClickForTutorial() => undestroyableByClickForTutorial = true;

    /// <summary>
    /// Only gives the answer. OnClose and RemoveIfSold don't look at the flag, so whoever closes
    /// the popup on an outside click has to ask.
    /// </summary>
    public bool IsUndestroyableByTutorial() => undestroyableByClickForTutorial;

    /// <summary>
    /// Doesn't remove the popup itself: it ends the effect and leaves the rest to the opener's
    /// callback.
    /// </summary>
    private void OnClose()
    {
        SoundManager.PlayClickLevel2();
        combatPowerRandomNumberEffect.StopRandomNumberEffect();
        onCloseCallback?.Invoke();
    }

    /// <summary>
    /// RemoveIfSold closes the popup without OnClose, so stopping the effect can't rest on OnClose
    /// alone.
    /// </summary>
    public override void ReleaseResources() => combatPowerRandomNumberEffect.StopRandomNumberEffect();
}
