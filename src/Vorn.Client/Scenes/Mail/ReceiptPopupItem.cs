/*
 * Draws one cell of the receipt grid, an icon above an amount, which MailControl.SetupReceipt
 * fills for each mail.
 */
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using ItemType = Protocol.GameWebAndClient.SystemEnums.ItemType;

namespace Vorn.Client;

/// <summary>What is in one of the mails.</summary>
[View("Prefabs/Main/Mail/Popup/ReceiptPopupItem")]
public sealed class ReceiptPopupItem : View
{
    private readonly Picture rewardIcon = new Picture().At(26, 10, 74, 74);
    private readonly Label rewardValue = new Label(Texts.Ink.Centred.Sized(22)).At(6, 88, 114, 32);

    protected override Node Build() => new Node { Pieces.LightRow(0, 0, 126, 128), rewardIcon, rewardValue }.Sized(126, 128);

    public void Setup(ItemType type, int reward)
    {
        // GetIcon may find no sprite for a type. The cell then shows a letter instead of staying
        // empty.
        rewardIcon.Sprite = MailControl.GetIcon(type) ?? Pieces.Ui("icon-mail");
        rewardValue.Text = "x" + reward;
    }
}
