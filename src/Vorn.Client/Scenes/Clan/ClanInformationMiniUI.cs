/*
 * Presents a clan to a player who might join it and sends the request. Setup fills the dialog and
 * wires its one button, which either joins at once or applies to the leader, depending on the
 * clan's admission setting. Both ways close this dialog after a success, and a refusal is handled
 * inside ClanControl.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Who a clan is, before one asks to join it.</summary>
[View("Prefabs/Main/Clan/ClanInformationMiniUI")]
public sealed class ClanInformationMiniUI : Dialog
{
    private readonly Picture clanMark = new Picture().At(36, 56, 136, 136);
    private readonly Label clanNameText = new Label(Texts.Ink.Plain.Sized(30)).At(192, 62, 352, 44);
    private readonly Tag clanLevelText = new("violet", 192, 112);
    private readonly Label clanLeaderNameText = new Label(Texts.InkHint.Plain.Sized(22)).At(236, 156, 308, 40);
    private readonly Label clanIntroduction = new Label(Texts.Ink.Plain.Wrapped).At(56, 218, 464, 116);
    private readonly Button admission = new Button(Looks.Gold with { Label = Texts.Button }).At(152, 368, 272, 80).Named("Join");

    public ClanInformationMiniUI() : base(576, 488) => Sheet.Add(
    [
        clanMark, clanNameText, clanLevelText, Pieces.Icon("crown", 36).At(192, 158), clanLeaderNameText, Pieces.LightWell(36, 208, 504, 136), clanIntroduction, admission,
    ]);

    /// <param name="applied">The clan's leader will answer.</param>
    public void Setup(string leader, ClanData clan, Action applied)
    {
        Begin(StringsHelper.GetMessage(Message.ClanMainClanInformation));
        clanMark.Sprite = ClanControl.GetSymbol(clan.MarkIndex);
        clanNameText.Text = clan.Name;
        clanLevelText.Text = ClanControl.CLAN_LEVEL + ClanControl.GetLimits(clan).Level;
        clanLeaderNameText.Text = leader;
        clanIntroduction.Text = clan.Introduction;
        admission.Text = StringsHelper.GetMessage(Message.ClanListAdmission);
        // The setting is read at the click, from the data given to Setup. If it has changed on the
        // servers since, they refuse and ClanControl reloads the list.
        OnClick(admission, () =>
        {
            if (clan.AutoJoin)
                ClanControl.AutoJoinAsync(clan.Name, Joined);
            else
                ClanControl.ClanJoinAsync(clan.Name, () => Applied(applied));
        });
    }

    /// <summary>
    /// The player now has a clan, so the list closes too and the applied callback isn't called.
    /// </summary>
    private static void Joined()
    {
        ClanControl.ClanInformationMiniUI.Close();
        ClanControl.ClanListUI.Close();
    }

    /// <summary>
    /// The player is still without a clan, so the list stays open and the caller learns that this
    /// clan has been asked.
    /// </summary>
    private static void Applied(Action applied)
    {
        ClanControl.ClanInformationMiniUI.Close();
        applied();
    }
}
