using ClientDataContainer;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;
using SkiaSharp;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;
using ItemContainerType = Vorn.Client.Constants.ItemContainerType;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>Why an offer is worth a look.</summary>
public enum ItemTagType { None, Recommended, HardRecommended, Combinable, Max }

/// <summary>An offer of a shop: the item, what it costs, and whether it is worth a look.</summary>
public sealed class ItemIconOfShop : ItemIcon
{
    private static readonly SKColor Cover = Colours.Night.WithAlpha(0x80);

    private readonly Picture badge = new();
    private readonly Picture coin = Pieces.Icon("coin", 22);
    private readonly Label priceText = new(Texts.Body.Centred.Coloured(Colours.Gold));
    private readonly Node dim;
    private readonly Node price;

    /// <param name="size">Of the picture. The price stands beside it.</param>
    /// <param name="showsPrice">Not where a button below says it.</param>
    public ItemIconOfShop(float size = 68, bool showsPrice = true) : base(size)
    {
        this.Sized(114, showsPrice ? 76 : size);
        var right = size + 7;
        price = new Node { coin.At((114 - right - 22) / 2, 0), priceText.At(0, 19, 114 - right, 26) }.At(right, 26, 114 - right, 46);
        price.Active = showsPrice;
        dim = new ColourBox(Cover, 12).At(0, 0, size, size).Hidden(); // the red price says why, and one can still see what to save up for
        Add([dim, badge.At(size + 6, -3, 37, 37), price]);
        dim.SiblingIndex = ItemPicture.SiblingIndex + 1; // what the item is worth stays readable
    }

    public ItemTagType TagType { get; private set; }

    public int Price => ItemData is null ? 0 : ItemDataHelper.Instance.GetItemPrice(ItemData, ContainerType == ItemContainerType.FriendShop, Session.Battle?.GetDiscount() ?? 1);

    private bool IsBuyable => Session.Battle?.GetPlayingUnit()?.ItemInfo.CanDecreaseGold(Price) == true;

    public bool IsDim => dim.Active;

    public override void Refresh(ItemData itemData, IItemManager? manager, ItemContainerType popupType, Unit unit)
    {
        base.Refresh(itemData, manager, popupType, unit);
        RefreshBuyable();
        ShowRecommandIcon();
    }

    public void RefreshBuyable()
    {
        priceText.Text = MainControl.ParseProperty(Price);
        SetDim(!IsBuyable);
    }

    public void SetDim(bool isActive)
    {
        dim.Active = isActive;
        priceText.Style = priceText.Style.Coloured(isActive ? Colours.Bad : Colours.Gold);
    }

    public void SetTagType(ItemTagType tagType) => TagType = tagType;

    /// <returns>Whether there is one.</returns>
    public bool ShowRecommandIcon()
    {
        var name = TagType switch
        {
            ItemTagType.Recommended => "recommended",
            ItemTagType.HardRecommended => "best",
            ItemTagType.Combinable => "merge",
            _ => null,
        };
        badge.Active = name is not null;
        if (name is not null)
            badge.Sprite = Pieces.Ui("badge-" + name);
        return badge.Active;
    }

    protected override void OnPointerClick()
    {
        if (ItemData is not null)
            Manager?.OnItemClick(this);
    }

    protected override bool CanBeDragged()
    {
        if (IsTutorial)
            return false;
        if (IsBuyable)
            return base.CanBeDragged();

        Refusal.Say(StringsHelper.Message.LackOfGold);
        return false;
    }

    protected override void OnDragChanged(bool isDragged) => price.Alpha = badge.Alpha = isDragged ? 0 : 1;
}
