/*
 * Shows a picture notice with a button over the picture, a tick row and a close button.
 * Instantiate opens the popup, and Setup then supplies the notice, resets the tick and binds the
 * handlers. A click on the picture acts by the notice's Action, while a tick stores today's mark
 * under the notice's id and closes the popup.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Pictures;
using Vorn.Engine.Platform;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>A picture notice in the lobby. A click on it opens what it tells of.</summary>
[View("Prefabs/Popup/EventNoticeUI")]
public sealed class EventNoticeUI : UIItem
{
    private readonly Picture noticeImage = new Picture().At(320, 176, 640, 320);
    /// <summary>
    /// Has the same bounds as the picture, so the whole picture can be clicked.
    /// </summary>
    private readonly Button noticeAction = new Button().At(320, 176, 640, 320);
    private readonly Toggle noticeToggle = new Toggle().At(320, 512, 640, 64);
    private readonly Label noticeToggleLabel = new Label(Texts.Ink);
    private readonly Button close = new Button(Looks.Close).At(940, 128, 64, 64);
    private ImageNoticeModel data = new();

    public EventNoticeUI() => PopsUp();

    protected override Node Build()
    {
        Pieces.MakeCheckRow(noticeToggle, noticeToggleLabel);
        return new Node { Pieces.Popup(296, 152, 688, 448), noticeImage, noticeAction, noticeToggle, close }.Stretched();
    }

    public static EventNoticeUI Instantiate() => JinterUIManager.ShowPopup<EventNoticeUI>();

    public void Setup(ImageNoticeModel notice, Sprite? image)
    {
        data = notice;
        noticeToggleLabel.Text = StringsHelper.GetMessage(Message.EventToggle);
        SetImage(image);
        // The reset is not the player's choice, so it mustn't run OnClickToggle, which would write
        // to the preferences.
        noticeToggle.SetSilently(false);
        On(close, OnClickClose);
        On(noticeAction, OnClickEvent);
        On(noticeToggle, OnClickToggle);
    }

    /// <summary>
    /// Apart from Setup, so that a picture can also be set after the popup is open; null leaves it
    /// without one.
    /// </summary>
    public void SetImage(Sprite? image) => noticeImage.Sprite = image;

    public void OnClickEvent()
    {
        switch (data.Action)
        {
            case ImageNoticeTouchAction.GoToURL:
                // The language's number is the index into the addresses. If the list is too short
                // or the entry is empty, no page opens and the notice stays.
                if (data.URLs.ElementAtOrDefault((int)ApplicationManager.Language) is { Length: > 0 } address)
                    Prompts.OpenPage(address);
                break;
            case ImageNoticeTouchAction.GoToShop:
                // The notice closes first, then the shop opens on its daily page.
                OnClickClose();
                ShopControl.Open(ShopPage.Daily);
                break;
            case ImageNoticeTouchAction.JustClose:
                OnClickClose();
                break;
        }
    }

    public void OnClickToggle(bool isOn)
    {
        // Ticking stores InitControl.Today under the notice's id; unticking overwrites that with
        // an empty text and leaves the popup open.
        Device.Current.Preferences.SetString(data.Id, isOn ? InitControl.Today : "");
        if (isOn)
            OnClickClose();
    }
}
