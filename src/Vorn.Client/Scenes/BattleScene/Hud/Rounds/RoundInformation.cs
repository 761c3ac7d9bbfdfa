/*
 * Shows the turn, with the round above it when its text is not empty, in a box that stays hidden
 * until Show. SetRound does nothing, so what is seen comes from the two texts alone.
 */
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>The turn, and the round where there is more than one, at the upper edge.</summary>
public sealed class RoundInformation : Node, IRoundInformation
{
    private readonly Label round = new(Texts.Outlined.Sized(26).Centred);
    private readonly Label turn = new(Texts.Body.Centred);
    private readonly Picture strip = Pieces.Strip(0, 0, 256, 48);

    public RoundInformation()
    {
        this.At(512, 8, 256, 80).Hidden();
        IgnoresPointer = true;
        Add([strip, round.At(12, 4, 232, 36), turn.At(12, 8, 232, 32)]);
    }

    public void SetRoundText(string text)
    {
        round.Text = text;
        // With a round the turn's line reaches from 38 to 70 on a strip of 76, without one from 8
        // to 40 on a strip of 48.
        strip.Sized(256, text.Length > 0 ? 76 : 48);
        turn.Y = text.Length > 0 ? 38 : 8;
    }

    public void SetTurnText(string text) => turn.Text = text;

    public void SetRound(int round)
    {
    }

    public void Show() => Active = true;
}
