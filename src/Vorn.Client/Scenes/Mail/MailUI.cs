/*
 * Lists the player's mails from UserInfo.Instance.UserPostData and lets the player reload them or
 * accept all at once. MailControl owns the data: it creates this screen, keeps it in
 * MailUI.Current, and calls Refresh whenever it replaces the list. The clicks here therefore only
 * start a request and never redraw anything themselves. Setup must run once after creation, as it
 * sets the texts, draws the first list and hooks up the buttons and the timer.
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

namespace Vorn.Client;

/// <summary>The mailbox: what came, how long it stays, and everything at one click.</summary>
[View("Prefabs/Main/Mail/MailUI")]
public sealed class MailUI : UIItem
{
    /// <summary>
    /// Limits the rows and the counter, not the mailbox itself.
    /// </summary>
    private const int MAIL_MAX_COUNT = 100;

    private readonly MenuFrame frame = new();
    private readonly PropertyUI property = new PropertyUI().At(608, 12);
    private readonly ScrollList<MailUIItem> contents = Pieces.List<MailUIItem>(52, 130, 1152, 460);
    private readonly Node contentsNoticeGO = new Node().Stretched();
    private readonly Label contentsNotice = new Label(Texts.ScreenTitle.Centred.Coloured(Colours.Lilac).Sized(28)).At(240, 388, 800, 52);
    private readonly Label count = new Label(Texts.Outlined.Sized(26)).At(104, 626, 90, 44);
    private readonly Label notice = new Label(Texts.Hint.Sized(20)).At(200, 628, 520, 40);
    private readonly Button refresh = new Button(Looks.Blue) { Icon = Pieces.Icon("refresh", 40) }.At(744, 612, 200, 72).Named("Refresh");
    private readonly Button accept = new Button(Looks.Gold).At(960, 612, 280, 72).Named("AcceptAll");

    public MailUI() => FadesOut();

    protected override Node Build()
    {
        var letter = Pieces.Icon("mail", 150).At(565, 236);
        letter.Alpha = 0.6f;
        contentsNoticeGO.Add([letter, contentsNotice]);
        return new Node
        {
            frame, property, Pieces.Window(16, 96, 1248, 608), Pieces.Well(40, 120, 1200, 480), contents, Pieces.ScrollBar(contents, 1212, 132, 456),
            contentsNoticeGO, Pieces.Icon("mail", 56).At(38, 620), count, notice, refresh, accept,
        }.Stretched();
    }

    public void Setup()
    {
        frame.Title = StringsHelper.GetMessage(Message.Postbox);
        contentsNotice.Text = StringsHelper.GetMessage(Message.NoPost);
        // Turns the lifetime of a mail into days by dividing it by the length of one day in the
        // same unit.
        notice.Text = StringsHelper.GetMessage(Message.PostPeriod, Consts.DefaultPostTimeToLive / TimeControl.DAY);
        refresh.Text = StringsHelper.GetMessage(Message.Refresh);
        accept.Text = StringsHelper.GetMessage(Message.AllAccept);
        property.Setup();
        // Only Setup goes back to the top. Refresh leaves the offset alone, since it also runs
        // while the player is reading, for instance when a mail expires.
        contents.Offset = 0;
        Refresh();
        On(frame.Back, OnClickClose);
        On(refresh, OnClickRefresh);
        On(accept, OnClickAccept);
        // Drops expired mails once a second. ForgetExpired replaces the list, and so calls
        // Refresh, only when something has run out, so the rows are not filled anew each second.
        // The handler outlives this screen, which is why the next line registers its removal.
        TimeControl.SecondChangeHandler += MailControl.ForgetExpired;
        Undo(static () => TimeControl.SecondChangeHandler -= MailControl.ForgetExpired);
    }

    /// <summary>The newest mail is the first one.</summary>
    public void Refresh()
    {
        // Sorted by id, highest first, and then cut: with 130 mails the 100 highest ids are shown
        // and the counter reads 100/100.
        var mails = UserInfo.Instance.UserPostData.OrderByDescending(static mail => mail.Id).Take(MAIL_MAX_COUNT).ToList();
        contents.Fill(mails, static (row, mail) => row.Setup(mail));
        // The delay grows before it is used, so the visible rows start after 0.03, 0.06, 0.09
        // seconds and so on, one after the other from the top.
        var delay = 0f;
        foreach (var row in contents.VisibleRows)
            row.SlideIn(delay += 0.03f);

        contentsNoticeGO.Active = mails.Count == 0;
        accept.Enabled = mails.Count > 0;
        count.Text = $"{mails.Count}/{MAIL_MAX_COUNT}";
    }

    /// <summary>The mail that it leads to may have been claimed in another window.</summary>
    public override bool IsFingerPointShowConditionSatisfied() => UserInfo.Instance.UserPostData.Count > 0;

    private static void OnClickRefresh()
    {
        SoundManager.PlayClickLevel2();
        // Needs no completion: when the answer comes, MailControl stores the list and refreshes
        // the open screen. If the request fails, the old list stays.
        MailControl.RefreshDataAsync();
    }

    private void OnClickAccept()
    {
        SoundManager.PlayClickLevel2();
        // The sound plays either way, but with no mails the button is disabled and no request goes
        // out.
        if (accept.Enabled)
            MailControl.AcceptAllAsync();
    }

    public override void DisposeUI()
    {
        property.ClearListeners();
        contents.Clear();
    }
}
