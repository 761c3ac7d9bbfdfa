/*
 * A shop button that asks for new offers and shows what the next ones cost: a price, a tag for
 * free ones, or a counter of free uses or rounds. The two SetSpecialTrade methods store what is
 * left and show the counter, while SetPrice reads the battle's current price and decides which
 * display applies. A click sends the request and counts one free use down. The price row and the
 * counter share one place, and exactly one of them is active.
 */
using System.Globalization;
using Protocol.GameWebAndClient;
using SkiaSharp;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>New offers for gold. While they cost nothing its arrow turns.</summary>
public sealed class RefreshButton : Button
{
    private const float RotateSpeed = 150; // degrees in a second

    private readonly Picture icon = Pieces.Icon("refresh", 42);
    private readonly Picture coin = Pieces.Icon("coin", 26);
    private readonly Label text = new(Texts.Button.Sized(22));
    private readonly Label txtRemainRound = new(Texts.Button.Sized(22));
    private readonly Row transformPrice;
    private readonly Tag freeTag;
    /// <summary>
    /// Starting as free makes the first SetPrice that finds a real price introduce the button.
    /// </summary>
    private bool isFree = true; // as the last one between two rounds
    private int remainFreePriceCount;
    private bool isSetSpecialTrade;
    private int remainRound;

    public RefreshButton(float width) : base(Looks.Blue)
    {
        this.Sized(width, 88).Named("refresh");
        // A wide button has the icon at the left and the price beside it; a narrow one has the
        // icon above the price. At 200 the price row starts at 68 and is 128 wide, at 120 it
        // starts at 4 and is 112 wide.
        var isWide = width > 150;
        transformPrice = new Row(4) { coin, text };
        Add(isWide ? icon.At(18, 16) : icon.At((width - 42) / 2, 3));
        transformPrice.Along = 0.5f;
        var left = isWide ? 68 : 4;
        Add(transformPrice.At(left, isWide ? 22 : 43, width - left - 4, 32));
        Add(txtRemainRound.At(left, isWide ? 22 : 43, width - left - 4, 32).Hidden());
        freeTag = new Tag(StringsHelper.GetMessage(StringsHelper.Message.FreeOfCharge));
        Add(freeTag.At(isWide ? width - freeTag.Width - 14 : (width - freeTag.Width) / 2, isWide ? 24 : 45).Hidden());
        Clicked += OnClickRefreshButton;
    }

    /// <summary>
    /// Without a battle the price is 0, which SetPrice takes as free.
    /// </summary>
    private static int Price => BattleManager.Instance.Battle?.GetCurrentPlayerRefreshPrice() ?? 0;

    /// <summary>
    /// Gives "-" for a free refresh, although the label with that text is hidden behind the tag.
    /// </summary>
    public string PriceText => transformPrice.Active ? text.Text : txtRemainRound.Text;

    public void OnClickRefreshButton()
    {
        // Compared with false because the chain can give null: without a battle or unit no lack of
        // gold is reported.
        if (BattleManager.Instance.Battle?.GetPlayingUnit()?.ItemInfo.CanDecreaseGold(Price) == false)
            Refusal.Say(StringsHelper.Message.LackOfGold);
        BattleManager.Instance.RequestRefreshShop();
        // Counted down here without waiting for an answer; the text on the button follows at the
        // next SetPrice.
        if (remainFreePriceCount > 0)
            remainFreePriceCount--;
    }

    /// <summary>A trade makes them free for some rounds.</summary>
    public void SetSpecialTradeFreePriceRound(int remainRound)
    {
        isSetSpecialTrade = true;
        this.remainRound = remainRound;
        ShowCounter(StringsHelper.GetMessage(StringsHelper.Message.RoundsLeft, remainRound));
    }

    /// <summary>Some are free after a revival.</summary>
    public void SetSpecialTradeFreePriceTurn(bool active, int remainCount)
    {
        // Only swaps the counter for the price row. Tag, coin and text are left to SetPrice, which
        // goes on to set them.
        if (!active)
        {
            txtRemainRound.Active = false;
            transformPrice.Active = true;
            return;
        }

        remainFreePriceCount = remainCount;
        ShowCounter(string.Create(CultureInfo.InvariantCulture, $"({remainCount}/{Consts.FreeRefreshesAfterDefeat})"));
    }

    private void ShowCounter(string count)
    {
        transformPrice.Active = freeTag.Active = false;
        txtRemainRound.Active = true;
        txtRemainRound.Text = count;
    }

    public void SetPrice()
    {
        var price = Price;
        // Fires only on the change from free to paid, so a price that merely rises introduces
        // nothing.
        if (isFree && price > 0)
            UIManager.Introduce(this); // nobody pays who meant the one for nothing
        isFree = price == 0;
        // Free uses go before free rounds. If uses are left but the price isn't 0, neither counter
        // applies and the plain price is shown.
        if (remainFreePriceCount >= 1 && price == 0)
            SetSpecialTradeFreePriceTurn(true, remainFreePriceCount);
        else if (isSetSpecialTrade && remainFreePriceCount < 1)
            SetSpecialTradeFreePriceRound(remainRound);
        else
            SetSpecialTradeFreePriceTurn(false, 0);
        // A counter is showing and has already hidden the tag.
        if (!transformPrice.Active)
            return;

        freeTag.Active = isFree;
        coin.Active = text.Active = !isFree;
        text.Text = isFree ? "-" : MainControl.ParseProperty(price);
    }

    /// <summary>
    /// A small label on a rounded ground, as wide as its text plus 9 at each side. It ignores the
    /// pointer so that presses reach the button under it.
    /// </summary>
    private sealed class Tag : Node
    {
        private static readonly SKPaint Edge = new() { Color = Colours.Outline, IsAntialias = true };
        private static readonly SKPaint Ground = new() { Color = new SKColor(0xff, 0xc9, 0x4d), IsAntialias = true };

        public Tag(string text)
        {
            var label = new Label(Texts.Body.Sized(19).Coloured(Colours.Outline).Centred) { Text = text };
            this.Sized(MathF.Ceiling(label.FullWidth) + 18, 28);
            Add(label.At(0, 0, Width, 27));
            IgnoresPointer = true;
        }

        protected override void Draw(SKCanvas canvas)
        {
            canvas.DrawRoundRect(0, 0, Width, Height, 10, 10, Edge);
            // Drawn 3 inside the first shape, which leaves a rim 3 wide; the radius shrinks from
            // 10 to 7 to keep the rim even at the corners.
            canvas.DrawRoundRect(3, 3, Width - 6, Height - 6, 7, 7, Ground);
        }
    }

    protected override void OnEveryFrame()
    {
        base.OnEveryFrame();
        // At 150 degrees a second a turn takes 2.4 seconds, whatever the game's time scale. The
        // remainder keeps the angle below 360, and a paid price or a counter sets the arrow
        // upright again.
        icon.Rotation = isFree && transformPrice.Active ? (icon.Rotation + RotateSpeed * Game.Clocks.UnscaledDeltaTime) % 360 : 0;
    }
}
