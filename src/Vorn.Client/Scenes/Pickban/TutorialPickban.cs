using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Shows new players the dice, and then where the old hero went. It keeps no click from anything.</summary>
public sealed class TutorialPickban : Node
{
    private const float FingerSize = 84;
    private const float HintWidth = 388;

    private readonly LobbyHint diceBtnTutorial = new(1096, 574, 400, StringsHelper.GetMessage(Message.TutorialDice));
    private readonly Node tombTutorial = new Node().At(516, 450, HintWidth, 92); // below the place where teammates ask for a hero
    private readonly Node finger = new Node().At(1014, 632);
    private readonly Action done;

    /// <param name="done">The player has seen both.</param>
    public TutorialPickban(Action done)
    {
        this.done = done;
        this.Stretched();
        IgnoresPointer = true;
        var arrow = new Picture(Pieces.Ui("panel-tooltip-arrow")) { Pivot = new(0.5f), Rotation = -90 };
        tombTutorial.Add([
            new Picture(Pieces.Ui("panel-tooltip")).Stretched(), arrow.At(HintWidth - arrow.Width / 2 + 4, (92 - arrow.Height) / 2),
            new Label(Texts.Body.Centred.Wrapped, StringsHelper.GetMessage(Message.TutorialTomb)).Stretched(16, 4, 16, 8),
        ]);
        var hand = Pieces.Icon("finger", FingerSize);
        finger.Add(hand);
        hand.Play(hand.MoveBy(0, 8, 0.5f, Ease.InOutSine), loops: true, swings: true);
        Add([diceBtnTutorial, tombTutorial.Hidden(), finger]);
    }

    /// <summary>The dice were thrown.</summary>
    public void OnDiceButtonClick()
    {
        diceBtnTutorial.Active = false;
        tombTutorial.Active = true;
        finger.At(1010, 262); // the first hero that was given up
    }

    /// <summary>A hero came back.</summary>
    public void OnTumbButtonClick() => done();
}
