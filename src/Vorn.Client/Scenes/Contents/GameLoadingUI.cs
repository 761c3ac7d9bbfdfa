/*
 * Runs the waiting window shown before a game: a counter that ticks once a second and a tip that
 * is replaced every seven. OnEnabled starts both as endless coroutines and OnDisabled disposes
 * them, so they last as long as the view is enabled. TimerStart hands the count to the subclass
 * through ShowSecond, and the subclass can answer by calling Show, which writes the title, the
 * state and the seconds.
 */
using System.Collections;
using ClientDataContainer;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>While the player waits for a game: the seconds, and something to learn meanwhile.</summary>
public abstract class GameLoadingUI : View
{
    private const float TIP_DELAY = 7;
    private const float SECOND_DELAY = 1;
    private const float TipFadeSeconds = 0.14f;

    private readonly Ribbon match = new(640, 86);
    private readonly Label timer = new Label(Texts.Outlined.Centred.Sized(26)).At(540, 368, 200, 44);
    private readonly Label search = new Label(Texts.Value.Centred).At(400, 448, 480, 44);
    private readonly Label tip = new Label(Texts.Caption.Centred.Wrapped.Sized(20)).At(416, 504, 448, 72);
    private JinterCoroutine? tipCoroutine;
    private JinterCoroutine? timerCoroutine;

    protected GameLoadingUI() => this.Stretched();

    /// <summary>Above the seconds.</summary>
    protected abstract Node[] Emblem { get; }

    protected override Node Build() => new Node
    {
        Pieces.Window(376, 120, 528, 480), Emblem, timer, match, search, new ColourBox(Colours.Violet).At(400, 498, 480, 2), tip,
    }.Stretched();

    protected override void OnEnabled()
    {
        // In the InitScene neither loop starts. Both fields stay null, which OnDisabled allows
        // for.
        if (JinterSceneManager.CurrentSceneType == SceneType.InitScene)
            return;

        tipCoroutine = JinterCoroutiner.StartCoroutine(TipStart());
        timerCoroutine = JinterCoroutiner.StartCoroutine(TimerStart());
    }

    protected override void OnDisabled()
    {
        // Neither loop has an end of its own, so without this they would go on after the view is
        // hidden, and the next OnEnabled would add a second pair.
        tipCoroutine?.Dispose();
        timerCoroutine?.Dispose();
        (tipCoroutine, timerCoroutine) = (null, null);
    }

    private IEnumerator TipStart()
    {
        while (true)
        {
            tip.Text = StringsHelper.GetMessage(TipHolder.Instance.GetRandomTip());
            // The new text starts out invisible, so the fade below brings in each tip afresh
            // instead of swapping it in plain sight.
            tip.Alpha = 0;
            tip.Play(tip.FadeTo(1, TipFadeSeconds), unscaled: true);
            yield return new JinterCoroutineTime(TIP_DELAY);
        }
    }

    private IEnumerator TimerStart()
    {
        // The first pass shows 0 at once and the wait comes after it. The number counts passes of
        // the loop and is not read from a clock; enabling the view again starts from 0.
        for (var waited = 0; ; waited++)
        {
            ShowSecond(waited);
            yield return new JinterCoroutineTime(SECOND_DELAY);
        }
    }

    /// <param name="waited">Seconds since the wait began.</param>
    protected abstract void ShowSecond(int waited);

    /// <param name="seconds">Null when there is nothing to count any more.</param>
    protected void Show(StringsHelper.Message title, StringsHelper.Message state, int? seconds)
    {
        match.Title.Text = StringsHelper.GetMessage(title);
        search.Text = StringsHelper.GetMessage(state);
        // Null leaves the label empty, while 0 is still written out with its unit.
        timer.Text = seconds is null ? "" : seconds + StringsHelper.GetMessage(StringsHelper.Message.Second);
    }
}
