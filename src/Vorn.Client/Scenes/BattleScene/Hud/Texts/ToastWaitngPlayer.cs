/*
 * Shows a panel with a turning spinner and two lines of text. Show fades it in from nothing, Hide
 * takes it away at once, and Active itself is the state that IsShow tells.
 */
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>Other battles of the round are still fought.</summary>
public sealed class ToastWaitngPlayer : Node
{
    private readonly Picture spinner = new Picture(Pieces.Ui("spinner")).At(16, 13, 72, 72);
    private readonly Label descText = new Label(Texts.CardTitle).At(104, 16, 364, 34);
    private readonly Label tipText = new Label(Texts.Caption.Sized(20)).At(104, 50, 364, 30);

    public ToastWaitngPlayer()
    {
        this.At(396, 84, 488, 104).Hidden();
        IgnoresPointer = true;
        Add([new Picture(Pieces.Ui("panel-tooltip")).Stretched(), spinner, descText, tipText]);
    }

    public void SetDescText(string text) => descText.Text = text;

    public void SetTipText(string text) => tipText.Text = text;

    public void Show()
    {
        Active = true;
        Alpha = 0;
        this.Play(this.FadeTo(1, 0.16f), unscaled: true);
    }

    public void Hide() => Active = false;

    public bool IsShow() => Active;

    /// <summary>
    /// The angle comes from the clock, not from the frames: 270 degrees a second, so 2 seconds give
    /// 540 % 360 = 180. The remainder is taken before the cast, which keeps the float small and
    /// exact.
    /// </summary>
    protected override void OnEveryFrame() => spinner.Rotation = (float)(Game.Clocks.UnscaledTime * 270 % 360);
}
