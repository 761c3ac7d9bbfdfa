/*
 * Shows one line of chat, the sender above the text, on a panel in the lobby. Setup writes
 * placeholder strings, lets Refresh replace them when ChatControl already knows a latest line, and
 * binds the click that opens the chat. Refresh changes only the two labels, so it can be called
 * for each later line without Setup running again.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The latest line of the chat; a click opens the rest.</summary>
public sealed class MainChatUI : View
{
    private readonly Button chat = new Button(new ButtonLook("ui", "panel-strip", "panel-strip", "panel-strip", Texts.Body, 0, 2)).Sized(440, 64);
    private readonly Label nickname = new Label(Texts.Caption.Plain.Coloured(new(0x7e, 0xea, 0xdb))).At(72, 6, 352, 26);
    private readonly Label contents = new Label(Texts.Caption.Plain.Coloured(Colours.Cream)).At(72, 31, 352, 26);

    public MainChatUI() => BuildOnce();

    protected override Node Build()
    {
        chat.Add(Pieces.Icon("chat", 48).At(12, 8));
        chat.Add(nickname);
        chat.Add(contents);
        return chat;
    }

    public void Setup()
    {
        nickname.Text = StringsHelper.GetMessage(Message.MainChatID);
        contents.Text = StringsHelper.GetMessage(Message.MainChatContents);
        // Comes after the placeholders, which stay only while LatestLine is null.
        if (ChatControl.LatestLine is { } line)
            Refresh(line);
        On(chat, OnClickChat);
    }

    public void Refresh(IChat line)
    {
        nickname.Text = line.SenderName;
        contents.Text = ChatLine.GetContents(line);
    }

    public void OnClickChat()
    {
        SoundManager.PlayClickLevel1();
        ChatControl.Open();
    }
}
