/*
 * Lets the player found a clan by entering a name and paying gems. The constructor lays out the
 * dialog; Setup fills in the texts, starts the live balance and wires the inputs. Both the confirm
 * button and submitting the text field end in OnClickConfirm, which checks balance and name
 * locally before ClanControl asks the servers. After a success, this dialog and the clan list
 * behind it close.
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

/// <summary>Founds a clan.</summary>
[View("Prefabs/Main/Clan/ClanCreateUI")]
public sealed class ClanCreateUI : Dialog
{
    /// <summary>
    /// The position ties each icon to a note: the constructor places icon i beside
    /// subDescriptions[i], and Setup fills indexes 0 to 2. Adding or removing an icon therefore
    /// means changing Setup as well.
    /// </summary>
    private static readonly string[] NoteIcons = ["edit", "gem", "lock"];

    private readonly Label descriptionText = new Label(Texts.Ink.Sized(22)).At(32, 52, 328, 44);
    private readonly NumberLabel cashText = new NumberLabel(Texts.Body.Right).At(420, 56, 72, 36);
    private readonly Button addCash = new Button(Looks.RoundGreen) { Icon = Pieces.Icon("plus", 22) }.At(500, 52, 44, 46).Named("AddCash");
    private readonly TextInput inputField = Pieces.Input(32, 118, 512, 72).Named("ClanName");
    /// <summary>
    /// Rows are 48 apart, at 216, 264 and 312. The icons sit 4 lower to line up with the text, and
    /// the last row ends at 356, inside the well that ends at 370.
    /// </summary>
    private readonly Label[] subDescriptions = [.. NoteIcons.Select(static (_, i) => new Label(Texts.Ink).At(96, 216 + i * 48, 432, 44))];
    private readonly Button cancel = new Button(Looks.Blue).At(32, 394, 240, 80).Named("Cancel");
    private readonly Button confirm = new Button(Looks.Gold).At(304, 394, 240, 80).Named("Found");

    public ClanCreateUI() : base(576, 520)
    {
        inputField.MaxLength = Consts.MaxClanNameLength;
        Sheet.Add([descriptionText, new Picture("ui", "pill").At(372, 50, 172, 48), Pieces.Icon("gem", 44).At(376, 52), cashText, addCash, inputField, Pieces.LightWell(32, 206, 512, 164)]);
        for (var i = 0; i < NoteIcons.Length; i++)
            Sheet.Add(Pieces.Icon(NoteIcons[i], 36).At(48, 220 + i * 48));
        Sheet.Add(subDescriptions);
        Sheet.Add([cancel, confirm]);
    }

    private static int Cash => UserInfo.Instance.UserResourceData.Cash;

    public void Setup()
    {
        Begin(StringsHelper.GetMessage(Message.CreateClanCreateClan));
        descriptionText.Text = StringsHelper.GetMessage(Message.CreateClanSubTitle1);
        subDescriptions[0].Text = StringsHelper.GetMessage(Message.CreateClanDescription1);
        subDescriptions[1].Text = StringsHelper.GetMessage(Message.CreateClanDescription2, Consts.ClanCreateGem);
        subDescriptions[2].Text = StringsHelper.GetMessage(Message.CreateClanDescription3);
        inputField.Hint = StringsHelper.GetMessage(Message.CreateClanInputText);
        inputField.SetSilently("");
        cancel.Text = StringsHelper.GetMessage(Message.Cancel);
        confirm.Text = StringsHelper.GetMessage(Message.Confirm);
        ShowCash();
        // The handler belongs to TimeControl, not to this dialog, so its removal is handed to Undo
        // together with the subscription. Left subscribed, a closed dialog would stay referenced
        // and keep being called.
        TimeControl.SecondChangeHandler += ShowCash;
        Undo(() => TimeControl.SecondChangeHandler -= ShowCash);
        inputField.Submitted += OnSubmitted;
        Undo(() => inputField.Submitted -= OnSubmitted);
        OnClick(addCash, OpenShop);
        OnClick(cancel, ClanControl.ClanCreateUI.Close);
        OnClick(confirm, OnClickConfirm);
        inputField.Focus();
    }

    /// <summary>The shop may have been visited meanwhile.</summary>
    private void ShowCash() => cashText.RunTo(Cash);

    private static void OpenShop() => ShopControl.Open(ShopPage.Cash);

    private void OnSubmitted(string name)
    {
        // Submitting from the keyboard works even while something covers the dialog, so it is
        // ignored under a popup or during loading; otherwise a second request could follow the
        // first.
        if (JinterUIManager.PopupCount == 0 && !JinterUIManager.IsLoading())
            OnClickConfirm();
    }

    private void OnClickConfirm()
    {
        var name = inputField.Text;
        // Checks run in this order: price, blank name, forbidden characters. A balance equal to
        // the price is enough. With too few gems the shop is offered whatever the name is.
        if (Cash < Consts.ClanCreateGem)
        {
            JinterUIManager.ShowConfirm(
                StringsHelper.GetMessage(Message.Notice), StringsHelper.GetMessage(Message.NotEnoughCashMoveShop), StringsHelper.GetMessage(Message.Confirm),
                StringsHelper.GetMessage(Message.Cancel), OpenShop);
        }
        else if (string.IsNullOrWhiteSpace(name))
        {
            inputField.Focus();
        }
        else if (!InitControl.IsTypeLimit(name))
        {
            inputField.SetSilently("");
            Prompts.Tell(Message.Containscharactersthatcannotbeused, inputField.Focus);
        }
        else
        {
            // The completion runs after the player has read the success message. After a refusal
            // the dialog stays open with the name still in it, and the focus returns to the field.
            ClanControl.CreateClanAsync(name, static () =>
            {
                ClanControl.ClanCreateUI.Close();
                ClanControl.ClanListUI.Close();
            }, inputField.Focus);
        }
    }
}
