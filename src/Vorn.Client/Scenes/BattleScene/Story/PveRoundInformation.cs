/*
 * Draws the bar with the turn and round texts, and below it a strip with the rounds of the stage,
 * which the map button opens and closes. SetStoryMode has to run before the strip is of use, since
 * it gives it its width and its rounds; SetRound then passes on the current one.
 */
using ClientDataContainer;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>The turn and the round of a stage, and a map of all its rounds.</summary>
public sealed class PveRoundInformation : Node, IRoundInformation
{
    private readonly Label currentTurnText = new Label(Texts.Body.Centred).At(8, 4, 128, 48);
    private readonly Label currentRoundText = new Label(Texts.Outlined.Sized(26).Centred).At(12, 2, 176, 56);
    private readonly Button roundMapInfoButton = new Button(Looks.RoundBlue) { Icon = Pieces.Icon("campaign", 40) }.At(372, -4, 64, 64).Named("RoundMap");
    private readonly Node popupRoundMapInfo = new Node().Hidden();
    private readonly RoundRow rounds = new RoundRow(52, hasArrows: false).Sized(0, 80);

    public PveRoundInformation()
    {
        this.At(404, 8, 472, 56);
        popupRoundMapInfo.Add([Pieces.Strip(0, 0, 0, 80), rounds]);
        Add([Pieces.Strip(0, 0, 472, 56), new Node { new ColourBox(Colours.Outline, 18).Stretched(), new ColourBox(Colours.Violet, 15).Stretched(3, 3, 3, 8), currentRoundText }.At(136, -4, 200, 66), roundMapInfoButton, popupRoundMapInfo]);
        roundMapInfoButton.Clicked += () =>
        {
            SoundManager.PlayClickLevel2();
            popupRoundMapInfo.Active = !popupRoundMapInfo.Active;
        };
    }

    public void SetStoryMode(StagesTemplate stagesTemplate)
    {
        // Each round takes 72 and the margins 24, up to 1152: 5 rounds give 384, while 16 would
        // need 1176 and get 1152.
        var width = Math.Min(1152, 72 * stagesTemplate.Enemy.Count + 24);
        // Centres the map on the bar of 472: a width of 384 starts at 44, one of 1152 at -340.
        popupRoundMapInfo.At((472 - width) / 2, 128, width, 80);
        // The strip is the first child because the constructor adds it before the rounds.
        popupRoundMapInfo.Children[0].Size = new(width, 80);
        rounds.At(12, 0, width - 24, 80);
        rounds.Show(stagesTemplate);
    }

    public void SetRoundText(string text) => currentRoundText.Text = text;

    public void SetTurnText(string text) => currentTurnText.Text = text;

    public void SetRound(int round) => rounds.SetCurrentRound(round);

    public void Show() => Active = true;
}
