/*
 * Lets the player edit the clan's introduction in a dialog with one text field. Setup fills the
 * field with the present text, and the change button hands the new text to ClanControl. Its
 * callback closes the dialog and passes the text on to the clan panel.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>What the clan says about itself.</summary>
[View("Prefabs/Main/Clan/ClanIntroductionUI")]
public sealed class ClanIntroductionUI : Dialog
{
    private readonly Label descriptionText = new Label(Texts.Ink.Centred).At(32, 48, 672, 40);
    private readonly TextInput introductionField = Pieces.Input(32, 100, 672, 72).Named("Introduction");
    private readonly Button change = new Button(Looks.Gold with { Label = Texts.Button }).At(232, 200, 272, 76).Named("Change");

    public ClanIntroductionUI() : base(736, 308)
    {
        introductionField.MaxLength = Consts.MaxClanIntroductionLength;
        Sheet.Add([descriptionText, introductionField, change]);
    }

    /// <param name="introduction">As it is now.</param>
    public void Setup(string introduction)
    {
        Begin(StringsHelper.GetMessage(Message.ClanIntroductionTitle));
        descriptionText.Text = StringsHelper.GetMessage(Message.ClanIntroductionDescription, Consts.MaxClanIntroductionLength);
        introductionField.Hint = StringsHelper.GetMessage(Message.ClanIntroductionInputText);
        introductionField.SetSilently(introduction);
        change.Text = StringsHelper.GetMessage(Message.SkinChange);
        OnClick(change, OnClickChange);
        introductionField.Focus();
    }

    private void OnClickChange()
    {
        // Read once before the request, so that the callback shows the text that was sent even if
        // the field has been edited since.
        var introduction = introductionField.Text;
        ClanControl.UpdateClanIntroductionAsync(introduction, () =>
        {
            ClanControl.ClanIntroductionUI.Close();
            // Current may be null when the clan panel is not open, and then there is nothing to
            // refresh. The named argument leaves the emblem parameter at its default.
            ClanControl.ClanInformationUI.Current?.RefreshPresentation(introduction: introduction);
        });
    }
}
