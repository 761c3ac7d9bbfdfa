/*
 * Runs the small panel that posts the party's code to a chat. The button in ContentsUI toggles it:
 * Open writes the labels, fills the list and attaches the listeners anew, and Close removes them.
 * Sharing with everybody, the clan or one person ends in the same Share method, which respects the
 * waiting time, posts, and closes the panel on success. What kind of code it is follows from the
 * chosen mode, and the code itself is read from ContentsControl when it is posted.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Contents = Vorn.Client.ContentsControl.Contents;

namespace Vorn.Client;

/// <summary>Tells others the code of the party: everybody, the clan, or somebody the player whispers with.</summary>
public sealed class ContentsQuickChatUI : View
{
    private readonly Picture ground = new Picture(Pieces.Ui("panel-tooltip")) { BlocksPointer = true }.Sized(376, 218);
    private readonly Button all = new Button(Looks.Blue with { Label = Texts.Button.Sized(20) }).At(18, 14, 134, 58).Named("ShareWithAll");
    private readonly Button clan = new Button(Looks.Blue with { Label = Texts.Button.Sized(20) }).At(162, 14, 134, 58).Named("ShareWithClan");
    private readonly Button close = new Button(Looks.RoundRed) { Icon = Pieces.Icon("close", 28) }.At(310, 16, 50, 52).Named("CloseShare");
    private readonly ScrollList<ContentsQuickChatUIItem> contents = new ScrollList<ContentsQuickChatUIItem> { Gap = 4, FadesInto = Colours.Night }.At(16, 82, 344, 122);

    public ContentsQuickChatUI()
    {
        BuildOnce();
        // Starts hidden, because the first click on the button decides by Active whether to open.
        Active = false;
    }

    /// <summary>What the chat calls a code of the chosen mode.</summary>
    private static ChatType Shared => ContentsControl.Mode switch
    {
        Contents.Arena => ChatType.PvpCode,
        Contents.Labyrinth => ChatType.LabyrinthCode,
        Contents.ClanDungeon => ChatType.ClanDungeonCode,
        _ => ChatType.DungeonCode,
    };

    /// <summary>
    /// The arrow is turned upside down and set above the panel's edge. With the panel at x 680 in
    /// ContentsUI it stands at 992, below the button that opens it (968 to 1048).
    /// </summary>
    protected override Node Build() => new Node
    {
        ground, new Picture("ui", "panel-tooltip-arrow") { Scale = new(1, -1) }.At(312, -19), all, clan, close, contents,
    }.Sized(376, 218);

    public void OnClickQuickShareCode()
    {
        if (Active)
            Close();
        else
            Open();
    }

    private void Open()
    {
        Active = true;
        // Without conversations the ground covers just the buttons, which end at 72; with them it
        // reaches past the list, which ends at 204.
        ground.Size = new(376, ChatControl.PrivateChats.Count == 0 ? 92 : 218);
        all.Text = ChatLine.GetLabel(ChatControl.State.All);
        // A clan dungeon's code isn't offered to everybody.
        all.Enabled = Shared != ChatType.ClanDungeonCode;
        clan.Text = ChatLine.GetLabel(ChatControl.State.Clan);
        // Needs a clan to post to.
        clan.Enabled = UserInfo.Instance.ClanData is not null;
        contents.Fill(ChatControl.PrivateChats, (row, conversation) => row.Setup(conversation.Info.RelatedNickname, () => Share(() =>
        {
            // Has to be set before posting, since PrivateChatAsync isn't told whom the message is
            // for.
            ChatControl.WhisperUserName = conversation.Info.RelatedNickname;
            return ChatControl.PrivateChatAsync(Shared, "", ContentsControl.Code);
        })));
        On(all, () => Share(all, () => ChatControl.GlobalChatAsync(Shared, "", ContentsControl.Code)));
        On(clan, () => Share(clan, () => ChatControl.ClanChatAsync(Shared, "", ContentsControl.Code)));
        On(close, Close);
    }

    /// <summary>
    /// Clearing the listeners here lets Open attach them afresh without any of them firing twice.
    /// </summary>
    public void Close()
    {
        Active = false;
        contents.Clear();
        ClearListeners();
    }

    private void Share(Button talk, Func<Task<bool>> post)
    {
        // Asked at the moment of the click, so a button that Open disabled posts nothing.
        if (talk.Enabled)
            Share(post);
    }

    private async void Share(Func<Task<bool>> post)
    {
        SoundManager.PlayClickLevel2();
        // The waiting time is checked first, so nothing is posted while it runs; codes of the clan
        // dungeon are exempt. If posting fails, the panel stays open and no wait begins, so the
        // player can try again.
        if ((Shared != ChatType.ClanDungeonCode && ChatControl.HasToWait(Shared)) || !await post())
            return;

        if (Shared != ChatType.ClanDungeonCode)
            ChatControl.StartWait(Shared);
        Close();
    }
}

/// <summary>Somebody the player whispers with.</summary>
[View("Prefabs/Main/Battle/ContentsQuickChatUIItem")]
public sealed class ContentsQuickChatUIItem : View
{
    private static readonly ButtonLook Look = new("ui", "row", "row", "row", Texts.Body, 0, 2);

    private readonly Button share = new Button(Look).Sized(344, 58);
    private readonly Label shareText = new Label(Texts.Value.Plain.Sized(20)).At(62, 8, 220, 40);

    protected override Node Build()
    {
        share.Add([Pieces.Icon("person", 40).At(12, 8), shareText, Pieces.Icon("chat", 34).At(296, 11)]);
        return share;
    }

    /// <summary>
    /// Only passes the click on; the sound and the check of the waiting time are in the Share
    /// method that the caller wraps around it.
    /// </summary>
    public void Setup(string nickname, Action chosen)
    {
        shareText.Text = nickname;
        On(share, chosen);
    }
}
