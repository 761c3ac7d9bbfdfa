/*
 * Offers to act on a clicked chat line from a small box beside it. Setup titles the box after the
 * line's type, places it next to the bubble and binds both buttons to that line. A click on the
 * join button goes through OnClickQuick, which passes a clan name to ClanControl or the type and
 * code to ContentsControl. The box stays hidden until Setup and again after Close.
 */
using System.Numerics;
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Beside a line that was clicked: leads to the party whose code it has, or to the clan that looks for members.</summary>
public sealed class ChatQuickBox : View
{
    private const float BoxWidth = 352;
    private const float BoxHeight = 88;

    private readonly Label title = new Label(Texts.Value).At(24, 22, 136, 40);
    private readonly Button quick = new Button(Looks.Green).At(164, 8, 104, 66).Named("Join");
    private readonly Button close = new Button(Looks.RoundRed) { Icon = Pieces.Icon("close", 34) }.At(280, 8, 60, 62).Named("CloseBox");

    public ChatQuickBox()
    {
        BuildOnce();
        Active = false;
    }

    protected override Node Build() => new Node
    {
        new Picture(Pieces.Ui("panel-tooltip")) { BlocksPointer = true }.Stretched(), title, quick, close,
    }.Sized(BoxWidth, BoxHeight);

    /// <param name="row">Where the line stands in the window.</param>
    public void Setup(IChat line, Vector2 row, float bubbleWidth)
    {
        // Setup can run again while the box is still open, so the handlers of the previous line go
        // first and the buttons act on the new one alone.
        ClearListeners();
        title.Text = StringsHelper.GetMessage(line.ChatType switch
        {
            ChatType.ClanPromotion => Message.ChatClan,
            ChatType.LabyrinthCode => Message.Labyrinth,
            ChatType.DungeonCode => Message.Dungeon,
            ChatType.ClanDungeonCode => Message.ClanMainClanDungeon,
            _ => Message.Arena,
        });
        quick.Text = StringsHelper.GetMessage(Message.Join);
        // A bubble from 384 that is 300 wide gives 684 + 352 = 1036, so the box goes right of it
        // at 688. One 500 wide gives 1236, so the box moves above the line, its right edge level
        // with the bubble's at 884.
        var hasRoom = row.X + bubbleWidth + BoxWidth < 1216;
        Position = hasRoom ? new(row.X + bubbleWidth + 4, row.Y) : new(row.X + bubbleWidth - BoxWidth, row.Y - BoxHeight + 16);
        Y = Math.Clamp(Y, 120, 508);
        Active = true;
        On(close, SoundManager.WithClickLevel2(Close));
        On(quick, () => OnClickQuick(line));
    }

    public void Close()
    {
        ClearListeners();
        Active = false;
    }

    private void OnClickQuick(IChat line)
    {
        SoundManager.PlayClickLevel2();
        // Both refusals return before Close, so the box stays open.
        if (line.ChatType == ChatType.LabyrinthCode && UserInfo.Instance.UserResourceData.PveCardChance == 0)
        {
            Prompts.Tell(Message.NotEnoughLabyrinth);
            return;
        }

        if (line.ChatType == ChatType.ClanDungeonCode && !ClanControl.HasDungeonEntry())
            return;

        Close();
        if (line.ChatType == ChatType.ClanPromotion)
            ClanControl.ClanPromotionAsync(line.Content);
        else
            ContentsControl.SetJoinTheGame(line.ChatType, line.Code);
    }
}
