/*
 * Shows the contents of the whole mailbox as a grid, one cell for each mail, so two mails with
 * gold give two cells and not a sum. MailControl.SetupReceipt fills the grid from the mails that
 * the client holds, without asking the servers. Nothing is claimed here: the confirm button only
 * points the player to the mailbox.
 */
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Everything that waits in the mailbox, at one glance.</summary>
[View("Prefabs/Main/Mail/Popup/ReceiptPopup")]
public sealed class ReceiptPopup : UIItem
{
    private readonly Ribbon title = new(640, 68);
    private readonly Button close = new Button(Looks.Close).At(916, 78).Named("Close");
    /// <summary>
    /// The width fits the cells exactly: four of 126 and three gaps of 8 make 528. Change the cell
    /// size in ReceiptPopupItem, and this must follow.
    /// </summary>
    private readonly ScrollList<ReceiptPopupItem> contents = new ScrollList<ReceiptPopupItem> { Columns = 4, Gap = 8, FadesInto = new(0xea, 0xd0, 0xa6) }.At(360, 168, 528, 316);
    private readonly Button confirm = new Button(Looks.Gold).At(512, 512, 256, 80).Named("Confirm");

    public ReceiptPopup() => PopsUp();

    protected override Node Build() => new Node
    {
        Pieces.Popup(312, 104, 656, 520), title, Pieces.LightWell(344, 152, 592, 344), contents, Pieces.ScrollBar(contents, 904, 168, 308), confirm, close,
    }.Stretched();

    public static ReceiptPopup Instantiate() => JinterUIManager.ShowPopup<ReceiptPopup>();

    public void Setup()
    {
        title.Title.Text = StringsHelper.GetMessage(Message.AceeptItemList);
        confirm.Text = StringsHelper.GetMessage(Message.Confirm);
        contents.Offset = 0;
        MailControl.SetupReceipt(contents);
        On(close, OnClickClose);
        On(confirm, SoundManager.WithClickLevel2(static () => Prompts.Tell(Message.CollectInMailbox)));
    }

    public override void DisposeUI()
    {
        ClearListeners();
        contents.Clear();
    }
}
