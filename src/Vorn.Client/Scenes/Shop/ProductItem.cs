/*
 * Shows one product as a shelf tile and lets the player buy it or look into it. Setup has to come
 * first: it binds the product, clears what an earlier use of the pooled tile left behind and
 * connects the buttons. Refresh then copies the product's present answers into the widgets, and is
 * called again after a purchase and, for timed products, by TimeControl. Buying is left to
 * Product.Purchase, which gets a callback that updates the tile.
 */
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>A product on the shelf: picture, name, and the price on the button that buys it.</summary>
public sealed class ProductItem : View
{
    public const float TileWidth = 176;
    public const float TileHeight = 216;

    private const float PictureSize = 100;

    private static readonly ButtonLook Gift = Looks.Gold with { Calls = false, Label = Texts.Button };

    private readonly Picture ground = new Picture().Stretched();
    private readonly Node productIcon = new Node().At((TileWidth - PictureSize) / 2, 10, PictureSize, PictureSize);
    private readonly Label name = new Label(Texts.Body.Centred);
    private readonly Label note = new Label(Texts.Caption.Centred).At(8, 116, TileWidth - 16, 26);
    /// <summary>
    /// Shares place and name with the gift button; Refresh lets at most one of the two be active.
    /// </summary>
    private readonly Button purchase = new Button(Looks.Green).At(12, 144, 152, 62).Named("Purchase");
    private readonly Button gift = new Button(Gift).At(12, 144, 152, 62).Named("Purchase");
    private readonly Button productInformation = new Button(Looks.RoundBlue) { Icon = Pieces.Icon("info", 28) }.At(128, -8, 56, 56).Named("Information");
    private readonly Badge newGO = new(160, 14);
    /// <summary>
    /// Its notice starts at 144, the top of the buttons, so it fills the space that Refresh frees
    /// by hiding purchase.
    /// </summary>
    private readonly DoneCover dim = new(72, markHeight: 0.27f, noticeTop: 144);

    /// <summary>Over the button that shows it, which still takes the click that puts it away.</summary>
    private readonly Picture informationGO = new Picture(Pieces.Ui("panel-tooltip")) { IgnoresPointer = true }.At(-8, -10, TileWidth + 16, 0).Hidden();

    private readonly Label informationText = new(Texts.Caption.Centred.Wrapped.Coloured(Colours.Good));
    private readonly Label informationNotice = new(Texts.Caption.Centred);
    private Product? product;

    protected override Node Build()
    {
        informationGO.Add([informationText, informationNotice]);
        // The order is the stacking: the information button comes after the cover, so a bought or
        // locked product can still be looked at.
        return new Node { ground, productIcon, name, note, purchase, gift, newGO, dim, productInformation, informationGO }.Sized(TileWidth, TileHeight);
    }

    /// <param name="isGreen">The other kind of shelf is yellow.</param>
    public void Setup(Product shown, bool isGreen)
    {
        product = shown;
        ground.Sprite = Pieces.Ui(isGreen ? "tile-green" : "tile-yellow");
        foreach (var old in productIcon.Children.ToArray())
            old.Destroy();
        productIcon.Add(shown.MakePicture(PictureSize));
        // Refresh sets the icon only while it is null, so without this a reused tile would keep
        // the currency of its last product.
        purchase.Icon = null;
        productInformation.Active = shown.Box is not null || shown.Bonus is not null;
        informationGO.Active = false;
        Refresh();
        if (shown.IsTimed)
        {
            TimeControl.SecondChangeHandler += Refresh;
            // The event is static and would go on calling a tile that has left the shelf, so the
            // removal is registered together with the subscription.
            Undo(() => TimeControl.SecondChangeHandler -= Refresh);
        }

        On(productInformation, OnClickInformation);
        On(purchase, OnClickPurchase);
        On(gift, OnClickPurchase);
    }

    /// <summary>The player's purse, or the time, has changed.</summary>
    public void Refresh()
    {
        if (product is null)
            return;

        name.Text = product.Name;
        note.Text = product.Note;
        var hasNote = note.Text.Length > 0;
        // A note needs the strip from 116 on: the name rises from 110 to 90 and the picture from
        // 10 to -4.
        name.At(12, hasNote ? 90 : 110, TileWidth - 24, 30);
        productIcon.Y = hasNote ? -4 : 10;
        gift.Active = product.IsGift;
        purchase.Active = !gift.Active;
        // FreeCash between two films is no gift and not ready: its countdown stands on this
        // button, visible but disabled.
        purchase.Enabled = product.IsReady;
        purchase.Text = gift.Text = product.Cost;
        purchase.Label.Style = purchase.Label.Style with { Colour = product.IsAffordable ? Colours.Cream : Colours.Bad };
        if (product.CurrencyIcon is { } currency)
            purchase.Icon ??= Pieces.Icon(currency, 34);
        newGO.IsOn = product.IsNew;
        dim.Active = product.IsBought || product.Lock is not null;
        dim.IsLock = product.Lock is not null;
        dim.Notice = product.Lock ?? product.Restock;
        purchase.Active &= product.Lock is null && product.Restock.Length == 0; // the notice takes its place
    }

    private void OnClickInformation()
    {
        SoundManager.PlayClickLevel2();
        // A box wins over a bonus: its contents open elsewhere, and the panel below serves only
        // products without one.
        if (product!.Box is { } box)
        {
            RewardControl.ShowContents(product.Name, box, isForSale: true);
            return;
        }

        informationGO.Active = !informationGO.Active;
        informationText.Text = product.Bonus ?? "";
        informationNotice.Text = StringsHelper.GetMessage(StringsHelper.Message.Appliedpurchase);
        // 26 for each line: a bonus with two line breaks gives 78, so the panel is 138 high and
        // the notice stands at 94.
        var lines = 26 * (1 + informationText.Text.Count(static letter => letter == '\n'));
        informationGO.Size = new(TileWidth + 16, lines + 60);
        informationText.At(12, 14, TileWidth - 8, lines);
        informationNotice.At(12, 16 + lines, TileWidth - 8, 26);
    }

    private void OnClickPurchase()
    {
        SoundManager.PlayClickLevel2();
        // Runs only once the product reports success; a cancelled question or a failed request
        // leaves the tile as it was.
        product!.Purchase(() =>
        {
            Refresh();
            if (product.IsBought)
                dim.Stamp();
        });
    }
}
