/*
 * Shows the player's own clan, with its emblem, level and settings beside a list of members, and
 * offers the actions that the player's grade allows. Setup writes the fixed texts, calls Refresh
 * and wires the buttons; Refresh can then be called again whenever newer data arrives. The fields
 * members and clan hold what is on the screen, and the click handlers read them at the moment of
 * the click. Requests go through ClanControl, and smaller changes come back through
 * RefreshPresentation, SetMemberClass and RemoveMember.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The player's clan: who we are on the left, who is with us on the right.</summary>
[View("Prefabs/Main/Clan/ClanInformationUI")]
public sealed class ClanInformationUI : UIItem
{
    /// <summary>
    /// Align is 0 for centred, 1 for right and anything else for left. The header labels are built
    /// from this array and titled by the same index in Setup, so a column can be added or moved
    /// here alone as far as the headers go. X counts from the screen's edge, not from the list,
    /// which starts at 412.
    /// </summary>
    private static readonly (Message Title, float X, float Width, int Align)[] Columns =
    [
        (Message.Level, 414, 60, 0), (Message.Nickname, 482, 128, -1), (Message.ClanInfoClass, 614, 48, -1), (Message.ClanInfoClanPoint, 662, 116, 1),
        (Message.Trophy, 790, 84, 1), (Message.ClanInfoAcceptDay, 898, 116, -1), (Message.ClanInfoLastLoginDay, 1020, 104, -1), (Message.ClanInfoDetail, 1128, 96, 0),
    ];

    private readonly MenuFrame frame = new("clan");
    private readonly Picture clanMark = new Picture().At(32, 112, 132, 132);
    private readonly Button changeMark = new Button(Looks.RoundBlue) { Icon = Pieces.Icon("edit", 34) }.At(112, 188, 60, 60).Named("ChangeMark");
    private readonly Label clanNameText = new Label(Texts.Outlined.Plain.Sized(26)).At(176, 116, 176, 44);
    private readonly Label clanLeaderNameText = new Label(Texts.Value.Plain.Coloured(Colours.Gold)).At(214, 160, 138, 36);
    private readonly Tag clanLevelText = new("violet", 176, 204);
    private readonly ProgressBar clanExpProgressBar = Pieces.Bar("experience", 40, 260, 304, 30);
    private readonly Label clanExpText = new Label(Texts.Outlined.Centred).At(40, 259, 304, 30);
    private readonly Label clanMemberCountText = new Label(Texts.Value).At(82, 300, 120, 36);
    private readonly Label clanPointText = new Label(Texts.Value).At(250, 300, 100, 36);
    private readonly Picture introductionGround = Pieces.Well(40, 344, 304, 128);
    /// <summary>
    /// Gets no place here, because its height depends on the grade; SetClanClass sets it. The
    /// applicants and leave buttons below are placed there as well.
    /// </summary>
    private readonly Label clanIntroductionText = new Label(Texts.Body.Plain.Wrapped with { VerticalAlign = Engine.Text.VerticalAlign.Top });
    private readonly Button changeClanIntroduction = new Button(Looks.Blue with { Label = Texts.Button.Sized(20) }) { Icon = Pieces.Icon("edit", 30) }.At(40, 480, 304, 60).Named("ChangeIntroduction");
    private readonly Toggle autoToggle = Pieces.Switch(248, 549).Named("AutoJoin");
    private readonly Label autoToggleText = new Label(Texts.Caption).At(40, 557, 200, 36);
    private readonly Button deleteClan = new Button(Looks.Red with { Label = Texts.Button.Sized(20) }).At(232, 612, 112, 68).Named("DeleteClan");
    private readonly Button acceptClan = new Button(Looks.Gold with { Label = Texts.Button }).Named("Applicants");
    private readonly Button withdrawClan = new Button(Looks.Red with { Label = Texts.Button.Sized(20) }).Named("LeaveClan");
    private readonly Label clanMemberText = new Label(Texts.Outlined.Sized(26)).At(408, 114, 400, 40);
    private readonly Label[] headers = [.. Columns.Select(static column => new Label(column.Align switch { 0 => Texts.Hint.Centred, 1 => Texts.Hint.Right, _ => Texts.Hint }).At(column.X, 168, column.Width, 34))];
    private readonly ScrollList<ClanInformationUIItem> contents = Pieces.List<ClanInformationUIItem>(412, 206, 824, 468, gap: 6);
    /// <summary>
    /// An empty list and a blank clan stand in until Setup, so neither field is null. Refresh
    /// replaces both together.
    /// </summary>
    private List<ClanMemberInfo> members = [];
    private ClanData clan = new();

    public ClanInformationUI() => FadesOut();

    /// <summary>Places for elders that nobody has yet.</summary>
    public bool HasRoomForElder => members.Count(static member => member.Class == ClanClass.Elder) < ClanControl.GetLimits(clan).MaxElder;

    protected override Node Build() => new Node
    {
        frame, Pieces.Window(16, 96, 352, 608), clanMark, changeMark, clanNameText, Pieces.Icon("crown", 32).At(176, 162), clanLeaderNameText, clanLevelText, clanExpProgressBar, clanExpText,
        Pieces.Icon("friends", 36).At(40, 300), clanMemberCountText, Pieces.Icon("clan-point", 36).At(208, 300), clanPointText, introductionGround, clanIntroductionText, changeClanIntroduction,
        autoToggle, autoToggleText, deleteClan, acceptClan, withdrawClan, Pieces.Window(384, 96, 880, 608), clanMemberText, Pieces.Well(404, 160, 840, 520), headers, contents,
    }.Stretched();

    public void Setup(List<ClanMemberInfo> clanMembers, ClanData clanData)
    {
        frame.Title = StringsHelper.GetMessage(Message.ClanMainClanInformation);
        autoToggleText.Text = StringsHelper.GetMessage(Message.ClanInfoAutoAdmission);
        changeClanIntroduction.Text = StringsHelper.GetMessage(Message.ClanInfoChangeIntroduction);
        deleteClan.Text = StringsHelper.GetMessage(Message.ClanInfoDeleteClan);
        acceptClan.Text = StringsHelper.GetMessage(Message.ClanInfoAccept);
        withdrawClan.Text = StringsHelper.GetMessage(Message.ClanInfoWithdraw);
        clanMemberText.Text = StringsHelper.GetMessage(Message.ClanInfoClanMember);
        for (var i = 0; i < Columns.Length; i++)
            headers[i].Text = StringsHelper.GetMessage(Columns[i].Title);
        // Refresh fills the fields that the handlers below use. Those handlers read the fields and
        // not the parameters, so after a later Refresh they work with the newer clan.
        Refresh(clanMembers, clanData);
        On(frame.Back, OnClickClose);
        On(changeMark, SoundManager.WithClickLevel2(() => ClanControl.Open(ClanControl.ClanSymbolChangeUI).Setup(clan.MarkIndex)));
        On(changeClanIntroduction, SoundManager.WithClickLevel2(() => ClanControl.Open(ClanControl.ClanIntroductionUI).Setup(clan.Introduction)));
        On(autoToggle, OnClickAutoAdmission);
        On(deleteClan, SoundManager.WithClickLevel2(OnClickDeleteClan));
        On(acceptClan, SoundManager.WithClickLevel2(() => ClanControl.Open(ClanControl.ClanApprovalUI).Setup(clan.Name)));
        On(withdrawClan, SoundManager.WithClickLevel2(static () => ClanControl.WithdrawClanAsync(ClanControl.ClanInformationUI.Close)));
    }

    public void Refresh(List<ClanMemberInfo> clanMembers, ClanData clanData)
    {
        (members, clan) = (clanMembers, clanData);
        // Needs the player's grade to be up to date in the user data, which is why ClanControl
        // stores an answer before it calls Refresh.
        SetClanClass();
        var limits = ClanControl.GetLimits(clan);
        clanNameText.Text = clan.Name;
        clanLeaderNameText.Text = ClanControl.GetClanLeader(members);
        clanLevelText.Text = ClanControl.CLAN_LEVEL + limits.Level;
        // The bar and the text under it set the clan's experience against the limit of its current
        // level.
        clanExpProgressBar.Value = MainControl.ParseGraphAmount(clan.Exp, limits.Exp);
        clanExpText.Text = $"{MainControl.ParseProperty(clan.Exp)}/{MainControl.ParseProperty(limits.Exp)}";
        clanPointText.Text = MainControl.ParseProperty(clan.Exp);
        RefreshPresentation();
        RefreshMembers();
    }

    /// <summary>The emblem, the introduction or the admission was changed.</summary>
    public void RefreshPresentation(int? markIndex = null, string? introduction = null)
    {
        // Null keeps the present value, so a caller passes just what has changed, and Refresh
        // passes nothing to redraw all three. An empty introduction isn't null and does clear the
        // text.
        clan.MarkIndex = markIndex ?? clan.MarkIndex;
        clan.Introduction = introduction ?? clan.Introduction;
        clanMark.Sprite = ClanControl.GetSymbol(clan.MarkIndex);
        clanIntroductionText.Text = clan.Introduction;
        // Set silently, because a reported change would run OnClickAutoAdmission and ask the
        // player about a click that didn't happen.
        autoToggle.SetSilently(clan.AutoJoin);
    }

    /// <summary>
    /// Changes the entry in the list that Refresh was given, without asking the servers. An unknown
    /// nickname changes nothing, and the rows are filled again all the same.
    /// </summary>
    public void SetMemberClass(string nickname, ClanClass grade)
    {
        if (members.Find(member => member.Nickname == nickname) is { } member)
            member.Class = grade;
        RefreshMembers();
    }

    public void RemoveMember(string nickname)
    {
        // Works on the same list object that was passed to Refresh, so anyone else holding that
        // list sees the member go as well.
        members.RemoveAll(member => member.Nickname == nickname);
        RefreshMembers();
    }

    private void RefreshMembers()
    {
        // The count is redrawn with the rows, so that removing a member corrects both.
        clanMemberCountText.Text = $"{members.Count} / {ClanControl.GetLimits(clan).MaxMember}";
        contents.Fill(members, static (row, member) => row.Setup(member));
    }

    /// <summary>Each grade sees what it may do.</summary>
    private void SetClanClass()
    {
        // The grade comes from the user data and not from the member list. Anyone who is neither
        // leader nor elder is treated as a plain member.
        var (isLeader, isElder) = (ClanControl.OwnClass == ClanClass.Leader, ClanControl.OwnClass == ClanClass.Elder);
        changeMark.Active = changeClanIntroduction.Active = autoToggle.Active = autoToggleText.Active = deleteClan.Active = isLeader;
        acceptClan.Active = isLeader || isElder;
        // A leader can't withdraw and gets the delete button in that place.
        withdrawClan.Active = !isLeader;
        // The bottom row fills 304 for every grade. A leader has applicants 184, a gap of 8 and
        // delete 112; an elder has applicants 148, a gap of 8 and leave 148; a member has leave
        // alone at 304.
        acceptClan.At(40, 612, isLeader ? 184 : 148, 68);
        withdrawClan.At(isElder ? 196 : 40, 612, isElder ? 148 : 304, 68);
        // A leader's introduction ends at 472 to make room for the change button at 480 and the
        // switch below it. For the others these are hidden, and the ground reaches down to 596.
        introductionGround.At(40, 344, 304, isLeader ? 128 : 252);
        // Takes its height from the ground, which therefore has to be placed first: 108 for a
        // leader, 232 otherwise. That leaves 12 above the text and 8 below.
        clanIntroductionText.At(56, 356, 272, introductionGround.Height - 20);
    }

    private void OnClickAutoAdmission(bool isOpen)
    {
        SoundManager.PlayClickLevel2();
        // The switch has already moved when this runs. With admission off, a click arrives as
        // isOpen true and the switch is put back to off; it turns on in the callback below, once
        // the servers have agreed. If the player dismisses the question or the servers refuse,
        // nothing needs undoing.
        autoToggle.SetSilently(!isOpen); // until the servers agree
        JinterUIManager.ShowAlert(
            StringsHelper.GetMessage(Message.ClanInfoAutoAdmission), StringsHelper.GetMessage(isOpen ? Message.ClanInfoAutoAdmissionOn : Message.ClanInfoAutoAdmissionOff),
            () => ClanControl.ChangeAutoJoinStateAsync(isOpen, () =>
            {
                // ChangeAutoJoinStateAsync updates the clan in the user data. This sets the one
                // that the screen shows, which RefreshPresentation reads.
                clan.AutoJoin = isOpen;
                RefreshPresentation();
            }));
    }

    private async void OnClickDeleteClan()
    {
        // The leader counts as a member, so a clan can be deleted when one is left. If the screen
        // shows more, IsStillAsync reloads the clan first: the reload replaces the members field,
        // and the condition then counts the new list. Others who have left meanwhile thus no
        // longer block the deletion.
        if (await ClanControl.IsStillAsync(() => members.Count > 1))
        {
            Prompts.Tell(Message.ClanInfoDeleteErrorNo);
            return;
        }

        // The request goes out after the player confirms, and the screen closes once the servers
        // have accepted it.
        JinterUIManager.ShowConfirm(
            StringsHelper.GetMessage(Message.Notice), StringsHelper.GetMessage(Message.ClanInfoDeleteYes), StringsHelper.GetMessage(Message.Confirm),
            StringsHelper.GetMessage(Message.Cancel), static () => ClanControl.DeleteClanAsync(ClanControl.ClanInformationUI.Close));
    }
}
