/*
 * Lays out the chat window and connects it to ChatControl, which holds the current talk and its
 * lines. Setup binds the controls and opens the talk with everybody; DisposeUI takes this back and
 * leaves the state at None. To change talks, the state is set first and ShowTalk then redraws from
 * it. A click on a line goes from ChatLines through OnClickShare to the quick box, while typed
 * text goes through OnClickTransmission to the send call of the current talk.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;
using Talk = Vorn.Client.ChatControl.State;

namespace Vorn.Client;

/// <summary>The chat: whom to talk to on the left, what was said on the right.</summary>
[View("Prefabs/Main/Chat/ChatUI")]
public sealed class ChatUI : UIItem
{
    private readonly MenuFrame frame = new();
    private readonly Label chatNotice = new Label(Texts.Caption.Right).At(640, 20, 624, 44);
    private readonly ChatTalk all = new ChatTalk("chat").At(40, 120).Named("All");
    private readonly ChatTalk clan = new ChatTalk("clan").At(40, 192).Named("Clan");
    private readonly ScrollList<ChatUIListItem> conversations = new ScrollList<ChatUIListItem> { Gap = 8, FadesInto = Colours.Plum }.At(40, 286, 264, 314);
    private readonly Button addChat = new Button(Looks.Blue).At(40, 612, 264, 68).Named("AddChat");
    private readonly ChatLines lines = new ChatLines().At(384, 124, 824, 468);
    private readonly Button quickChat = new Button(Looks.Blue with { Label = Texts.Button.Sized(20) }) { Icon = Pieces.Icon("arrow-up", 28) }.At(364, 612, 136, 68).Named("Quick");
    private readonly TextInput inputChat = Pieces.Input(508, 614, 560, 64).Named("ChatInput");
    private readonly Button transmission = new Button(Looks.Gold with { Label = Texts.Button }).At(1076, 612, 168, 68).Named("Send");
    private readonly ChatQuickUI chatQuickUI = new ChatQuickUI().At(364, 516);
    private readonly ChatQuickBox chatQuickBox = new();

    public ChatUI() => FadesOut();

    /// <summary>Also while the player reads what others say meanwhile.</summary>
    public bool IsWriting => inputChat.Text.Length > 0;

    protected override Node Build()
    {
        addChat.Add([Pieces.Icon("chat", 44).At(80, 7), Pieces.Icon("plus", 32).At(130, 13)]);
        inputChat.MaxLength = Consts.MaxChatLength;
        lines.Shared = OnClickShare;
        return new Node
        {
            frame, chatNotice, Pieces.Window(16, 96, 312, 608), all, clan, new ColourBox(Colours.Violet).At(44, 270, 256, 3), conversations, addChat,
            Pieces.Window(344, 96, 920, 608), Pieces.Well(364, 116, 880, 484), lines, Pieces.ScrollBar(lines, 1216, 128, 460), quickChat, inputChat, transmission,
            chatQuickUI, chatQuickBox,
        }.Stretched();
    }

    public void Setup()
    {
        chatNotice.Text = StringsHelper.GetMessage(Message.ChatNotice);
        all.Title = ChatLine.GetLabel(Talk.All);
        clan.Title = ChatLine.GetLabel(Talk.Clan);
        quickChat.Text = StringsHelper.GetMessage(Message.ChatQuick);
        inputChat.Hint = StringsHelper.GetMessage(Message.ChatInputMessage);
        inputChat.SetSilently("");
        transmission.Text = StringsHelper.GetMessage(Message.ChatTransmission);
        // The menu closes through OnClickQuickMenu rather than by hiding itself, so the arrow on
        // the quick button turns back too.
        chatQuickUI.Setup(() => OnClickQuickMenu(false));
        On(frame.Back, OnClickClose);
        On(all, SoundManager.WithClickLevel2(ShowAll));
        On(clan, SoundManager.WithClickLevel2(ShowClan));
        On(addChat, SoundManager.WithClickLevel2(OnClickAddWhisper));
        On(quickChat, SoundManager.WithClickLevel2(() => OnClickQuickMenu(!chatQuickUI.Active)));
        On(transmission, SoundManager.WithClickLevel2(() => OnSubmitted(inputChat.Text)));
        // Submitted is an event and not bound through On, so its removal is handed to Undo. If it
        // stayed subscribed, a second Setup would make one Enter submit twice.
        inputChat.Submitted += OnSubmitted;
        Undo(() => inputChat.Submitted -= OnSubmitted);
        // Must come before RefreshClan, which ends in ShowTalk and draws whatever talk the state
        // names.
        ChatControl.CurrentState = Talk.All;
        RefreshClan();
    }

    public override void DisposeUI()
    {
        ChatControl.ChatAddWhisperUI.Close();
        ChatControl.CurrentState = Talk.None;
        chatQuickUI.ClearListeners();
        OnClickQuickMenu(false);
        chatQuickBox.Close();
        // Emptying the list also matters for the next opening: RefreshPrivateChat fills it only
        // when its count differs from that of the private chats.
        conversations.Clear();
        lines.Clear();
        ClearListeners();
    }

    // Whom to talk to

    /// <summary>The player has joined a clan, or has none any more.</summary>
    public void RefreshClan()
    {
        clan.Enabled = UserInfo.Instance.ClanData is not null;
        clan.Alpha = clan.Enabled ? 1 : 0.5f;
        // A player who loses the clan while reading its talk is moved to the talk with everybody.
        if (!clan.Enabled && ChatControl.CurrentState == Talk.Clan)
            ChatControl.CurrentState = Talk.All;
        ShowTalk();
    }

    public void ShowAll()
    {
        ChatControl.CurrentState = Talk.All;
        ShowTalk();
    }

    private void ShowClan()
    {
        // The state must not become Clan without a clan, even if a click gets here.
        if (UserInfo.Instance.ClanData is null)
            return;

        ChatControl.CurrentState = Talk.Clan;
        ShowTalk();
    }

    public void ShowWhisper(string partner)
    {
        // If no conversation with this partner is found, the present talk stays as it is.
        if (ChatControl.FindConversation(partner) is not { } conversation)
            return;

        ChatControl.SetPrivateChat(conversation);
        ShowTalk();
    }

    /// <summary>
    /// Redraws everything that depends on the talk, so callers change ChatControl's state
    /// beforehand. The quick box closes because the row it stands beside is about to be replaced.
    /// </summary>
    private void ShowTalk()
    {
        all.IsChosen = ChatControl.CurrentState == Talk.All;
        clan.IsChosen = ChatControl.CurrentState == Talk.Clan;
        chatQuickBox.Close();
        chatQuickUI.Refresh();
        RefreshPrivateChat();
        lines.Show(ChatControl.GetLines());
        inputChat.Focus();
    }

    public void RefreshPrivateChat()
    {
        frame.Title = ChatControl.CurrentState == Talk.Whisper ? ChatLine.GetLabel(ChatControl.WhisperUserName) : ChatLine.GetLabel(ChatControl.CurrentState);
        // Equal counts are taken to mean the same conversations: three rows for three chats are
        // only refreshed, while a fourth chat refills the list. Refilling runs Setup on the rows,
        // which shuts one that is pulled open.
        if (conversations.Count == ChatControl.PrivateChats.Count)
        {
            foreach (var row in conversations.VisibleRows)
                row.Refresh(); // one that is pulled open stays so
            return;
        }

        conversations.Fill(ChatControl.PrivateChats, (row, conversation) =>
        {
            row.Pulled = CloseOtherSwipes;
            row.Setup(conversation.Info);
        });
    }

    /// <summary>
    /// Keeps at most one row open. The pulled row calls this before it opens itself, and rows that
    /// are already shut ignore the call.
    /// </summary>
    private void CloseOtherSwipes(ChatUIListItem pulled)
    {
        foreach (var row in conversations.VisibleRows)
        {
            if (row != pulled)
                row.SetSwipe(false);
        }
    }

    private static void OnClickAddWhisper()
    {
        ChatControl.ChatAddWhisperUI.Current = JinterUIManager.AddAbsoluteUI<ChatAddWhisperUI>();
        ChatControl.ChatAddWhisperUI.Current.Setup();
    }

    // What was said

    public void AddLine(IChat line) => lines.AddLine(line);

    private void OnClickShare(ChatUIItem row, IChat line)
    {
        // The row lies inside the scrolled lines but the box is placed in this window, so the
        // row's corner is converted through world coordinates.
        var place = FromWorld(row.ToWorld(new(0, 0)));
        chatQuickBox.Setup(line, place, row.BubbleWidth);
    }

    // What the player says

    private void OnClickQuickMenu(bool isOpen)
    {
        // The talk or the player's rank may have changed since the menu was last open, so the
        // button is brought up to date before it shows.
        chatQuickUI.Refresh();
        chatQuickUI.Active = isOpen;
        quickChat.Icon!.Sprite = Pieces.Ui(isOpen ? "icon-arrow-down" : "icon-arrow-up");
    }

    /// <summary>
    /// The argument is not used, since OnClickTransmission reads the input itself. Focus returns as
    /// soon as that method first waits, not when the answer comes, so the player can go on typing.
    /// </summary>
    private void OnSubmitted(string text)
    {
        OnClickTransmission();
        inputChat.Focus();
    }

    private async void OnClickTransmission()
    {
        // Blank text is not sent, nor is anything while a popup is open; the text stays in the
        // input.
        if (ChatRequest.IsBlank(inputChat.Text) || JinterUIManager.PopupCount > 0)
            return;

        var text = inputChat.Text;
        // Remembered to tell afterwards whether the same talk is still shown. If sending fails,
        // the text comes back only when the player has typed nothing new and has not changed
        // talks: a failed whisper does not turn up in the input of the clan's talk.
        var talk = ChatControl.GetLines();
        // Emptied before the wait, so a second Enter finds blank text and does not send the line
        // again.
        inputChat.SetSilently("");
        var isSent = ChatControl.CurrentState switch
        {
            Talk.Whisper => await ChatControl.PrivateChatAsync(ChatType.Normal, text),
            Talk.Clan => await ChatControl.ClanChatAsync(ChatType.Normal, text),
            _ => await ChatControl.GlobalChatAsync(ChatType.Normal, text),
        };

        // Nobody types the same line twice, but neither does it belong anywhere else.
        if (!isSent && inputChat.Text.Length == 0 && ChatControl.GetLines() == talk)
            inputChat.SetSilently(text);
    }
}
