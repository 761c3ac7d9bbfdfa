/*
 * Shows one clan in the list, with its emblem, level, leader, member count and whether it admits
 * players automatically. Setup fills the row from an Entry and binds the admission button, which
 * opens the small clan information view. The callback given to that view records the application
 * in the Entry and swaps the button for a notice. The state therefore lives in the Entry, while
 * the row only displays it.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>A clan that could be joined.</summary>
[View("Prefabs/Main/Clan/ClanListUIItem")]
public sealed class ClanListUIItem : View
{
    private readonly Picture clanMark = new Picture().At(12, 5, 68, 68);
    private readonly Label levelText = new Label(Texts.Outlined.Centred.Sized(26)).At(92, 18, 80, 40);
    private readonly Label clanNameText = new Label(Texts.CardTitle.Plain).At(196, 18, 264, 40);
    private readonly Label clanLeaderText = new Label(Texts.Value.Plain.Coloured(Colours.Lilac)).At(468, 18, 190, 40);
    private readonly Label clanMemberText = new Label(Texts.Value.Centred).At(652, 18, 120, 40);
    private readonly Picture autoJoin = new Picture().At(816, 18, 40, 40);
    private readonly Button admission = new Button(Looks.Green with { Label = Texts.Button.Sized(20) }).At(964, 7, 176, 66).Named("Apply");
    /// <summary>
    /// Takes the same place and width as the admission button, so only one of the two may be active
    /// at a time; SetClanJoin sees to that.
    /// </summary>
    private readonly Node complete = new ColourBox(Colours.Night, 14).At(964, 12, 176, 52);
    private readonly Label completeText = new Label(Texts.Body.Centred.Coloured(Colours.Good)).At(44, 6, 126, 40);

    protected override Node Build()
    {
        complete.Add(Pieces.Icon("check-mark", 32).At(12, 10));
        complete.Add(completeText);
        var row = new Picture(Pieces.Ui("row")).Sized(1152, 80);
        row.Add([clanMark, levelText, clanNameText, clanLeaderText, clanMemberText, autoJoin, admission, complete]);
        return row;
    }

    public void Setup(Entry entry)
    {
        var (clan, leader, members, isApplied) = entry;
        // Level and member limit are both worked out from the clan's data by ClanControl. With 17
        // members and a limit of 30 the count reads "17/30".
        var limits = ClanControl.GetLimits(clan);
        clanMark.Sprite = ClanControl.GetSymbol(clan.MarkIndex);
        levelText.Text = limits.Level.ToString();
        clanNameText.Text = clan.Name;
        clanLeaderText.Text = leader;
        clanMemberText.Text = $"{members}/{limits.MaxMember}";
        autoJoin.Sprite = Pieces.Ui(clan.AutoJoin ? "icon-check-mark" : "icon-minus");
        // The minus sign is dimmed to 0.4. Both branches set a value, so a row filled again does
        // not keep the dimming of its last clan.
        autoJoin.Alpha = clan.AutoJoin ? 1 : 0.4f;
        admission.Text = StringsHelper.GetMessage(Message.ClanListAdmission);
        completeText.Text = StringsHelper.GetMessage(Message.ClanListComplete);
        SetClanJoin(isApplied);
        On(admission, () =>
        {
            SoundManager.PlayClickLevel2();
            ClanControl.Open(ClanControl.ClanInformationMiniUI).Setup(leader, clan, () =>
            {
                // Written to the entry and not just to the widgets, so that a later Setup with the
                // same entry shows the notice again.
                entry.IsApplied = true;
                SetClanJoin(true);
                // The notice is made visible first, then starts at 0.6 of its size and grows to 1
                // in 0.2 seconds, going slightly beyond on the way.
                complete.Scale = new(0.6f);
                complete.Play(complete.ScaleTo(1, 0.2f, Ease.OutBack), unscaled: true);
            });
        });
    }

    private void SetClanJoin(bool isApplied)
    {
        admission.Active = !isApplied;
        complete.Active = isApplied;
    }

    /// <param name="IsApplied">The player waits for an answer.</param>
    public sealed record Entry(ClanData Clan, string Leader, int Members, bool IsApplied)
    {
        /// <summary>
        /// Declared by hand because a positional record property could only be set at creation,
        /// whereas the callback in Setup has to change it later.
        /// </summary>
        public bool IsApplied { get; set; } = IsApplied;
    }
}
