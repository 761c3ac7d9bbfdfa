/*
 * Holds three separate displays of the battle screen: the countdown between rounds, the panel for
 * waiting, and a printer of notices. Callers open and close the first two with Show and Hide. The
 * printer runs itself: AddNotice queues a notice and makes the node active, and OnEveryFrame
 * brings the next one when the current one's time is over, then hides the node once the queue is
 * empty.
 */
using System.Globalization;
using MorvelUtils.Log;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>Between two rounds: what comes next, and how long it takes.</summary>
public sealed class ToastTimer : Node
{
    private readonly Label round = new(Texts.Ribbon.Left);
    private readonly Label desc = new(Texts.Caption.Sized(20));
    private readonly Label seconds = new(Texts.Outlined.Sized(40).Coloured(Colours.Gold).Centred);
    private bool isShow;

    public ToastTimer()
    {
        this.At(396, 90, 488, 74).Hidden(); // above the choice of the next start
        IgnoresPointer = true;
        Add([Pieces.Strip(0, 0, 488, 74), seconds.At(8, 8, 76, 58), round.At(92, 4, 384, 38), desc.At(92, 40, 384, 28)]);
    }

    public bool IsShow() => isShow;

    public void SetRoundText(string text) => round.Text = text;

    public void SetNextRoundDesc(string text) => desc.Text = text;

    public void Show()
    {
        isShow = true;
        Active = true;
    }

    public void Hide()
    {
        isShow = false;
        Active = false;
    }

    protected override void OnEveryFrame()
    {
        // Without a manager the last number stays.
        if (BattleManager.Instance.GameManager is not { } game)
            return;

        var left = game.GetCurrentRoundWaitTime() - BattleManager.Instance.GetEndRoundCorrectionSecond();
        // A time below zero leaves the number as it is. The cast cuts off the fraction, so 7.9
        // shows 7 and the last second shows 0.
        if (left >= 0)
            seconds.Text = ((int)left).ToString(CultureInfo.InvariantCulture);
    }
}

/// <summary>Other battles of the round are still fought.</summary>
public sealed class ToastWaitngPlayer : Node
{
    private readonly Label desc = new(Texts.Value.Centred);
    private readonly Label tip = new(Texts.Hint.Centred);

    public ToastWaitngPlayer()
    {
        this.At(400, 104, 480, 88).Hidden();
        IgnoresPointer = true;
        Add([Pieces.Strip(0, 0, 480, 88), desc.At(16, 10, 448, 34), tip.At(16, 46, 448, 30)]);
    }

    public void SetDescText(string text) => desc.Text = text;

    public void SetTipText(string text) => tip.Text = text;

    public void Show() => Active = true;

    public void Hide() => Active = false;

    public bool IsShow() => Active;
}

/// <summary>Says one thing after the other.</summary>
public sealed class NoticePrinter : Node
{
    private const int MostWaiting = 10;

    private readonly Queue<Notice> notices = [];
    private readonly Label text = new(Texts.Value.Centred);
    private Notice? current;
    /// <summary>
    /// In ticks of UTC, set when a notice appears and not when it is queued, so waiting takes
    /// nothing from its time.
    /// </summary>
    private long printedTick;

    public NoticePrinter()
    {
        this.At(390, 112, 500, 52).Hidden();
        IgnoresPointer = true;
        Add([Pieces.Strip(0, 0, 500, 52), text.At(16, 8, 468, 34)]);
    }

    public sealed record Notice(string Text, int RemainingMilliseconds);

    public void AddNotice(Notice notice)
    {
        // Tested before adding: with 10 waiting one more gets in, with 11 it is logged and
        // dropped. The one being shown is no longer in the queue and does not count.
        if (notices.Count > MostWaiting)
        {
            Log.Debug($"too many notices! {notice.Text}");
            return;
        }

        notices.Enqueue(notice);
        // The text itself is set in OnEveryFrame, once the notice's turn comes.
        Active = true;
    }

    protected override void OnEveryFrame()
    {
        var now = Game.Clocks.UtcNow.Ticks;
        // Ticks are divided down to whole milliseconds: for a notice of 2000, 1999.9 counts as
        // 1999 and it stays.
        if (current is not null && (now - printedTick) / TimeSpan.TicksPerMillisecond < current.RemainingMilliseconds)
            return;

        // On an empty queue this also sets current to null, so the next notice to come has nothing
        // to wait for.
        if (!notices.TryDequeue(out current))
        {
            Active = false;
            return;
        }

        printedTick = now;
        text.Text = current.Text;
        // Starts small for each notice, so that two with the same text can be told apart.
        Scale = new(0.7f);
        this.Play(this.ScaleTo(1, 0.22f, Ease.OutBack));
    }
}
