/*
 * Offers one trade for each hero, on cards laid side by side in a popup. Setup builds the frame
 * and makes a card from each offer. A click on a card lowers the gold it shows, marks it as bought
 * and then calls the offer's Buy, which is left to do the real payment. Gold that a trade hands
 * out reaches the cards through RefreshSpecialTradeGold. Done closes the popup, and trades not
 * taken are left.
 */
using System.Globalization;
using ClientDataContainer;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Text;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client.Scenes.BattleScene;

/// <param name="Hero">Who pays.</param>
/// <param name="Gold">What the hero has.</param>
/// <param name="Buy">Pays for the trade and makes it count.</param>
public sealed record SpecialTradeOffer(CharactersTemplate Hero, StageSpecialTradesTemplate Trade, int Gold, int Price, Action Buy);

/// <summary>What a beaten boss has to offer: one trade for each hero, to be taken or left.</summary>
public sealed class SpecialTradeSelector : PopupBase
{
    private const float CardStep = 348;

    private readonly List<SpecialTrade> trades = [];
    private readonly Button done = new Button(Looks.Gold) { Icon = Pieces.Icon("check-mark", 48) }.At(416, 512, 240, 76).Named("TradesDone");

    protected override Node Build()
    {
        this.At(104, 72, 1072, 608);
        On(done, OnClickDone);
        return new Node
        {
            Pieces.Popup(0, 0, 1072, 608), new Ribbon(536, -38) { Title = { Text = StringsHelper.GetMessage(Message.SpecialTrade) } }, done,
        }.Stretched();
    }

    /// <summary>
    /// Call it once for a popup: cards are added to those already there, and none is taken away.
    /// </summary>
    public void Setup(List<SpecialTradeOffer> offers)
    {
        BuildOnce();
        // Centres the row, which has one gap of 28 less than it has cards: 3 cards start at 28 and
        // end at 1044, 2 start at 202.
        var left = (1072 - offers.Count * CardStep + CardStep - SpecialTrade.CardWidth) / 2;
        foreach (var (index, offer) in offers.Index())
        {
            var card = new SpecialTrade(offer).At(left + index * CardStep, 60);
            trades.Add(card);
            Add(card);
        }
    }

    /// <summary>A trade that was taken gives gold to everybody.</summary>
    public void RefreshSpecialTradeGold(int gold) => trades.ForEach(trade => trade.ModifyOwnGold(gold));

    public void OnClickDone()
    {
        SoundManager.PlayClickLevel2();
        UIManager.ClosePopup(this);
    }

    public override void ReleaseResources()
    {
    }
}

/// <summary>One trade. The whole card takes the click.</summary>
public sealed class SpecialTrade : Node
{
    public const float CardWidth = 320;

    private readonly SpecialTradeOffer offer;
    private readonly NumberLabel own = new NumberLabel(Texts.Ink.Sized(28)).At(72, 296, 130, 48);
    private readonly Label decrease = new Label(Texts.Ink.Sized(26).Right.Coloured(new(0xc2, 0x33, 0x4f))).At(190, 296, 96, 48);
    private readonly DoneCover dim = new(92, 0.3f) { Notice = StringsHelper.GetMessage(Message.BuyCompleted) };
    /// <summary>
    /// What the label runs to. It is only for show; paying is up to Buy.
    /// </summary>
    private int ownGold;

    public SpecialTrade(SpecialTradeOffer offer)
    {
        this.offer = offer;
        ownGold = offer.Gold;
        this.Sized(CardWidth, 436).Named("Trade" + offer.Hero.SkeletonName);
        // Only the look of a button: it ignores the pointer, and the card takes the click.
        var buy = new Button(Looks.Green, StringsHelper.GetMessage(Message.Buy)) { IgnoresPointer = true }.At(14, 356, 292, 68);
        Add([
            Pieces.LightWell(0, 0, CardWidth, 436), new HeroPortrait(14, 14, 292, 176) { Sprite = AtlasControl.GetCharacterPortrait(offer.Hero), Tier = offer.Hero.Tier },
            new Label(Texts.Ink.Centred.Wrapped.Sized(20) with { VerticalAlign = VerticalAlign.Middle }, GetDescription(offer.Trade)).At(16, 196, 288, 96),
            Pieces.LightWell(14, 296, 292, 48), Pieces.Icon("coin", 36).At(24, 301), own, decrease, buy, dim,
        ]);
        Pointer.Clicked = _ => OnClickBuy();
        BlocksPointer = true;
        own.RunTo(ownGold);
        decrease.Text = $"-{offer.Price.ToString(CultureInfo.InvariantCulture)}";
    }

    /// <summary>
    /// The cover is the only record of the purchase; there is no other flag to keep in step with
    /// it.
    /// </summary>
    private bool IsBought => dim.Active;

    /// <summary>
    /// The cast drops the fraction: a cost of 25 at a factor of 0.5 gives 12. Without a battle the
    /// factor is 1.
    /// </summary>
    public static int GetPrice(StageSpecialTradesTemplate template) =>
        (int)(template.Cost * (BattleManager.Instance.Battle?.GetSpecialTradeDiscount(isAlly: true) ?? 1));

    /// <summary>
    /// The texts of the first four types take no value, the item gift names a tier, and the others
    /// print the value itself.
    /// </summary>
    public static string GetDescription(StageSpecialTradesTemplate template) => StringsHelper.GetMessage(template.Type switch
    {
        SpecialTradeType.ThreeRoundRefreshPriceFree or SpecialTradeType.ThreeRoundDropBy2Level or SpecialTradeType.ThreeRoundHighCoolFirst
            or SpecialTradeType.LevelUpRandomItemImmediately => template.DescRef.Get(),
        SpecialTradeType.GiveRandomItemImmediately => template.DescRef.Get([StringsTemplate.GetTier((ItemTier)template.Value)]),
        _ => template.DescRef.Get([template.Value]),
    });

    public void ModifyOwnGold(int modify) => own.RunTo(ownGold += modify);

    private void OnClickBuy()
    {
        if (IsBought)
            return;

        // The card is charged and stamped before Buy, because Buy may hand out gold at once: that
        // then adds to a total already reduced.
        ModifyOwnGold(-offer.Price);
        decrease.Text = "";
        SoundManager.Instance.SoundPlayer.HeroUpgrade.Play();
        dim.Stamp();
        offer.Buy();
    }
}
