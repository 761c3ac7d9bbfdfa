/*
 * Draws one row of the mailbox: icon, amount, title, remaining time and the buttons for its
 * contents and for accepting it. MailUI fills the rows through Setup and then calls SlideIn on the
 * visible ones. The row keeps its mail in a field because the remaining time is worked out anew
 * each second. Accepting goes to MailControl, which removes the mail from the list and has the
 * screen refreshed.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Pictures;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using ItemType = Protocol.GameWebAndClient.SystemEnums.ItemType;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>One mail: what is in it comes first, the button that takes it last.</summary>
public sealed class MailUIItem : View
{
    private readonly Node row = new Picture(Pieces.Ui("row")).Sized(1152, 80);
    private readonly Picture rewardIcon = new Picture().At(10, 6, 64, 64);
    private readonly Label reward = new Label(Texts.Value.Coloured(Colours.Gold)).At(84, 18, 80, 40);
    private readonly Label title = new Label(Texts.Value.Plain).At(168, 18, 540, 40);
    private readonly Label remainTime = new Label(Texts.Caption.Sized(20)).At(752, 18, 164, 40);
    private readonly Button information = new Button(Looks.RoundBlue) { Icon = Pieces.Icon("info", 30) }.At(920, 7, 60, 60).Named("Information");
    private readonly Button accept = new Button(Looks.Green).At(988, 8, 148, 62).Named("Accept");
    /// <summary>
    /// Null until Setup has run. SetRemainTime relies on it being set.
    /// </summary>
    private PostData? shown;

    protected override Node Build()
    {
        row.Add([rewardIcon, reward, title, Pieces.Icon("clock", 36).At(710, 20), remainTime, information, accept]);
        return row;
    }

    public void Setup(PostData mail)
    {
        // Null unless the mail holds a chest that the templates know. Both the icon and the
        // information button depend on it.
        var box = MailControl.BoxOf(mail);
        shown = mail;
        title.Text = mail.Content;
        rewardIcon.Sprite = IconOf(mail, box);
        reward.Text = mail.ItemType == ItemType.EmptyMessage ? "" : "x" + mail.Amount;
        information.Active = box is not null;
        accept.Text = StringsHelper.GetMessage(Message.Accept);
        // Called once by hand so that the time is there at once and not only after the next tick.
        // The mail must have been stored in the field by now.
        SetRemainTime();
        TimeControl.SecondChangeHandler += SetRemainTime;
        Undo(() => TimeControl.SecondChangeHandler -= SetRemainTime);
        // The button is active only when box is not null, which is what box! relies on.
        On(information, SoundManager.WithClickLevel2(() => RewardControl.ShowContents(StringsHelper.GetMessage(Message.Reward), box!)));
        On(accept, SoundManager.WithClickLevel2(() => MailControl.AcceptAsync(mail)));
    }

    /// <summary>
    /// Counts down without asking the servers: a mail listed 30 seconds ago with 90 seconds left
    /// shows 60. GetLeftSeconds stops at zero.
    /// </summary>
    private void SetRemainTime() => remainTime.Text = TimeControl.GetDHMS(MailControl.GetLeftSeconds(shown!));

    public void SlideIn(float delay)
    {
        // Starts out invisible and 24 to the right, waits for its delay, then fades in and moves
        // to its place together within 0.14 seconds. A row with a delay of 0.09 is in place after
        // 0.23.
        row.Alpha = 0;
        row.X = 24;
        row.Play(Clip.Sequence(Clip.Wait(delay), Clip.Together(row.FadeTo(1, 0.14f), row.MoveTo(0, 0, 0.14f))), unscaled: true);
    }

    /// <summary>
    /// Prefers the picture of the very chest or skin. When the templates do not know it, the guard
    /// fails and the last case falls back to the general icon of the type, such as the wooden chest
    /// for a box.
    /// </summary>
    private static Sprite? IconOf(PostData mail, string? box) => mail.ItemType switch
    {
        ItemType.Box when box is not null => AtlasControl.GetCommonIcon(box),
        ItemType.CharacterSkin when TemplateContainer<SkinsTemplate>.Find((int)mail.ObjectId) is var skin && !skin.IsInvalid() =>
            AtlasControl.GetCommonIcon(AtlasControl.PIECE + skin.StringId),
        _ => MailControl.GetIcon(mail.ItemType),
    };
}
