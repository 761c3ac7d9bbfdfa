/*
 * Shows a hero's portrait in a bubble, either with buttons to accept or decline or, while waiting,
 * with a spinner. The constructor fixes which of the two it is; Show then sets the hero and the
 * height and opens it. The owner handles the clicks and hides it through Active.
 */
using ClientDataContainer;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>A hero that is offered for the player's own; or the one that the player has asked for, while the answer is awaited.</summary>
public sealed class PickbanPopupExchange : Node
{
    private const float FullWidth = 240;
    private const float FullHeight = 136;

    private readonly HeroPortrait characterPortrait = new(14, 26, 84, 84);
    private readonly Picture spinner = new Picture(Pieces.Ui("spinner")).At(130, 32, 72, 72);

    public PickbanPopupExchange(bool isWaiting)
    {
        this.Sized(FullWidth, FullHeight);
        // The middle of the left edge, so the bubble grows out of the side with the arrow.
        Pivot = new(0, 0.5f);
        var arrow = new Picture(Pieces.Ui("panel-tooltip-arrow")) { Pivot = new(0.5f), Rotation = 90 };
        // Whatever the arrow's size, its centre lands at x -4 and y 68, half the bubble's height,
        // and the turn about that centre leaves it there.
        Add([new Picture(Pieces.Ui("panel-tooltip")) { BlocksPointer = true }.Stretched(), arrow.At(-arrow.Width / 2 - 4, (FullHeight - arrow.Height) / 2), characterPortrait, spinner]);
        spinner.Active = isWaiting;
        // While waiting, the buttons exist but aren't added, so there is nothing to click.
        if (!isWaiting)
            Add([ConfirmButton, CancelButton]);
        ConfirmButton.Text = StringsHelper.GetMessage(Message.PickbanAccept);
        CancelButton.Text = StringsHelper.GetMessage(Message.PickbanReject);
    }

    public Button ConfirmButton { get; } = new Button(Looks.Green).At(104, 8, 130, 58).Named("Accept");

    public Button CancelButton { get; } = new Button(Looks.Red).At(104, 68, 130, 58).Named("Decline");

    public CharactersTemplate? CharactersTemplate { get; private set; }

    public void Show(CharactersTemplate hero, float middle)
    {
        CharactersTemplate = hero;
        characterPortrait.Tier = hero.Tier;
        characterPortrait.Sprite = AtlasControl.GetCharacterPortrait(hero);
        // A middle of 148 gives a top of 80.
        Y = middle - FullHeight / 2;
        Active = true;
        Game.Pointer.Introduce(this, isUnasked: true);
        Scale = new(0.6f);
        this.Play(this.ScaleTo(1, 0.2f, Ease.OutBack), unscaled: true);
    }

    /// <summary>
    /// 270 degrees a second: after 2 seconds 540 % 360 leaves 180.
    /// </summary>
    protected override void OnEveryFrame() => spinner.Rotation = (float)(Game.Clocks.UnscaledTime * 270 % 360);
}
