using ClientDataContainer;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>
/// Between two rounds: how far it is, what comes next, and the button that goes there. The shop stays open, so this stands where the
/// enemies were: whoever buys something sees what it does for the heroes.
/// </summary>
public sealed class ToastCampaignRoundInfo : Node
{
    private const float Top = 134;

    private readonly Ribbon textDesc = new(208, -34);
    private readonly Label textTip = new Label(Texts.Body.Wrapped.Centred.Sized(22)).At(20, 152, 376, 72);
    private readonly RoundRow rounds = new RoundRow(48, mostInLine: 8).At(20, 44, 376, 100);

    public ToastCampaignRoundInfo()
    {
        this.At(852, Top, 416, 324);
        Add([Pieces.Window(0, 0, 416, 324), Pieces.Well(16, 44, 384, 100), rounds, textDesc, textTip, Ready]);
    }

    public Button Ready { get; } = new Button(Looks.Gold, StringsHelper.GetMessage(StringsHelper.Message.Ready)).At(72, 228, 272, 80).Named("Ready");

    public void SetStage(StagesTemplate stage) => rounds.Show(stage);

    public void Show(string desc, string tip, int round)
    {
        textDesc.Title.Text = desc;
        textTip.Text = tip;
        rounds.SetCurrentRound(round);
        Active = true;
        Game.Pointer.Introduce(this, isUnasked: true);
        Y = Top - 20;
        Alpha = 0;
        this.Play(Clip.Together(this.FadeTo(1, 0.22f), this.MoveTo(X, Top, 0.22f)), unscaled: true);
    }
}
