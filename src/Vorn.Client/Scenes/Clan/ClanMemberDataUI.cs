/*
 * Shows one member's record in a dialog and offers promotion, demotion and exile. Setup stores the
 * member and fills the texts, while SetClass derives the class label and the two buttons from the
 * member's class and the player's own. Each action goes to ClanControl first, and its callback
 * then updates this dialog and the clan panel. Refresh brings in class changes made elsewhere, or
 * closes the dialog if the member is gone.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Text;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>What a member has done, and what may be done with them.</summary>
[View("Prefabs/Main/Clan/ClanMemberDataUI")]
public sealed class ClanMemberDataUI : Dialog
{
    private readonly Label memberName = new Label(Texts.Ink.Plain.Sized(30)).At(32, 52, 250, 44);
    private readonly Tag memberLevel = new("violet", 32, 100);
    private readonly Tag memberClassText = new("teal", 128, 100);
    private readonly Button elder = new Button(Looks.Blue with { Label = Texts.Button.Sized(20) }).At(296, 64, 128, 72).Named("Elder");
    private readonly Button exile = new Button(Looks.Red with { Label = Texts.Button.Sized(20) }).At(432, 64, 128, 72).Named("Exile");
    private readonly Group activity = new(32, 152);
    private readonly Group clanPoints = new(300, 152);
    private readonly Label recentLabel = new Label(Texts.Ink.Sized(22)).At(32, 290, 160, 36);
    private readonly Group trophies = new(32, 336);
    private readonly Group others = new(300, 336);
    /// <summary>
    /// The member on show. Its Class changes while the dialog is open, so SetClass must follow each
    /// write to it. The empty default only serves until Setup.
    /// </summary>
    private ClanMemberInfo member = new();

    public ClanMemberDataUI() : base(592, 500) => Sheet.Add(
    [
        memberName, memberLevel, memberClassText, elder, exile, activity, clanPoints, recentLabel, Pieces.Line(200, 308, 360), trophies, others,
    ]);

    public void Setup(ClanMemberInfo shown)
    {
        member = shown;
        Begin(StringsHelper.GetMessage(Message.ClanInfoClanMemberInfo));
        exile.Text = StringsHelper.GetMessage(Message.ClanInfoMemberExile);
        recentLabel.Text = StringsHelper.GetMessage(Message.ClanInfoRecent);
        memberName.Text = shown.Nickname;
        memberLevel.Text = ClanControl.CLAN_LEVEL + shown.AccountLevel;
        activity.Setup(
            Message.ClanInfoClanActivity, (Message.ClanInfoAcceptDay, TimeControl.GetYMD(shown.ClanChangedTime)), (Message.ClanInfoLastLoginDay, TimeControl.GetYMD(shown.LatestLoginTime)));
        clanPoints.Setup(
            Message.ClanInfoClanPoint, (Message.ClanInfoClanCurrentPoint, MainControl.ParseProperty(shown.ClanPoint)), (Message.ClanInfoClanTotalPoint, MainControl.ParseProperty(shown.ClanTotalPoint)));
        trophies.Setup(Message.TrophyScore, (Message.CurrentScore, MainControl.ParseProperty(shown.TrophyPoint)), (Message.HighestScore, MainControl.ParseProperty(shown.HighestTrophyPoint)));
        // Ranks count from 1, so anything lower means there is none: 0 gives the text for no rank,
        // 3 gives the text with the number 3.
        var rank = shown.TournamentBestRank < 1 ? StringsHelper.GetMessage(Message.TournamentNoRank) : StringsHelper.GetMessage(Message.TournamentRank, shown.TournamentBestRank);
        others.Setup(Message.UserInfoEtc, (Message.TournamentTitle, rank), (Message.Labyrinth, MainControl.ParseProperty(shown.HighestPveRecord)));
        // Needs member, set at the top, and decides which of the two buttons are to be seen at
        // all.
        SetClass();
        OnClick(elder, OnClickElder);
        OnClick(exile, OnClickExile);
    }

    /// <summary>Others have changed the clan.</summary>
    public void Refresh(List<ClanMemberInfo> members)
    {
        // The nickname is the key. A member missing from the new list has left the clan, so there
        // is nothing more to show or do.
        if (members.Find(entry => entry.Nickname == member.Nickname) is not { } known)
        {
            ClanControl.ClanMemberDataUI.Close();
            return;
        }

        // Only the class is taken over; points, dates and ranks stay as Setup wrote them.
        member.Class = known.Class;
        SetClass();
    }

    /// <summary>The leader may do both with everybody else; an elder may only send members away.</summary>
    private void SetClass()
    {
        var isLeader = ClanControl.OwnClass == ClanClass.Leader;
        memberClassText.Text = ClanControl.GetClass(member.Class);
        // One button serves both directions: for an elder it offers demotion, for others
        // promotion. OnClickElder makes the same distinction.
        elder.Text = StringsHelper.GetMessage(member.Class == ClanClass.Elder ? Message.ClanInfoElderExile : Message.ClanInfoMemeberElderAdvancement);
        // The leader's own entry is excluded by its class, so a leader cannot change their own
        // grade here.
        elder.Active = isLeader && member.Class != ClanClass.Leader;
        // A leader looking at an elder or member sees both buttons, an elder looking at a member
        // sees exile alone, and an elder looking at another elder sees neither. An ordinary member
        // never sees any.
        exile.Active = elder.Active || (member.Class == ClanClass.Member && ClanControl.OwnClass == ClanClass.Elder);
    }

    private async void OnClickElder()
    {
        var isElder = member.Class == ClanClass.Elder;
        // Only a promotion needs a free place, so a demotion skips the wait. The pattern matches
        // an open clan panel without room; if the panel is not open, it does not match.
        if (!isElder && await ClanControl.IsStillAsync(static () => ClanControl.ClanInformationUI.Current is { HasRoomForElder: false }))
        {
            Prompts.Tell(Message.ClanAddElderNo);
            return;
        }

        // Question and new grade are chosen together, so that what the player confirms is what
        // gets sent: an elder becomes Member, others become Elder.
        var (question, grade) = isElder ? (Message.ClanInfoMemeberElderNo, ClanClass.Member) : (Message.ClanInfoMemeberElderYes, ClanClass.Elder);
        // Nothing is sent until the player confirms. The class is changed locally only in the
        // callback of ChangeClanClassAsync, so cancelling leaves the dialog as it was.
        JinterUIManager.ShowConfirm(
            StringsHelper.GetMessage(Message.Notice), StringsHelper.GetMessage(question, TaggedText.Quote(member.Nickname)), StringsHelper.GetMessage(Message.Confirm),
            StringsHelper.GetMessage(Message.Cancel), () => ClanControl.ChangeClanClassAsync(member.Nickname, grade, () =>
            {
                // Comes before SetClass, which reads it; the other way round, label and buttons
                // would show the old grade.
                member.Class = grade;
                SetClass();
                // The clan panel has its own view of the members and is told separately, if it is
                // open.
                ClanControl.ClanInformationUI.Current?.SetMemberClass(member.Nickname, grade);
            }));
    }

    private void OnClickExile()
    {
        // Elders have to be demoted first. The leader still sees the exile button for them, and it
        // answers with this notice.
        if (member.Class == ClanClass.Elder)
        {
            Prompts.Tell(Message.ClanExileElderNo);
            return;
        }

        ClanControl.ExileClanMemberAsync(member.Nickname, () =>
        {
            ClanControl.ClanMemberDataUI.Close();
            // The member field outlives the closing of the dialog, so the nickname can still be
            // read here.
            ClanControl.ClanInformationUI.Current?.RemoveMember(member.Nickname);
        });
    }

    /// <summary>Two values under a caption.</summary>
    private sealed class Group : Node
    {
        private readonly Label caption = new Label(Texts.Ink).At(14, 8, 232, 32);
        /// <summary>
        /// Exactly two lines, 36 apart: the first at 44, the second at 80, with the name on the
        /// left and the value right-aligned.
        /// </summary>
        private readonly (Label Name, Label Value)[] rows =
        [
            .. Enumerable.Range(0, 2).Select(static i => (
                new Label(Texts.InkHint.Sized(20)).At(14, 44 + i * 36, 116, 32), new Label(Texts.Ink.Right).At(124, 44 + i * 36, 122, 32))),
        ];

        public Group(float x, float y)
        {
            this.At(x, y, 260, 126);
            Add([Pieces.LightWell(0, 0, 260, 126), caption]);
            foreach (var (name, value) in rows)
                Add([name, value]);
        }

        public void Setup(Message title, params ReadOnlySpan<(Message Name, string Value)> values)
        {
            caption.Text = StringsHelper.GetMessage(title);
            // Runs over the rows and not over the values, so callers must pass at least two; a
            // shorter span would throw, and further values would be ignored.
            for (var i = 0; i < rows.Length; i++)
                (rows[i].Name.Text, rows[i].Value.Text) = (StringsHelper.GetMessage(values[i].Name), values[i].Value);
        }
    }
}
