using MorvelUtils.Log;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>Says one thing after the other, above the fighters' heads. Whoever has something else to read misses nothing.</summary>
public sealed class NoticePrinter : Node
{
    private const int MostWaiting = 10;
    private const float PrinterWidth = 520;
    private const float PrinterHeight = 74;
    private const float Top = 84;
    private const float LowerTop = 170; // there it covers the title of the window between two rounds, and not half of it
    private const float GlideSpeed = 15;

    private readonly Func<bool> isTopTaken;
    private readonly List<Notice> notices = [];
    private readonly Label noticeText = new(Texts.Body.Centred.Wrapped.Coloured(Colours.Gold));
    private Notice? currentNotice;
    private double printedAt;

    /// <param name="isTopTaken">Something longer stands there; notices keep below it.</param>
    public NoticePrinter(Func<bool> isTopTaken)
    {
        this.isTopTaken = isTopTaken;
        this.At((Game.SurfaceWidth - PrinterWidth) / 2, Top, PrinterWidth, PrinterHeight).Hidden();
        IgnoresPointer = true;
        Add([new Picture(Pieces.Ui("panel-tooltip")) { BlocksPointer = true }.Stretched(), noticeText.At(16, 8, PrinterWidth - 32, 54)]);
    }

    /// <param name="IsOver">Asked when its turn comes: what was only true for a while may have waited too long.</param>
    public sealed record Notice(string Text, int RemainingMilliseconds, Func<bool>? IsOver = null);

    public string Text => currentNotice?.Text ?? "";

    private float Place => isTopTaken() ? LowerTop : Top;

    public void AddNotice(Notice notice)
    {
        if (notices.Count > MostWaiting)
        {
            Log.Trace($"too many notices! {notice.Text}");
            return;
        }

        notices.Add(notice);
        Active = true;
        PrintNext();
    }

    protected override void Arrange() => Y += (Place - Y) * MathF.Min(1, Game.Clocks.UnscaledDeltaTime * GlideSpeed);

    protected override void OnEveryFrame()
    {
        if (UIManager.IsFieldCovered)
            printedAt += Game.Clocks.UnscaledDeltaTime; // whoever has read half of it reads the rest afterwards
        PrintNext();
    }

    private void PrintNext()
    {
        Alpha = UIManager.IsFieldCovered ? 0 : 1;
        var now = Game.Clocks.UnscaledTime;
        if (Alpha == 0 || (currentNotice is not null && (now - printedAt) * 1000 < currentNotice.RemainingMilliseconds))
            return;

        currentNotice = null;
        notices.RemoveAll(static notice => notice.IsOver?.Invoke() == true);
        Active = notices.Count > 0;
        if (!Active)
            return;

        currentNotice = notices[0];
        notices.RemoveAt(0);
        printedAt = now;
        noticeText.Text = currentNotice.Text;
        Y = Place;
        Scale = new(0.7f);
        this.Play(this.ScaleTo(1, 0.22f, Ease.OutBack));
    }
}
