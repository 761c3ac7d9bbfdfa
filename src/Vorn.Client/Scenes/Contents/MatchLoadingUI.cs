using System.Collections;
using ClientDataContainer;
using SkiaSharp;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>While the match server looks for other players: how long already, and something to learn meanwhile.</summary>
[View("Prefabs/Common/MatchLoadingUI")]
public sealed class MatchLoadingUI : View
{
    private const float TIP_DELAY = 7;
    private const float SECOND_DELAY = 1;
    private const float TipFadeSeconds = 0.14f;

    private readonly Ribbon match = new(640, 86);
    private readonly Label timer = new Label(Texts.Outlined.Centred.Sized(26)).At(580, 362, 120, 44);
    private readonly Label search = new Label(Texts.Value.Centred).At(400, 448, 480, 44);
    private readonly Label tip = new Label(Texts.Caption.Centred.Wrapped.Sized(20)).At(416, 504, 448, 72);
    private readonly Picture swords = Pieces.Icon("battle", 132).At(574, 240);
    private readonly Button leave = new Button(Looks.Close).At(872, 96).Named("LeaveSearch");
    private JinterCoroutine? tipCoroutine;
    private JinterCoroutine? timerCoroutine;
    private bool isAlert;

    public MatchLoadingUI()
    {
        this.Stretched();
        leave.Clicked += OnClickLeave;
    }

    protected override Node Build() => new Node
    {
        Pieces.Window(376, 120, 528, 480), new LightRing(640, 322, 112), swords, timer, match, search,
        new ColourBox(new(0x74, 0x59, 0xad)).At(400, 498, 480, 2), tip, leave,
    }.Stretched();

    protected override void OnEnabled()
    {
        if (JinterSceneManager.CurrentSceneType == SceneType.InitScene)
            return;

        match.Title.Text = StringsHelper.GetMessage(Message.Matching);
        search.Text = StringsHelper.GetMessage(Message.Search);
        tipCoroutine = JinterCoroutiner.StartCoroutine(TipStart());
        timerCoroutine = JinterCoroutiner.StartCoroutine(TimerStart());
    }

    protected override void OnDisabled()
    {
        tipCoroutine?.Dispose();
        timerCoroutine?.Dispose();
        (tipCoroutine, timerCoroutine) = (null, null);

        // The search has ended by itself: there is nothing to leave any more.
        if (isAlert && JinterUIManager.CurrentPopup is Confirm question)
            question.Close();
        isAlert = false;
    }

    protected override void OnEveryFrame()
    {
        // They strike every two seconds.
        var sinceStrike = (float)(Game.Clocks.UnscaledTime % 2);
        swords.Pivot = new(0.5f);
        swords.Scale = new(1 + 0.12f * MathF.Max(0, 1 - sinceStrike * 5));
    }

    private IEnumerator TipStart()
    {
        while (true)
        {
            tip.Text = StringsHelper.GetMessage(TipHolder.Instance.GetRandomTip());
            tip.Alpha = 0;
            tip.Play(tip.FadeTo(1, TipFadeSeconds), unscaled: true);
            yield return new JinterCoroutineTime(TIP_DELAY);
        }
    }

    private IEnumerator TimerStart()
    {
        for (var seconds = 0; ; seconds++)
        {
            timer.Text = seconds + StringsHelper.GetMessage(Message.Second);
            yield return new JinterCoroutineTime(SECOND_DELAY);
        }
    }

    public void OnClickLeave()
    {
        if (isAlert)
            return;

        isAlert = true;
        JinterUIManager.ShowConfirm(
            StringsHelper.GetMessage(Message.Notice), StringsHelper.GetMessage(Message.MatchCancelMessage),
            StringsHelper.GetMessage(Message.Confirm), StringsHelper.GetMessage(Message.Cancel), Leave, () => isAlert = false);
    }

    /// <summary>Others already count on a player whose game was found.</summary>
    private void Leave()
    {
        isAlert = false;
        if (NetworkClientModule.Instance.IsEnteringGame)
            return;

        NetworkClientModule.Instance.DisposeCMSession();
        JinterSceneManager.LoadScene(SceneType.MainScene);
    }

    /// <summary>A ring of lamps; a light runs round it.</summary>
    private sealed class LightRing : Node
    {
        private const int Lamps = 16;
        private const float RoundSeconds = 1.3f;

        private static readonly SKColor Dark = new(0x7b, 0x5c, 0xd6);
        private static readonly SKPaint Rim = new() { Color = Colours.Outline, IsAntialias = true };
        private static readonly SKPaint Ring = new() { Color = new(0x5b, 0x42, 0xb0), IsAntialias = true };
        private static readonly SKPaint Ground = new() { Color = Colours.Well, IsAntialias = true };

        private readonly SKPaint lamp = new() { IsAntialias = true };

        public LightRing(float x, float y, float radius)
        {
            this.At(x - radius, y - radius, radius * 2, radius * 2);
            IgnoresPointer = true;
        }

        protected override void Draw(SKCanvas canvas)
        {
            var middle = Width / 2;
            canvas.DrawCircle(middle, middle, middle, Rim);
            canvas.DrawCircle(middle, middle, middle - 4, Ring);
            canvas.DrawCircle(middle, middle, middle - 20, Rim);
            canvas.DrawCircle(middle, middle, middle - 23, Ground);
            var first = (float)(Game.Clocks.UnscaledTime / RoundSeconds % 1) * Lamps;
            for (var i = 0; i < Lamps; i++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * i / Lamps);
                var light = 1 - (first - i + Lamps) % Lamps / Lamps;
                light *= light;
                lamp.Color = new(Mix(Dark.Red, Colours.Gold.Red, light), Mix(Dark.Green, Colours.Gold.Green, light), Mix(Dark.Blue, Colours.Gold.Blue, light));
                canvas.DrawCircle(middle + sin * (middle - 12), middle - cos * (middle - 12), 3.5f + 4.5f * light, lamp);
            }
        }

        private static byte Mix(byte from, byte to, float share) => (byte)(from + (to - from) * share);

        protected override void OnDestroyed() => lamp.Dispose();
    }
}
