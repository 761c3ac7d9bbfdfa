/*
 * Counts down the wait between two rounds with a ring, a number and two lines of text, and offers
 * a button that skips the wait. Show and Hide open and close it. While it is open, OnEveryFrame
 * works out the time left from the battle's manager and hands the whole seconds to
 * UpdateRemainTime, which refuses a value higher than the last one. The ring moves only if the
 * value was taken, so number and ring agree.
 */
using System.Globalization;
using GameContents.Battle;
using SkiaSharp;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>Between two rounds: what comes next, and how long it takes.</summary>
public sealed class ToastTimer : Node
{
    /// <summary>What else is said meanwhile stands below it.</summary>
    public const float Bottom = 176;

    /// <summary>
    /// The colour changes at this second itself: 6 is still yellow, 5 is red.
    /// </summary>
    private const int TightSeconds = 5;

    private static readonly SKColor BaseTimeColor = new(0xff, 0xe0, 0x1d);
    private static readonly SKColor TightTimeColor = new(0xff, 0x39, 0x39);

    private readonly Label roundText = new(Texts.Outlined.Sized(24));
    private readonly Label nextRoundDescText = new(Texts.Caption.Sized(20));
    private readonly Label timeText = new(Texts.Outlined.Sized(32).Coloured(BaseTimeColor).Centred);
    private readonly Ring guage = new();
    private readonly Button readyButton = new(Looks.Blue) { Text = StringsHelper.GetMessage(StringsHelper.Message.Ready) };
    private bool isShow;
    /// <summary>
    /// The last second taken. It starts at the highest int so that the first value passes.
    /// </summary>
    private int prevRemainSec = int.MaxValue;

    public ToastTimer()
    {
        this.At(394, 80, 620, 92).Hidden(); // above the choice of the next start
        readyButton.Clicked += OnReady;
        Add([readyButton.At(494, 14, 126, 64), Pieces.Strip(40, 10, 448, 72), guage.At(0, 0, 92, 92), timeText.At(10, 10, 72, 70), roundText.At(106, 14, 372, 34), nextRoundDescText.At(106, 46, 372, 28)]);
    }

    public bool IsShow() => isShow;

    public string TimeText => timeText.Text;

    public void SetRoundText(string text) => roundText.Text = text;

    public void SetNextRoundDesc(string text) => nextRoundDescText.Text = text;

    public void Show()
    {
        guage.FillAmount = 1;
        isShow = true;
        Active = true;
        Game.Pointer.Introduce(this, isUnasked: true);
        // Only a local game can skip the wait. Without a manager the comparison is false, and the
        // button is hidden too.
        readyButton.Active = BattleManager.Instance.GameManager?.GetNetworkType() == NetworkType.Local;
        Alpha = 0;
        this.Play(this.FadeTo(1, 0.16f), unscaled: true);
    }

    public void Hide()
    {
        isShow = false;
        Active = false;
    }

    private static void OnReady()
    {
        SoundManager.PlayClickLevel1();
        // Without a manager the click is heard and nothing else happens.
        BattleManager.Instance.GameManager?.SkipWaiting();
    }

    protected override void OnEveryFrame()
    {
        if (!isShow || BattleManager.Instance.GameManager is not { } game)
            return;

        var wait = game.GetCurrentRoundWaitTime();
        var left = wait - BattleManager.Instance.GetEndRoundCorrectionSecond();
        // Below zero nothing changes and the last number stays. The cast cuts off the fraction
        // while the ring keeps it: a wait of 20 with 5.5 left shows 5 and fills 0.275. A wait of 0
        // empties the ring instead of dividing by it.
        if (left >= 0 && UpdateRemainTime((int)left))
            guage.FillAmount = wait > 0 ? (float)(left / wait) : 0;
    }

    /// <returns>False when the clock seems to run backwards: the end of the round was told anew.</returns>
    public bool UpdateRemainTime(int second)
    {
        if (second > prevRemainSec)
            return false;
        // True, so that the ring goes on shrinking within the second, while the text is left alone
        // and its bounce does not start again in every frame.
        if (second == prevRemainSec)
            return true;

        prevRemainSec = second;
        var colour = second <= TightSeconds ? TightTimeColor : BaseTimeColor;
        timeText.Style = timeText.Style.Coloured(colour);
        timeText.Text = second.ToString(CultureInfo.InvariantCulture);
        guage.Colour = colour;
        // Each new second jumps to 1.25 and shrinks back within 0.3 seconds, before the next one
        // is due.
        timeText.Scale = new(1.25f);
        timeText.Play(timeText.ScaleTo(1, 0.3f), unscaled: true);
        return true;
    }

    /// <summary>Empties as the time runs out.</summary>
    private sealed class Ring : Node
    {
        private static readonly SKPaint Edge = new() { Color = Colours.Outline, IsAntialias = true };
        private static readonly SKPaint Ground = new() { Color = new SKColor(0x33, 0x25, 0x5a), IsAntialias = true };
        private static readonly SKPaint Inner = new() { Color = Colours.Well, IsAntialias = true };

        /// <summary>
        /// Belongs to the instance, unlike the paints above, because Colour changes it.
        /// </summary>
        private readonly SKPaint line = new() { Color = BaseTimeColor, IsStroke = true, StrokeWidth = 10, StrokeCap = SKStrokeCap.Round, IsAntialias = true };

        public float FillAmount { get; set; } = 1;

        public SKColor Colour
        {
            set => line.Color = value;
        }

        protected override void Draw(SKCanvas canvas)
        {
            // Drawn from the outside in. The arc has a radius of 35 and a stroke of 10, so it
            // covers 30 to 40, between the inner disc of 29 and the ground's edge at 42.
            canvas.DrawCircle(46, 46, 46, Edge);
            canvas.DrawCircle(46, 46, 42, Ground);
            // Starts at the top and runs clockwise: 0.25 draws the quarter from twelve to three
            // o'clock.
            canvas.DrawArc(SKRect.Create(11, 11, 70, 70), -90, 360 * FillAmount, false, line);
            canvas.DrawCircle(46, 46, 29, Inner);
        }
    }
}
