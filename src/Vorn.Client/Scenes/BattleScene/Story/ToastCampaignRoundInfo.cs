using ClientDataContainer;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>Between two rounds: how far it is, what comes next, and the button that goes there. The shop stays open.</summary>
public sealed class ToastCampaignRoundInfo : Node
{
    private readonly Ribbon textDesc = new(464, -34);
    private readonly Label textTip = new Label(Texts.Body.Wrapped.Sized(22)).At(30, 156, 580, 80);
    private readonly RoundRow rounds = new RoundRow(60).At(24, 44, 880, 92);

    public ToastCampaignRoundInfo()
    {
        this.At(176, 178, 928, 252);
        Add([Pieces.Window(0, 0, 928, 252), Pieces.Well(24, 44, 880, 92), rounds, textDesc, textTip, Ready]);
    }

    public Button Ready { get; } = new Button(Looks.Gold, StringsHelper.GetMessage(StringsHelper.Message.Ready)).At(632, 148, 272, 80).Named("Ready");

    public void SetStage(StagesTemplate stage) => rounds.Show(stage);

    public void Show(string desc, string tip, int round)
    {
        textDesc.Title.Text = desc;
        textTip.Text = tip;
        rounds.SetCurrentRound(round);
        Active = true;
        Game.Pointer.Introduce(this, isUnasked: true);
        Y = 158;
        Alpha = 0;
        this.Play(Clip.Together(this.FadeTo(1, 0.22f), this.MoveTo(X, 178, 0.22f)), unscaled: true);
    }
}
