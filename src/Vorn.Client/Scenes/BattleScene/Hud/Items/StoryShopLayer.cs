/*
 * Sells items to a hero who plays alone, with a buy button under each slot. Slots and buttons
 * belong together by index: buyButtons[i] sells what ShopItems[i] holds. Each refresh copies item,
 * price and affordability from the icons to the buttons, and a click sends a request for whatever
 * the slot holds at that moment.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;
using ItemContainerType = Vorn.Client.Constants.ItemContainerType;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>The shop of a hero without teammates: fewer offers, each with a button to buy it.</summary>
public sealed class StoryShopLayer : BaseShopLayer
{
    private readonly List<BuyButton> buyButtons = [];

    public StoryShopLayer() : base(new RefreshButton(200)) => Add(RefreshButton.At(524, 80));

    public override void Initialize()
    {
        for (var i = 0; i < SlotCount; i++)
        {
            var button = new BuyButton().At(10 + i * SlotStep, 102, 120, 68);
            button.Clicked += () => OnBuyButtonClick(button);
            buyButtons.Add(button);
            ShopSlots.Add(button);
        }

        base.Initialize();
    }

    protected override IEnumerable<InventorySlot> MakeSlots()
    {
        for (var i = 0; i < SlotCount; i++)
            yield return new InventorySlot(new ShopCell(isOfTeam: false).Stretched(), 124, 92, 10, 9).At(8 + i * SlotStep, 6);
    }

    protected override ItemIconOfShop MakeIcon() => new(72, showsPrice: false);

    /// <summary>
    /// There is no row of teammates here, so callers that treat both shops alike get a call without
    /// effect.
    /// </summary>
    public override void RefreshFriendShop()
    {
    }

    public override void RefreshShop()
    {
        if (Hero is not { } hero)
            return;

        BlockInFightsThatCount();
        RefreshShopItems(ShopItems, hero.ItemInfo.GetItemDatasInShop(), ItemContainerType.Shop);
        // Has to follow RefreshShopItems, since the buttons take their prices from the icons.
        RefreshBuyButtons();
    }

    public override void RefreshAllItems()
    {
        base.RefreshAllItems();
        RefreshBuyButtons();
    }

    private void RefreshBuyButtons()
    {
        for (var i = 0; i < buyButtons.Count; i++)
        {
            var icon = ShopItems[i].GetItemIcon() as ItemIconOfShop;
            // Also called for an empty slot, because a null offer is what hides the button. Price
            // and colour then keep their old values unseen.
            buyButtons[i].SetOffer(icon?.GetItemData());
            if (icon is null)
                continue;

            buyButtons[i].SetPrice(icon.Price);
            buyButtons[i].SetDim(icon.IsDim);
        }
    }

    public void OnBuyButtonClick(BuyButton button)
    {
        if (ShopItems[buyButtons.IndexOf(button)].GetItemIcon()?.GetItemData() is not { } item)
            return;

        // These checks only tell the player the reason, and lack of gold goes first if both apply.
        // The request is sent in either case, and the battle decides.
        if (!button.Enabled)
            Refusal.Say(StringsHelper.Message.LackOfGold);
        else if (Hero?.ItemInfo.CanAdd(item) == false)
            Refusal.Say(StringsHelper.Message.NoRoomForItem);
        Session.ItemController?.RequestBuyItem(item);
    }
}

/// <summary>Buys the offer above it.</summary>
public sealed class BuyButton : Button
{
    private ItemData? offer;

    public BuyButton() : base(Looks.Green) => Icon = Pieces.Icon("coin", 30);

    /// <param name="item">None when there is nothing to buy.</param>
    public void SetOffer(ItemData? item)
    {
        Active = item is not null;
        // Compared before offer is overwritten, so a refresh with the same item doesn't introduce
        // the button again.
        if (item != offer)
            UIManager.Introduce(this);
        offer = item;
    }

    public void SetPrice(int price) => Text = MainControl.ParseProperty(price);

    /// <summary>It costs more than the hero has.</summary>
    public void SetDim(bool isDim)
    {
        // OnBuyButtonClick reads Enabled as whether the hero can pay, so it must not be switched
        // off for other reasons.
        Enabled = !isDim;
        Label.Style = Label.Style.Coloured(isDim ? Colours.Bad : Colours.Cream);
    }
}
