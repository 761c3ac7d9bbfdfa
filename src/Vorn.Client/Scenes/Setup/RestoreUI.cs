/*
 * Popup that takes a restore code and swaps the local account for the one the code belongs to.
 * Build lays out the nodes; Setup fills the texts and binds the handlers. Submitting the field and
 * clicking confirm both end in OnClickConfirm, which passes the text to SetupControl. There the
 * server is asked: success loads the init scene, a refusal brings the focus back to the field.
 */
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The way back to an account that is on no computer any more.</summary>
[View("Prefabs/Main/Set/RestoreUI")]
public sealed class RestoreUI : UIItem
{
    private readonly Ribbon titleText = new(640, 170);
    private readonly Button close = new Button(Looks.Close).At(904, 184).Named("Close");
    private readonly Label descriptionText1 = new Label(Texts.Ink.Centred.Sized(22)).At(376, 248, 528, 40);
    private readonly TextInput inputField = Pieces.Input(376, 296, 528, 72);
    private readonly Label descriptionText2 = new Label(Texts.InkHint.Centred.Wrapped.Sized(20)).At(376, 376, 528, 72);
    private readonly Button confirm = new Button(Looks.Green).At(520, 460, 240, 72).Named("Confirm");

    public RestoreUI() => FadesOut(0.12f);

    protected override Node Build() => new Node
    {
        Pieces.Cover(), Pieces.Popup(336, 212, 608, 348), titleText, close, descriptionText1, inputField, descriptionText2, confirm,
    }.Stretched();

    public void Setup()
    {
        titleText.Title.Text = StringsHelper.GetMessage(Message.SetupRestore);
        descriptionText1.Text = StringsHelper.GetMessage(Message.SetupRestoreNotice1);
        descriptionText2.Text = StringsHelper.GetMessage(Message.SetupRestoreNotice2);
        confirm.Text = StringsHelper.GetMessage(Message.Confirm);
        inputField.SetSilently("");
        inputField.Submitted += OnSubmitted;
        // A plain event subscription, so its removal is handed to Undo; both must name the same
        // handler, or it would stay attached.
        Undo(() => inputField.Submitted -= OnSubmitted);
        On(close, SetupControl.RestoreUI.Close);
        On(confirm, OnClickConfirm);
        inputField.Focus();
    }

    private void OnSubmitted(string code) => OnClickConfirm();

    private void OnClickConfirm()
    {
        // Submitting from the keyboard bypasses the button, so the check sits here, where both
        // ways meet. While loading shows or a popup is open, the submit is dropped.
        if (!JinterUIManager.IsLoading() && JinterUIManager.PopupCount == 0)
            SetupControl.RestroeAccountAsync(inputField.Text, static () => JinterSceneManager.LoadScene(SceneType.InitScene), inputField.Focus);
    }
}
