/*
 * Lists a clan's applicants in a dialog. Setup writes the headings, empties the list and waits for
 * the applicants; Refresh keeps what arrives and fills the rows. Each row is given
 * ProcessApplicant, which drops an applicant by nickname and fills the list again.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Who wants to join, and whether they may.</summary>
[View("Prefabs/Main/Clan/ClanApprovalUI")]
public sealed class ClanApprovalUI : Dialog
{
    /// <summary>
    /// Align is 0 for centred, 1 for right and anything else for left. The headers are made in this
    /// order, and Setup pairs them with the titles by index.
    /// </summary>
    private static readonly (Message Title, float X, float Width, int Align)[] Columns =
    [
        (Message.Level, 28, 96, 0), (Message.Nickname, 144, 240, -1), (Message.Trophy, 382, 120, 1), (Message.ClanInfoClanPoint, 520, 134, 1),
        (Message.ClanAdmissionDay, 688, 160, 0), (Message.ClanAdmissionCheck, 860, 256, 0),
    ];

    private readonly Label[] headers = [.. Columns.Select(static column => new Label(column.Align switch { 0 => Texts.InkHint.Centred, 1 => Texts.InkHint.Right, _ => Texts.InkHint }).At(column.X, 56, column.Width, 34))];
    private readonly ScrollList<ClanApprovalUIItem> contents = new ScrollList<ClanApprovalUIItem> { Gap = 8, FadesInto = Colours.Cream }.At(24, 92, 1104, 492);
    private readonly Label nobody = new Label(Texts.InkHint.Centred.Sized(26)).At(176, 300, 800, 52).Hidden();
    private List<(ClanMemberInfo Applicant, ClanJoin Join)> applicants = [];

    public ClanApprovalUI() : base(1152, 608)
    {
        Sheet.Add(headers);
        Sheet.Add(contents);
        Sheet.Add(nobody);
    }

    public async void Setup(string clanName)
    {
        Begin(StringsHelper.GetMessage(Message.ClanListAdmission));
        for (var i = 0; i < Columns.Length; i++)
            headers[i].Text = StringsHelper.GetMessage(Columns[i].Title);
        nobody.Text = StringsHelper.GetMessage(Message.ClanNoApplicants);
        // Stays hidden while loading, so an empty list is not taken for an answer.
        nobody.Active = false;
        contents.Clear();
        // The dialog can be closed or replaced during the wait. An answer that comes too late is
        // dropped, as is a missing one.
        if (await ClanControl.LoadApplicantsAsync(clanName) is not { } answer || ClanControl.ClanApprovalUI.Current != this)
            return;

        Refresh(answer.ClanJoins);
    }

    public void Refresh(List<(ClanMemberInfo Applicant, ClanJoin Join)> entries)
    {
        applicants = entries;
        contents.Fill(applicants, (row, entry) => row.Setup(entry.Applicant, entry.Join, ProcessApplicant));
        nobody.Active = applicants.Count == 0;
    }

    private void ProcessApplicant(string nickname)
    {
        // Changes the list held here without asking the server again. When the last applicant
        // goes, Refresh brings up the note that there are none.
        applicants.RemoveAll(entry => entry.Join.Nickname == nickname);
        Refresh(applicants);
    }
}
