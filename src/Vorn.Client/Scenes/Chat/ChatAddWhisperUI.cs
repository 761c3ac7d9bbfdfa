/*
 * Takes the nickname of a player to whisper to and has it checked before a conversation opens.
 * Setup empties the field and connects the button and the field's Submitted event, which both end
 * in OnClickStartChat. From there ChatControl.CheckUserNameAsync asks the servers: a known name
 * adds the conversation and closes this window, while a refused one gives the focus back to the
 * field.
 */
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Asks with whom the player wants to talk.</summary>
[View("Prefabs/Main/Chat/ChatAddWhisperUI")]
public sealed class ChatAddWhisperUI : UIItem
{
    private readonly Ribbon titleText = new(640, 180);
    private readonly Button close = new Button(Looks.Close).At(888, 198).Named("Close");
    private readonly Label descriptionText = new Label(Texts.Ink.Centred.Sized(22)).At(384, 260, 512, 40);
    private readonly TextInput inputNickname = Pieces.Input(440, 306, 400, 64).Named("Nickname");
    private readonly Button startChat = new Button(Looks.Gold).At(504, 388, 272, 76).Named("StartChat");

    public ChatAddWhisperUI() => FadesOut(0.12f);

    protected override Node Build() => new Node
    {
        Pieces.Cover(), Pieces.Popup(352, 220, 576, 272), titleText, close, descriptionText, inputNickname, startChat,
    }.Stretched();

    public void Setup()
    {
        titleText.Title.Text = StringsHelper.GetMessage(Message.ChatWhisper);
        descriptionText.Text = StringsHelper.GetMessage(Message.TouchNickname);
        inputNickname.Hint = StringsHelper.GetMessage(Message.ChatAddWhisperDescription);
        inputNickname.SetSilently("");
        startChat.Text = StringsHelper.GetMessage(Message.ChatAddWhisperStartChat);
        inputNickname.Submitted += OnSubmitted;
        // Submitted is subscribed by hand, so its removal is registered by hand too; a handler
        // left behind would answer twice after another Setup.
        Undo(() => inputNickname.Submitted -= OnSubmitted);
        On(startChat, OnClickStartChat);
        On(close, ChatControl.ChatAddWhisperUI.Close);
        inputNickname.Focus();
    }

    public override void DisposeUI() => ClearListeners();

    /// <summary>
    /// The argument isn't used: the name is read from the field, so that Enter and the button trim
    /// and check it alike.
    /// </summary>
    private void OnSubmitted(string nickname) => OnClickStartChat();

    private void OnClickStartChat()
    {
        var nickname = inputNickname.Text.Trim();
        // Spaces alone count as empty. While something loads or a popup is open, another Enter
        // does nothing.
        if (nickname.Length == 0 || JinterUIManager.IsLoading() || JinterUIManager.PopupCount > 0)
            return;

        SoundManager.PlayClickLevel2();
        // The player's own name is refused here, without a question to the servers.
        if (nickname == UserInfo.Instance.LocalUserData.NickName)
            Prompts.Tell(Message.NoChatPerson, inputNickname.Focus);
        else
            ChatControl.CheckUserNameAsync(nickname, ChatControl.ChatAddWhisperUI.Close, inputNickname.Focus);
    }
}
