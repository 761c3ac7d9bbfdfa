/*
 * Shows a hero, what a trade does, its price and the hero's gold, and lets the trade be taken
 * once. Setup fills the card and works out the payment; OnClickBuy marks it as bought, counts the
 * gold down and calls the action it was given. Charging the hero is left to that action, as the
 * card changes only the numbers it shows. Later changes of gold come through ModifyOwnGold
 * followed by Refresh, and Explain replaces the promise with what really happened.
 */
using ClientDataContainer;
using SkiaSharp;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Parts;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Text;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>One offer for one hero. It can be taken once, with a click anywhere on it.</summary>
public sealed class SpecialTrade : Node
{
    public const float CardWidth = 320;

    private const float CardHeight = 436;

    private static readonly SKColor Price = new(0xc2, 0x33, 0x4f);
    private static readonly SKPaint Edge = new() { Color = new SKColor(0xb9, 0x8d, 0x60), IsAntialias = true };
    private static readonly SKPaint Ground = new() { Color = new SKColor(0xf7, 0xe6, 0xc4), IsAntialias = true };

    private readonly HeroBust characterPortrait = new(CardWidth - 28, 176, 0.62f);
    private readonly Label desc = new Label(Texts.Ink.Centred.Wrapped).At(22, 196, CardWidth - 44, 92);
    private readonly NumberLabel own = new(Texts.Ink.Sized(26));
    private readonly Label decrease = new(Texts.Ink.Sized(26).Right.Coloured(Price));
    private readonly Button buy = new Button(Looks.Green, StringsHelper.GetMessage(Message.Buy)).Named("take");
    private readonly Label explanation = new Label(Texts.Body.Centred.Wrapped with { VerticalAlign = VerticalAlign.Top }).At(24, 196, CardWidth - 48, 96);
    private readonly Node dim;
    private Action? onClickBuy;
    /// <summary>
    /// Nothing here sets it back, so a card serves for a single purchase.
    /// </summary>
    private bool bought;
    /// <summary>
    /// The gold before this card's payment, also after the purchase; Refresh takes the payment off
    /// for display.
    /// </summary>
    private int ownGold;
    private int decreaseGold;

    public SpecialTrade()
    {
        this.Sized(CardWidth, CardHeight);
        dim = new Node
        {
            new ColourBox(Colours.Night.WithAlpha(0xc2), 22).Stretched(), Pieces.Icon("check-mark", 92).At(CardWidth / 2 - 46, 40),
            new Label(Texts.Outlined.Sized(34).Centred, StringsHelper.GetMessage(Message.BuyCompleted)).At(10, 128, CardWidth - 20, 48), explanation,
        }.Stretched(0, 0, 0, 3).Hidden();
        var well = Pieces.LightWell(14, 296, CardWidth - 28, 52);
        well.BlocksPointer = false;
        Add(
        [
            characterPortrait.At(14, 14), desc, well, Pieces.Icon("coin", 36).At(24, 303), own.At(70, 298, 110, 48),
            decrease.At(180, 298, CardWidth - 214, 48), buy.At(14, 356, CardWidth - 28, 68), dim,
        ]);
        buy.Clicked += OnClickBuy;
        // The button and the rest of the card share one handler, and its check of bought keeps a
        // second call from buying again.
        Pointer.Clicked = _ => OnClickBuy();
    }

    public StageSpecialTradesTemplate? Template { get; private set; }

    public void Setup(CharactersTemplate hero, StageSpecialTradesTemplate template, Action onClickBuy, int gold)
    {
        characterPortrait.Show(hero, UserInfo.Instance.GetCharacterEquipSkinId(hero.Id));
        characterPortrait.Colour = Colours.Rarity[Math.Clamp(hero.Tier, 0, Colours.Rarity.Length - 1)];
        Template = template;
        desc.Text = GetDescription(template);
        (this.onClickBuy, ownGold) = (onClickBuy, gold);
        own.Show(gold);
        // Without a battle the factor is 1. The cast drops the fraction: a cost of 75 at a factor
        // of 0.5 gives 37.
        var price = (int)(template.Cost * (BattleManager.Instance.Battle?.GetSpecialTradeDiscount(isAlly: true) ?? 1));
        // With a price of 80 and 50 gold, the label still says -80, but the gold shown runs down
        // to 0 and not to -30.
        decreaseGold = Math.Min(price, gold); // who has less pays all of it
        decrease.Text = $"-{MainControl.ParseProperty(price)}";
    }

    /// <summary>
    /// Some types have a text without a number, one needs the name of an item tier in it, and the
    /// others take the bare value.
    /// </summary>
    public static string GetDescription(StageSpecialTradesTemplate template) => template.Type switch
    {
        SpecialTradeType.ThreeRoundRefreshPriceFree or SpecialTradeType.ThreeRoundDropBy2Level or SpecialTradeType.ThreeRoundHighCoolFirst
            or SpecialTradeType.LevelUpRandomItemImmediately => template.DescRef.Get(),
        SpecialTradeType.GiveRandomItemImmediately => template.DescRef.Get([StringsTemplate.GetTier((ItemTier)template.Value)]),
        _ => template.DescRef.Get([template.Value]),
    };

    public void OnClickBuy()
    {
        if (bought)
            return;

        // Has to come before Refresh, which subtracts the payment only if this is set, and before
        // the action, so that a click during it finds the trade already taken.
        bought = true;
        Refresh();
        SoundManager.Instance.SoundPlayer.HeroUpgrade.Play();
        onClickBuy?.Invoke();
        dim.Active = true;
    }

    /// <summary>Shown with the next refresh.</summary>
    public void ModifyOwnGold(int modify) => ownGold += modify;

    public void Refresh()
    {
        // Computed anew each time, so gold that comes in after the purchase isn't lost: 100 gold
        // less 30 shows 70, and after ModifyOwnGold(20) it shows 90.
        own.RunTo(bought ? ownGold - decreaseGold : ownGold);
        if (bought)
            decrease.Text = "";
    }

    /// <summary>Instead of what it promised.</summary>
    public void Explain(string text)
    {
        // The explanation belongs to the dimmed layer and appears only once that is active. It
        // begins at the same height as this text, which would show through beneath it.
        desc.Text = "";
        explanation.Text = text;
    }

    protected override void Draw(SKCanvas canvas)
    {
        canvas.DrawRoundRect(0, 0, Width, Height - 3, 22, 22, Edge);
        // Leaves a rim of 3 at the top and sides and of 4 at the bottom.
        canvas.DrawRoundRect(3, 3, Width - 6, Height - 10, 19, 19, Ground);
    }
}
