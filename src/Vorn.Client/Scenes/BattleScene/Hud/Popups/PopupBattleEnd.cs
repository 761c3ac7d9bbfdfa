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

    /// <summary>The ribbon is drawn for titles, and this is a larger moment.</summary>
    private const float Enlarged = 1.9f;

    private readonly Picture rays = new Picture(Pieces.Ui("rays")).Sized(640, 640);
    private readonly Picture banner = new();
    private readonly Label outcome = new(Texts.Outlined.Sized(38).Centred);
    private readonly Label desc = new(Texts.Value.Centred);
    private Node title = null!;

    protected override Node Build()
    {
        title = new Node { banner.At(0, 0, 340, 72), outcome.At(48, 2, 244, 54) }.Sized(340, 72);
        BlocksPointer = true;
        return new Node { rays.Centred(0, -222), title.Centred(0, -222), desc.Sized(560, 40).Centred(0, 304) }.Stretched(); // the cheering winners stand between them
    }

    /// <param name="isPvpMode">Somebody won. Else a journey has come to its end, and what counts is how far it went.</param>
    public void Init(bool isWin, bool isPvpMode, Action onClickCallback)
    {
        desc.Text = StringsTemplate.GetByTemplateId(ClickToContinue);
        banner.Sprite = Pieces.Ui(isWin || !isPvpMode ? "ribbon-gold" : "ribbon-title");
        outcome.Text = isPvpMode ? StringsTemplate.GetByTemplateId(isWin ? Won : Lost) : StringsTemplate.GetPveRoundString(BattleManager.Instance.GameManager?.Round ?? 0);
        rays.Active = isWin && isPvpMode;
        On(this, onClickCallback);
        var sounds = SoundManager.Instance.SoundPlayer;
        (isWin ? sounds.Victory : sounds.Defeat).Play();
        title.Scale = new(0.3f);
        title.Play(title.ScaleTo(Enlarged, 0.35f, Ease.OutBack), unscaled: true);
        rays.Play(rays.TurnTo(360, 40, Ease.Linear), unscaled: true, loops: true);
    }
}
