/*
 * Offers one of the shop's goods in a popup. Open is the way in: it has the popup shown, keeps it
 * in UI.Current and hands the id to Setup, which looks up the goods, fills the labels and wires
 * both buttons. A purchase is given a callback that closes the popup through UI, while the close
 * button and a tap on the dimmed ground go through OnClickClose. DisposeUI drops the listeners.
 */
using ClientDataContainer;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>An offer that each player is made once, beside the road.</summary>
[View("Prefabs/Main/Shop/OneTimeLimitedGoodUI")]
public sealed class OneTimeLimitedGoodUI : UIItem
{
    /// <summary>By the rarity of the skill that is taught.</summary>
    private static readonly Message[] Descriptions =
        [Message.NormalSkillSubDescription, Message.RareSkillSubDescription, Message.HeroicSkillSubDescription, Message.LegendarySkillSubDescription];

    private readonly Ribbon title = new(640, 100, isGold: true);
    private readonly Node picture = new Node().At(376, 200, 176, 176);
    private readonly Label goodName = new Label(Texts.Ink.Wrapped.Sized(28)).At(592, 180, 304, 76);
    private readonly Label description = new Label(Texts.Ink.Wrapped.Sized(20)).At(592, 256, 304, 72);
    private readonly Label notice = new Label(Texts.InkHint.Wrapped).At(592, 328, 304, 84);
    private readonly Button buy = new Button(Looks.Gold) { Icon = Pieces.Icon("gem", 46) }.At(520, 448, 240, 84).Named("BuyOffer");
    private readonly Button close = new Button(Looks.Close).At(900, 110).Named("Close");

    public OneTimeLimitedGoodUI() => PopsUp();

    public static OpenScreen<OneTimeLimitedGoodUI> UI { get; } = new();

    protected override Node Build() => new Node
    {
        Pieces.Popup(328, 136, 624, 424), Pieces.LightWell(360, 184, 208, 208), new Glow(464, 288, 110), picture, title, goodName, description, notice, buy, close,
    }.Stretched();

    public static void Open(int goodsId)
    {
        UI.Current = JinterUIManager.ShowPopup<OneTimeLimitedGoodUI>();
        UI.Current!.Setup(goodsId);
    }

    public void Setup(int goodsId)
    {
        var goods = TemplateContainer<GoodsTemplate>.Find(goodsId);
        var good = new ShopGood(goods);
        title.Title.Text = StringsHelper.GetMessage(Message.OneTimeLimitedGodosTitle);
        goodName.Text = good.Name;
        // CharacterTier is the index here and has to be 0 to 3: a 2 picks the heroic text, and
        // anything outside throws.
        description.Text = StringsHelper.GetMessage(Descriptions[goods.RewardConditionalRef.CharacterTier]);
        notice.Text = StringsHelper.GetMessage(Message.DontWorryCanBuyAtShopButJustOnce);
        buy.Text = good.Cost;
        // Walks a copy, as destroying a child may change the list of children. Without this loop a
        // second Setup would add its picture to the first.
        foreach (var old in picture.Children.ToArray())
            old.Destroy();
        // The same 176 as the sides of the node that holds it.
        picture.Add(good.MakePicture(176));
        On(buy, () => good.Purchase(static () => UI.Close()));
        On(close, OnClickClose);
    }

    public override void DisposeUI() => ClearListeners();

    public override void OnDimClick() => OnClickClose();
}
