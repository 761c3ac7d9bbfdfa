/*
 * Adds to the waiting window a striking swords icon, a ring of running lights and a button to
 * leave the search. ShowSecond feeds the count from the base class into Show. Leaving goes through
 * a question: OnClickLeave opens it, and Leave ends the session and loads the main scene unless a
 * game is already being entered. The flag isAlert ties these together, so that one question is
 * open at a time and OnDisabled knows whether there is one to close.
 */
using SkiaSharp;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>While the match server looks for other players: how long already, and something to learn meanwhile.</summary>
[View("Prefabs/Common/MatchLoadingUI")]
public sealed class MatchLoadingUI : GameLoadingUI
{
    private readonly Picture swords = Pieces.Icon("battle", 132).At(574, 240);
    private readonly Button leave = new Button(Looks.Close).At(872, 96).Named("LeaveSearch");
    /// <summary>
    /// True from the moment the question is opened until it is answered either way or the view is
    /// disabled.
    /// </summary>
    private bool isAlert;

    public MatchLoadingUI() => leave.Clicked += OnClickLeave;

    protected override Node[] Emblem => [new LightRing(640, 322, 112), swords];

    protected override Node Build()
    {
        var view = base.Build();
        view.Add(leave);
        return view;
    }

    protected override void ShowSecond(int waited) => Show(Message.Matching, Message.Search, waited);

    protected override void OnDisabled()
    {
        base.OnDisabled();

        // The search has ended by itself: there is nothing to leave any more.
        if (isAlert && JinterUIManager.CurrentPopup is Confirm question)
            question.Close();
        // Cleared even if no popup was closed; otherwise OnClickLeave would refuse to ask during
        // the next search.
        isAlert = false;
    }

    protected override void OnEveryFrame()
    {
        // They strike every two seconds.
        var sinceStrike = (float)(Game.Clocks.UnscaledTime % 2);
        swords.Pivot = new(0.5f);
        // The swell is gone a fifth of a second after the strike: at 0 s the scale is 1.12, at 0.1
        // s it is 1.06, and from 0.2 s until the next strike Max holds it at 1.
        swords.Scale = new(1 + 0.12f * MathF.Max(0, 1 - sinceStrike * 5));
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
        // A game may have been found while the question stood open. The answer then changes
        // nothing and the player goes on into the game.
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

        /// <summary>
        /// Its colour changes for every lamp drawn, so each ring has its own and disposes of it in
        /// OnDestroyed. The static paints keep one colour and are shared by all rings.
        /// </summary>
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
            // Place of the light as a fraction of a lamp, running from 0 towards 16 once in 1.3
            // seconds.
            var first = (float)(Game.Clocks.UnscaledTime / RoundSeconds % 1) * Lamps;
            for (var i = 0; i < Lamps; i++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * i / Lamps);
                // Brightness falls with the distance behind the light; adding Lamps keeps the
                // remainder from going below 0. With first at 4, lamp 4 gets 1, lamp 3 gets 15/16
                // and lamp 5, just ahead, gets 1/16. Squaring then shortens the tail.
                var light = 1 - (first - i + Lamps) % Lamps / Lamps;
                light *= light;
                lamp.Color = new(Mix(Dark.Red, Colours.Gold.Red, light), Mix(Dark.Green, Colours.Gold.Green, light), Mix(Dark.Blue, Colours.Gold.Blue, light));
                // Sine for x and minus cosine for y put lamp 0 at the top and let the light run
                // clockwise. The radius goes from 3.5 for a dark lamp to 8 for the brightest.
                canvas.DrawCircle(middle + sin * (middle - 12), middle - cos * (middle - 12), 3.5f + 4.5f * light, lamp);
            }
        }

        private static byte Mix(byte from, byte to, float share) => (byte)(from + (to - from) * share);

        protected override void OnDestroyed() => lamp.Dispose();
    }
}
