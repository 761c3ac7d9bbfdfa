/*
 * Shows one private conversation as a row that opens the talk when clicked and uncovers report and
 * exit buttons when dragged left. Build wires the drag, Setup binds the row to a conversation, and
 * Refresh updates name, highlight and notice without touching the swipe. A drag ends in OnPulled,
 * which tells the owner through Pulled and then slides the buttons with SetSwipe.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>A conversation between two players. Pulled to the left, it shows how to end it.</summary>
[View("Prefabs/Main/Chat/ChatUIListItem")]
public sealed class ChatUIListItem : View
{
    /// <summary>
    /// The row is 264 wide and clips, so buttons at 264 are just out of sight. At 48 they end at
    /// 262, within the row.
    /// </summary>
    private const float START_POSITION_X = 264;
    private const float END_POSITION_X = 48;
    private const float DURATION = 0.25f;

    private readonly ChatTalk select = new();
    private readonly Badge noticeGO = new(240, 18);
    private readonly Node swipeGO = new Node().At(START_POSITION_X, 3, 214, 56);
    private readonly Button report = new Button(Looks.Blue with { Label = Texts.Button.Sized(18) }).At(4, 0, 102, 58).Named("Report");
    private readonly Button exit = new Button(Looks.Red with { Label = Texts.Button.Sized(18) }).At(110, 0, 100, 58).Named("Exit");
    private PrivateChatInfo info = new();
    private float pressedAt;

    protected override Node Build()
    {
        swipeGO.Add([new ColourBox(Colours.Outline, 13) { BlocksPointer = true }.Stretched(), report, exit]);
        select.Pointer.DragBegan = args => pressedAt = args.Position.X;
        select.Pointer.DragEnded = args => OnPulled(args.Position.X - pressedAt);
        var row = new Node { Clips = true }.Sized(264, 64);
        row.Add([select, noticeGO, swipeGO]);
        return row;
    }

    /// <summary>Before another row is pulled open.</summary>
    public Action<ChatUIListItem>? Pulled { get; set; }

    public void Setup(PrivateChatInfo conversation)
    {
        info = conversation;
        report.Text = StringsHelper.GetMessage(Message.ChatReport);
        exit.Text = StringsHelper.GetMessage(Message.ChatExit);
        // Setup may be given a row that was left open, so the buttons go back at once, without
        // sliding.
        swipeGO.Active = false;
        swipeGO.X = START_POSITION_X;
        On(select, SoundManager.WithClickLevel2(() => ChatControl.ChatUI.Current?.ShowWhisper(info.RelatedNickname)));
        On(report, SoundManager.WithClickLevel2(static () => Prompts.Tell(Message.ChatUserReport)));
        On(exit, SoundManager.WithClickLevel2(() => ChatControl.PrivateExitAsync(info)));
        Refresh();
    }

    /// <summary>Something was said or read, or the player looks at another talk.</summary>
    public void Refresh()
    {
        select.Title = info.RelatedNickname;
        select.IsChosen = ChatControl.CurrentState == ChatControl.State.Whisper && ChatControl.WhisperUserName == info.RelatedNickname;
        // The notice shows while the last chat read differs from the most recent one.
        noticeGO.IsOn = info.RecentReadChatId != info.RecentChatId;
    }

    private void OnPulled(float distance)
    {
        // A drag from 300 to 250 gives -50: the other rows are told to shut first, then this one
        // opens. A drag to the right shuts it, and a distance of zero changes nothing.
        if (distance < 0)
            Pulled?.Invoke(this);
        if (distance != 0)
            SetSwipe(distance < 0);
    }

    public void SetSwipe(bool isOpen)
    {
        // Active doubles as the sign that the row is open, so a call that asks for the present
        // state starts no movement.
        if (isOpen == swipeGO.Active)
            return;

        // Switched on before either movement so that the sliding is seen; when shutting, it goes
        // off only once the movement has ended.
        swipeGO.Active = true;
        swipeGO.Play(swipeGO.MoveTo(isOpen ? END_POSITION_X : START_POSITION_X, 3, DURATION), () => swipeGO.Active = isOpen, unscaled: true);
    }
}
