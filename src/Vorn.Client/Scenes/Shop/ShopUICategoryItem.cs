/*
 * Shows one product as a calendar page with its period, picture and price. Setup binds the
 * product, writes what stays fixed and connects the buttons; it must run before Refresh, which
 * relies on the product being there. Refresh updates only what can change while the page is shown:
 * cover, notice, information button and the colour of the price. It runs at each second change and
 * after a purchase.
 */
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>A product that comes only now and then, on a page of the calendar.</summary>
public sealed class ShopUICategoryItem : View
{
    private readonly Picture background = new Picture().At(0, -4, 264, 324);
    private readonly Label title = new Label(Texts.Outlined.Centred.Sized(22)).At(20, 40, 224, 36);
    private readonly Node icon = new Node().At(57, 80, 150, 150);
    private readonly Label description = new Label(Texts.Outlined.Centred.Sized(24)).At(12, 244, 240, 40);
    private readonly Button purchase = new Button(Looks.Green) { Icon = Pieces.Icon("clan-point", 44) }.At(20, 346, 224, 76).Named("Purchase");
    private readonly Button productInformation = new Button(Looks.RoundBlue) { Icon = Pieces.Icon("info", 28) }.At(212, -12, 60, 60).Named("Information");
    /// <summary>
    /// One cover for two cases, bought and locked; Refresh tells it which.
    /// </summary>
    private readonly DoneCover dimGO = new(72, 0.3f);
    private Product? product;

    protected override Node Build() => new Node
    {
        new Picture(Pieces.Ui("row")).At(0, 40, 264, 408), background, title, icon, description, purchase, dimGO, productInformation,
    }.Sized(264, 448);

    /// <param name="page">The picture of the calendar, Monthly or Weekly.</param>
    public void Setup(Product shown, string page, string period)
    {
        product = shown;
        background.Sprite = AtlasControl.GetCommonIcon(AtlasControl.SHOP_BACKGROUND + page);
        title.Text = period;
        // Copied to an array first, because destroying a child changes the list being walked.
        foreach (var old in icon.Children.ToArray())
            old.Destroy();
        icon.Add(shown.MakePicture(150));
        description.Text = shown.Name;
        // Written once: a cost that changes later shows only after another Setup.
        purchase.Text = shown.Cost;
        Refresh();
        TimeControl.SecondChangeHandler += Refresh;
        // Equal delegates match, so this removes exactly the subscription made above and the
        // static event lets go of the view.
        Undo(() => TimeControl.SecondChangeHandler -= Refresh);
        On(purchase, OnClickPurchase);
        // Box may be null, but Refresh shows this button only for products that have one.
        On(productInformation, SoundManager.WithClickLevel2(() => RewardControl.ShowContents(shown.Name, shown.Box!, isForSale: true)));
    }

    public void Refresh()
    {
        dimGO.Active = product!.IsBought || product.Lock is not null;
        dimGO.IsLock = product.Lock is not null;
        // The reason for a lock goes before the time of the next offer.
        dimGO.Notice = product.Lock ?? product.Restock;
        productInformation.Active = product.Box is not null;
        purchase.Label.Style = purchase.Label.Style with { Colour = product.IsAffordable ? Colours.Cream : Colours.Bad };
    }

    private void OnClickPurchase()
    {
        SoundManager.PlayClickLevel2();
        // The stamp follows Refresh, which has by then made the cover active for a bought product.
        product!.Purchase(() =>
        {
            Refresh();
            if (product.IsBought)
                dimGO.Stamp();
        });
    }
}
