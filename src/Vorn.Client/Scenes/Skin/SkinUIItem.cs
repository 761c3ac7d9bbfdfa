/*
 * A card for one look of a hero, with its portrait, name, bonus and at most one of two ways to buy
 * it. Setup works everything out from the hero and the look, and sets each part on or off
 * explicitly, so a card used again for another look keeps no state of the last one. A tap on the
 * card goes to the callback given to Setup, while the buy buttons pass the goods found there to
 * SkinControl. IsChosen can be set alone, which lets the list move the mark without a new Setup.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>One look of a hero: whether the player has it, what it gives, how to get it.</summary>
[View("Prefabs/Deck/Skin/SkinUIItem")]
public sealed class SkinUIItem : View
{
    /// <summary>
    /// Gives the card its size and also places the bonus plate, which is measured from the right
    /// edge.
    /// </summary>
    private const float CardWidth = 372;
    private const float PlateWidth = 264;

    private readonly Picture ground = new Picture("ui", "row").Stretched();
    private readonly Picture selectMarkGO = new Picture("ui", "row-selected").Stretched();
    private readonly HeroPortrait portrait = new(14, 14, 344, 384);
    private readonly Picture SilhouetteGO = new Picture("ui", "Icon_HeroHide").At(90, 80, 192, 192);
    private readonly Tag labelGO = new("teal", 28, 28);
    private readonly Label skinName = new Label(Texts.CardTitle.Centred).At(54, 404, 264, 44);
    private readonly Picture worn = new Picture("ui", "check-on").At(18, 406, 38, 38);
    private readonly Button information = new Button(Looks.RoundBlue) { Icon = Pieces.Icon("info", 34) }.At(306, 4, 64, 64).Named("Information");
    private readonly Button purchase = new Button(Looks.Green) { Icon = Pieces.Icon("gem", 44) }.At(66, 310, 240, 76).Named("Purchase");
    private readonly Button moveShop = new Button(Looks.Blue).At(66, 310, 240, 76).Named("MoveShop");
    private readonly Node informationGO = new Node { IgnoresPointer = true };
    private readonly Picture informationPlate = new Picture("ui", "panel-tooltip").Stretched();
    private readonly Label informationText = new Label(Texts.Body.Centred.Coloured(Colours.Good));
    private readonly Label informationNotice = new(Texts.Caption.Centred);

    public SkinUIItem() => this.Sized(CardWidth, 464);

    /// <summary>Null before the first use.</summary>
    public SkinsTemplate? Skin { get; private set; }

    /// <summary>
    /// Exactly one of the two backgrounds is active after each call.
    /// </summary>
    public bool IsChosen
    {
        set
        {
            selectMarkGO.Active = value;
            ground.Active = !value;
        }
    }

    protected override Node Build()
    {
        // Plate and texts hang on one node, so that its Active flag alone shows or hides the
        // bonus.
        informationGO.Add([informationPlate, informationText, informationNotice]);
        return new Node { ground, selectMarkGO, portrait, SilhouetteGO, labelGO, skinName, worn, purchase, moveShop, informationGO, information }.Stretched();
    }

    public void Setup(CharactersTemplate template, CharacterUpgradedData hero, SkinsTemplate skin, bool isChosen, Action<SkinsTemplate> select)
    {
        Skin = skin;
        IsChosen = isChosen;
        Name = skin.StringId;
        // Tier 0 is the hero's plain look, which takes portrait and name from the hero's template.
        // The result may be null, and then the silhouette stands in and the information button
        // goes away.
        var picture = skin.Tier == 0 ? AtlasControl.GetCharacterPortrait(template) : AtlasControl.GetCharacterSkinPortrait(skin);
        var isOwned = SkinControl.IsOwned(hero, skin);
        portrait.Tier = template.Tier;
        portrait.Sprite = picture;
        portrait.IsDim = !isOwned;
        SilhouetteGO.Active = picture is null;
        labelGO.Active = skin.Tier == 0;
        labelGO.Text = StringsHelper.GetMessage(Message.SkinBasic);
        skinName.Text = skin.Tier == 0 ? template.NameRef.Get() : skin.NameRef.Get();

        worn.Active = SkinControl.GetSkinTemplateID(skin) == SkinControl.GetEquippedSkin(hero);
        information.Active = !skin.IsDefault && picture is not null;
        // Closes a plate that was left open when the card showed another look.
        informationGO.Active = false;
        ShowBonus(SkinControl.AddStat(skin.Stat));

        // Null for an owned look, which turns both buy buttons off. Otherwise AlwaysSale decides:
        // true shows the purchase button with its price, false the one for the shop.
        var goods = isOwned ? null : SkinControl.GetGoods(skin);
        purchase.Active = goods is { AlwaysSale: true };
        // Without goods this is an empty text on a button that is off.
        purchase.Text = $"{goods?.Asset.Value}";
        moveShop.Active = goods is { AlwaysSale: false };
        moveShop.Text = StringsHelper.GetMessage(Message.SkinMoveShop);

        On(this, () => select(skin));
        On(information, OnClickInformation);
        // The goods can't be null on a click: either button is active only if its pattern matched,
        // which null does not.
        On(purchase, () => OnClickBuy(goods!));
        On(moveShop, () => OnClickBuy(goods!));
    }

    /// <summary>A plate as high as its lines, under the button that shows it.</summary>
    private void ShowBonus(string bonus)
    {
        informationText.Text = bonus;
        informationNotice.Text = StringsHelper.GetMessage(Message.Appliedpurchase);
        // Each line break adds 26 to the height, and an empty bonus still counts as one line. Two
        // breaks give 78, so the plate is 144 high and the notice starts at 96.
        var lines = 26 * (1 + bonus.Count(static letter => letter == '\n'));
        // The left edge is 372 - 264 - 10 = 98, which leaves 10 free on the right.
        informationGO.At(CardWidth - PlateWidth - 10, 74, PlateWidth, lines + 66);
        informationText.At(12, 14, PlateWidth - 24, lines);
        informationNotice.At(12, 18 + lines, PlateWidth - 24, 28);
    }

    private void OnClickInformation()
    {
        SoundManager.PlayClickLevel1();
        informationGO.Active = !informationGO.Active;
    }

    private static void OnClickBuy(GoodsTemplate goods)
    {
        SoundManager.PlayClickLevel1();
        SkinControl.Buy(goods);
    }
}
