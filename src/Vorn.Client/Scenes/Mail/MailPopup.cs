/*
 * Shows a single mail in a popup and fills it once through Setup, which the caller runs on what
 * Instantiate returns. The popup takes plain values rather than a mail, so it knows no mail id and
 * cannot claim anything. Its confirm button only tells the player to collect in the mailbox. The
 * icon comes from MailControl.GetIcon, which the mailbox rows and the receipt cells use too.
 */
using MorvelUtils.Log;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Text;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using ItemType = Protocol.GameWebAndClient.SystemEnums.ItemType;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>One mail alone: who wrote what, and what came with it.</summary>
[View("Prefabs/Main/Mail/Popup/MailPopup")]
public sealed class MailPopup : UIItem
{
    private readonly Button close = new Button(Looks.Close).At(900, 126).Named("Close");
    private readonly Label sender = new Label(Texts.InkHint.Plain.Sized(20)).At(408, 198, 488, 36);
    private readonly Label title = new Label(Texts.Ink.Plain.Sized(26)).At(360, 238, 544, 44);
    private readonly Ribbon ribbon = new(640, 116);
    private readonly Label description = new Label(Texts.Ink.Plain.Wrapped with { VerticalAlign = VerticalAlign.Top }).At(360, 288, 560, 108);
    private readonly Picture rewardIcon = new Picture().At(384, 416, 88, 88);
    private readonly Label rewardValue = new Label(Texts.Ink.Sized(28)).At(488, 436, 160, 48);
    private readonly Button confirm = new Button(Looks.Green).At(672, 420, 248, 80).Named("Confirm");

    public MailPopup() => PopsUp();

    protected override Node Build() => new Node
    {
        Pieces.Popup(328, 152, 624, 392), ribbon, Pieces.Icon("mail", 36).At(360, 198), sender, title, description, Pieces.LightWell(360, 404, 296, 112), rewardIcon, rewardValue,
        confirm, close,
    }.Stretched();

    public static MailPopup Instantiate() => JinterUIManager.ShowPopup<MailPopup>();

    public void Setup(string senderName, string titleText, string text, ItemType type, int reward)
    {
        ribbon.Title.Text = StringsHelper.GetMessage(Message.Postbox);
        sender.Text = senderName;
        title.Text = titleText;
        description.Text = text;
        SetRewardIcon(type);
        rewardValue.Text = reward.ToString();
        confirm.Text = StringsHelper.GetMessage(Message.Confirm);
        On(close, OnClickClose);
        // Neither claims the reward nor closes the popup: closing is left to the close button.
        On(confirm, SoundManager.WithClickLevel2(static () => Prompts.Tell(Message.CollectInMailbox)));
    }

    private void SetRewardIcon(ItemType type)
    {
        rewardIcon.Sprite = MailControl.GetIcon(type);
        // A mail of the type EmptyMessage brings no goods, so the picture is hidden whatever
        // sprite was set above.
        rewardIcon.Active = type != ItemType.EmptyMessage;
        // Compares by the order of the enum values: what comes after CharacterExpOfTier is logged,
        // except CharacterSkill. Inserting or moving values in ItemType therefore changes what
        // gets logged. The log is only a trace, and the icon chosen above stays.
        if (type is > ItemType.CharacterExpOfTier and not ItemType.CharacterSkill)
            Log.Trace($"[MailPopup] SetRewardIcon() type error : {type}");
    }

    public override void DisposeUI() => ClearListeners();
}
