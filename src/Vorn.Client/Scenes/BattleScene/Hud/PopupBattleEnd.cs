/*
 * Shows the outcome of a battle with a banner, a line of text and turning rays, and passes clicks
 * to the caller's callback. Build makes the nodes and sets title, which Init scales and animates,
 * so Build has to run before Init. Init then picks the banner, the text and the rays from its two
 * flags.
 */
using ClientDataContainer;
using Vorn.Client.Framework;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>Who won. A click anywhere goes on to the results.</summary>
public sealed class PopupBattleEnd : UntouchPopupLayer
{
    private const int ClickToContinue = 10096;
    private const int Lost = 10093;
    private const int Won = 10094;

    private readonly Picture rays = new Picture(Pieces.Ui("rays")).Sized(640, 640);
    private readonly Picture banner = new(Pieces.Ui("outcome-won"));
    private readonly Label outcome = new(Texts.Outlined.Sized(64).Centred);
    private readonly Label desc = new(Texts.Value.Centred);
    private Node title = null!;

    protected override Node Build()
    {
        title = new Node { banner.At(0, 0, 560, 148), outcome.At(30, 22, 500, 96) }.Sized(560, 148);
        BlocksPointer = true;
        return new Node { rays.Centred(0, -60), title.Centred(0, -60), desc.Sized(560, 40).Centred(0, 64) }.Stretched();
    }

    /// <param name="isPvpMode">Somebody won. Else a journey has come to its end, and what counts is how far it went.</param>
    public void Init(bool isWin, bool isPvpMode, Action onClickCallback)
    {
        desc.Text = StringsTemplate.GetByTemplateId(ClickToContinue);
        // Only a lost PvP battle gets the losing banner: without PvP the condition holds whatever
        // isWin says.
        banner.Sprite = Pieces.Ui(isWin || !isPvpMode ? "outcome-won" : "outcome-lost");
        outcome.Text = isPvpMode ? StringsTemplate.GetByTemplateId(isWin ? Won : Lost) : StringsTemplate.GetPveRoundString(BattleManager.Instance.GameManager?.Round ?? 0);
        rays.Active = isWin && isPvpMode;
        On(this, onClickCallback);
        // Set before the tween starts, so that the title grows from 0.3 to its full size.
        title.Scale = new(0.3f);
        title.Play(title.ScaleTo(1, 0.35f, Ease.OutBack), unscaled: true);
        rays.Play(rays.TurnTo(360, 40, Ease.Linear), unscaled: true, loops: true);
    }
}
