using MorvelUtils.Log;
using Vorn.Client.Framework;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>Says one thing after the other, above the fighters' heads.</summary>
public sealed class NoticePrinter : Node
{
    private const int MostWaiting = 10;
    private const float PrinterWidth = 520;
    private const float Top = 84;
    private const float BelowTimer = ToastTimer.Bottom - 10; // the edge of a window may lie there, and not behind the letters

    private readonly ToastTimer timer;
    private readonly List<Notice> notices = [];
    private readonly Label noticeText = new(Texts.Body.Centred.Wrapped.Coloured(Colours.Gold));
    private Notice? currentNotice;
    private double printedAt;

    /// <param name="timer">Is there between the rounds; notices keep below it.</param>
    public NoticePrinter(ToastTimer timer)
    {
        this.timer = timer;
        this.At((Game.SurfaceWidth - PrinterWidth) / 2, Top, PrinterWidth, 60).Hidden();
        IgnoresPointer = true;
        Add([Pieces.Strip(0, 0, PrinterWidth, 60), noticeText.At(12, 3, PrinterWidth - 24, 52)]);
    }

    public sealed record Notice(string Text, int RemainingMilliseconds);

    public string Text => currentNotice?.Text ?? "";

    public void AddNotice(Notice notice)
    {
        if (notices.Count > MostWaiting)
        {
            Log.Trace($"too many notices! {notice.Text}");
            return;
        }

        notices.Add(notice);
        PrintNext();
    }

    protected override void Arrange() => Y = timer.IsShow() ? BelowTimer : Top;

    protected override void OnEveryFrame() => PrintNext();

    private void PrintNext()
    {
        var now = Game.Clocks.UnscaledTime;
        if (currentNotice is not null && (now - printedAt) * 1000 < currentNotice.RemainingMilliseconds)
            return;

        currentNotice = null;
        Active = notices.Count > 0;
        Alpha = SceneBase.IsAnyPopupSeen ? 0 : 1; // skills to choose would lie over it
        if (!Active || Alpha == 0)
            return;

        currentNotice = notices[0];
        notices.RemoveAt(0);
        printedAt = now;
        noticeText.Text = currentNotice.Text;
        Scale = new(0.7f);
        this.Play(this.ScaleTo(1, 0.22f, Ease.OutBack));
    }
}
