/*
 * Shows one applicant as a row and lets the player refuse or admit them. Build lays out the fixed
 * widgets; Setup fills them and wires both buttons to ClanControl, which asks the servers. The
 * callback given to Setup receives the applicant's nickname once a request has gone through, so
 * that whoever holds the rows can drop this one. The row doesn't remove itself.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Somebody who wants to join.</summary>
[View("Prefabs/Main/Clan/ClanApprovalUIItem")]
public sealed class ClanApprovalUIItem : View
{
    private readonly Label levelText = new Label(Texts.Outlined.Centred).At(30, 20, 44, 42);
    private readonly Label nicknameText = new Label(Texts.Ink.Plain.Sized(22)).At(120, 22, 240, 40);
    private readonly Label trophyPointText = new Label(Texts.Ink.Right.Sized(22)).At(400, 22, 78, 40);
    private readonly Label clanPointText = new Label(Texts.Ink.Right.Sized(22)).At(540, 22, 90, 40);
    private readonly Label applicationDateText = new Label(Texts.InkHint.Centred.Sized(20)).At(664, 22, 160, 40);
    private readonly Button reject = new Button(Looks.Blue with { Label = Texts.Button.Sized(20) }).At(836, 10, 124, 64).Named("Decline");
    private readonly Button admission = new Button(Looks.Green with { Label = Texts.Button.Sized(20) }).At(968, 10, 124, 64).Named("Accept");

    protected override Node Build()
    {
        var row = Pieces.LightRow(0, 0, 1104, 86);
        row.Add(
        [
            new Picture("ui", "level").At(30, 20, 44, 44), levelText, nicknameText, Pieces.Icon("trophy", 36).At(366, 22), trophyPointText, Pieces.Icon("clan-point", 36).At(504, 22),
            clanPointText, applicationDateText, reject, admission,
        ]);
        return row;
    }

    /// <param name="answered">The applicant needs no row any more.</param>
    public void Setup(ClanMemberInfo applicant, ClanJoin join, Action<string> answered)
    {
        // Level and points come from the member info, nickname and date from the join request, so
        // the caller has to pass a pair that belongs to the same person.
        levelText.Text = applicant.AccountLevel.ToString();
        nicknameText.Text = join.Nickname;
        trophyPointText.Text = MainControl.ParseProperty(applicant.TrophyPoint);
        clanPointText.Text = MainControl.ParseProperty(applicant.ClanTotalPoint);
        applicationDateText.Text = TimeControl.GetYMD(join.CreatedTime);
        reject.Text = StringsHelper.GetMessage(Message.ClanApprovalReject);
        admission.Text = StringsHelper.GetMessage(Message.ClanApprovalAdmission);
        // The nickname identifies the applicant both to the servers and in the callback. A refused
        // request leaves the row in place, because DeclineClanAsync then skips its completion.
        On(reject, SoundManager.WithClickLevel2(() => ClanControl.DeclineClanAsync(join.Nickname, () => answered(join.Nickname))));
        // AcceptClanAsync runs this callback before it reloads the clan, so the row is answered
        // before the member list shows the newcomer.
        On(admission, SoundManager.WithClickLevel2(() => ClanControl.AcceptClanAsync(join.Nickname, () => answered(join.Nickname))));
    }
}
