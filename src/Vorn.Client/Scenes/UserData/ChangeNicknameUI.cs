/*
 * Lets the player choose another nickname and sends it to the server. The screen checks price,
 * blank text, length and permitted characters in OnClickChangeNickname; only a name that passes
 * them reaches ChangeNicknameControl. There a refusal is explained in a prompt, while a success is
 * saved locally and followed by loading the first scene again. Focus on the input is handed along
 * as a callback, so the player can type again once a prompt is closed.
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

/// <summary>Another name. The first change is a present.</summary>
[View("Prefabs/Main/User/ChangeNicknameUI")]
public sealed class ChangeNicknameUI : UIItem
{
    private readonly Ribbon title = new(640, 170);
    private readonly Button close = new Button(Looks.Close).At(904, 184).Named("Close");
    private readonly TextInput inputName = Pieces.Input(376, 256, 528, 72);
    private readonly Label input = new Label(Texts.InkHint.Centred.Sized(20)).At(376, 336, 528, 36);
    private readonly Label description = new Label(Texts.Ink.Centred.Sized(22)).At(376, 380, 528, 40);
    private readonly Button createAccount = new Button(Looks.Green).At(520, 440, 240, 72).Named("Confirm");

    public ChangeNicknameUI() => FadesOut(0.12f);

    protected override Node Build()
    {
        inputName.MaxLength = Consts.MaxNicknameLength;
        return new Node { Pieces.Cover(), Pieces.Popup(336, 212, 608, 328), title, close, inputName, input, description, createAccount }.Stretched();
    }

    public void Setup()
    {
        title.Title.Text = StringsHelper.GetMessage(Message.ChangeNickname);
        inputName.Hint = StringsHelper.GetMessage(Message.TouchNickname);
        // NicknameChanged chooses between the price and the free first change; the confirm handler
        // tests the same flag before it looks at the player's cash.
        description.Text = UserInfo.Instance.NicknameChanged
            ? StringsHelper.GetMessage(Message.ChangeNameByGem300, Consts.ChangeNicknameGem)
            : StringsHelper.GetMessage(Message.FirstChangeNameIsFree);
        input.Text = StringsHelper.GetMessage(Message.AccountNicknameNotice, Consts.MaxNicknameLength);
        createAccount.Text = StringsHelper.GetMessage(Message.Confirm);
        inputName.SetSilently("");
        inputName.Submitted += OnSubmitted;
        // Submitted is a plain event, so its removal is registered by hand; otherwise a repeated
        // Setup would leave two handlers and confirm twice.
        Undo(() => inputName.Submitted -= OnSubmitted);
        On(close, OnClickClose);
        On(createAccount, OnClickChangeNickname);
        inputName.Focus();
    }

    /// <summary>
    /// Submitting from the input acts like the confirm button, but is ignored while a popup or the
    /// loading display is up, so it cannot stack prompts or send a second request.
    /// </summary>
    private void OnSubmitted(string name)
    {
        if (JinterUIManager.PopupCount == 0 && !JinterUIManager.IsLoading())
            OnClickChangeNickname();
    }

    /// <summary>
    /// The first failing test decides the prompt, and nothing is sent unless all four pass. Price
    /// comes first: a player who cannot pay is told so before the name is looked at.
    /// </summary>
    private void OnClickChangeNickname()
    {
        SoundManager.PlayClickLevel2();
        var name = inputName.Text;
        if (UserInfo.Instance.NicknameChanged && UserInfo.Instance.UserResourceData.Cash < Consts.ChangeNicknameGem)
        {
            Prompts.Tell(Message.NotEnoughCash);
        }
        else if (string.IsNullOrWhiteSpace(name))
        {
            Prompts.Tell(Message.FailedNicknameIsEmpty, inputName.Focus);
        }
        else if (name.Length > Consts.MaxNicknameLength)
        {
            // A name that is too long or has unusable characters is wiped before the prompt,
            // whereas a blank one is left in the input.
            inputName.SetSilently("");
            Prompts.Tell(StringsHelper.GetMessage(Message.CharacterOver, Consts.MaxNicknameLength), inputName.Focus);
        }
        else if (!InitControl.IsTypeLimit(name))
        {
            inputName.SetSilently("");
            Prompts.Tell(Message.Containscharactersthatcannotbeused, inputName.Focus);
        }
        else
        {
            ChangeNicknameControl.ChangeNickname(name, inputName.Focus);
        }
    }
}

public static class ChangeNicknameControl
{
    /// <summary>The whole game knows the new name after it has begun anew.</summary>
    /// <param name="refused">After the player has read why.</param>
    public static async void ChangeNickname(string nickname, Action? refused = null)
    {
        // Ask hands a refusal to the callback, which tells the reason; a null result then ends the
        // method with the stored name unchanged.
        if (await Servers.Ask(new ChangeNickname(nickname), answer => ResponseResultToCreateAccount(answer.Result, refused)) is not { } answer)
            return;

        AppsFlyerManager.SendEvent(AppsFlyerManager.EventType.Main_ChangeNickname, nickname);
        // The server's version of the name is kept, not the typed one. It is saved before the
        // scene changes, so the restart finds it.
        UserInfo.Instance.LocalUserData.NickName = answer.UpdatedNickname;
        UserInfo.Instance.SaveUserData();
        JinterSceneManager.LoadScene(SceneType.InitScene);
    }

    /// <summary>
    /// Turns the refusal into text and runs onClosed through the prompt. DBError shows its bare
    /// enum name, and a result without a case of its own gets the general failure message.
    /// </summary>
    private static void ResponseResultToCreateAccount(ChangeNicknameResult result, Action? onClosed) => Prompts.Tell(result switch
    {
        ChangeNicknameResult.InvalidRequest => StringsHelper.GetMessage(Message.PleaseTryAgainLater),
        ChangeNicknameResult.DuplicatedNickname => StringsHelper.GetMessage(Message.FailedTheSameNicknameExists),
        ChangeNicknameResult.BannedNickname => StringsHelper.GetMessage(Message.Profanitycannotbeused),
        ChangeNicknameResult.DBError => result.ToString(),
        _ => StringsHelper.GetMessage(Message.FailedToCreateAccount),
    }, onClosed);
}
