/*
 * Puts up a message with one button, or a question with two. Init sets the texts and, by
 * PopupType, which of the three buttons are active. The buttons all lead to Answer, which stores
 * the choice and closes the popup, and the caller reads it through GetPopupResult.
 */
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>Tells the player something during a battle, or asks. A click beside it means no, unless it needs an answer.</summary>
public sealed class PopupConfirmAlert : PopupBase
{
    private readonly Ribbon title = new(296, -34);
    private readonly Label content = new Label(Texts.Ink.Centred.Wrapped with { Size = 22 }).At(40, 48, 512, 92);
    private readonly Button confirm = new Button(Looks.Green, StringsHelper.GetMessage(Message.Confirm)).Named("ConfirmButton");
    private readonly Button leave = new Button(Looks.Red, StringsHelper.GetMessage(Message.Confirm)).Named("ConfirmButton");
    private readonly Button cancel = new Button(Looks.Blue, StringsHelper.GetMessage(Message.Cancel)).Named("CancelButton");
    /// <summary>
    /// Starts as No, so a popup closed without a button reads as a refusal.
    /// </summary>
    private PopupResult popupResult = PopupResult.No;

    /// <summary>Whoever says yes to <see cref="Leave"/> loses something for good: the button warns by its colour.</summary>
    public enum PopupType { Confirm, YesOrNo, Leave }

    public enum PopupResult { Yes, No }

    /// <summary>
    /// Follows the cancel button, so it tells the kind of popup only once Init has run.
    /// </summary>
    public override bool IsForChoosing => cancel.Active;

    protected override Node Build()
    {
        this.At(344, 220, 592, 288);
        On(confirm, OnConfirmButtonClick);
        On(leave, OnConfirmButtonClick);
        On(cancel, OnCancelButtonClick);
        // confirm and leave lie on the same spot, and Init keeps just one of them active.
        return new Node { Pieces.Popup(0, 0, 592, 288), title, content, cancel.At(32, 176, 256, 76), confirm.At(304, 176, 256, 76), leave.At(304, 176, 256, 76) }.Stretched();
    }

    public void Init(string titleText, string contentText, PopupType popupType)
    {
        title.Title.Text = titleText;
        content.Text = contentText;
        cancel.Active = popupType != PopupType.Confirm;
        leave.Active = popupType == PopupType.Leave;
        // The opposite of leave, so there is one button for yes in each type: Confirm shows
        // confirm alone, YesOrNo adds cancel, and Leave pairs cancel with leave.
        confirm.Active = !leave.Active;
        // A single button goes to the middle: (592 - 256) / 2 = 168 in place of 304.
        if (popupType == PopupType.Confirm)
            confirm.X = (Width - confirm.Width) / 2;
    }

    public PopupResult GetPopupResult() => popupResult;

    public void OnConfirmButtonClick() => Answer(PopupResult.Yes);

    public void OnCancelButtonClick() => Answer(PopupResult.No);

    private void Answer(PopupResult result)
    {
        SoundManager.PlayClickLevel2();
        // Stored before closing, so that whatever runs on the close already finds the new answer.
        popupResult = result;
        UIManager.ClosePopup(this);
    }

    public override void ReleaseResources()
    {
    }
}
