using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;

namespace Vorn.Client.Network;

/// <summary>The requests that belong to no feature.</summary>
public sealed partial class WebServerClientModule
{
    /// <summary>Null when the player is not logged in and has been told why.</summary>
    /// <param name="retry">Called when the player wants to try again.</param>
    public async Task<LoginResponse?> LoginGameWebServer(string uid, string token, Action? retry)
    {
        var response = await Request(new Login(0)
        {
            AuthInfo = new AuthInfo { AccountName = uid, Password = token },
            AppVersion = MakeAppVersion(),
        });

        // A server about to close may still let the player in, so the reason comes before the verdict.
        if (response is not null && HandleResponseFailReason(response.FailReason))
            return null;
        if (response is { Ok: true })
            return response;

        if (response is { FailReason: Consts.InvalidAccount })
        {
            AskToBeginAnew();
            return null;
        }

        shell.ShowConfirm(
            StringsHelper.GetMessage(StringsHelper.Message.Notice),
            Prompts.Explain(response is null ? StringsHelper.Message.ServerRequestErrorCheckNetwork : StringsHelper.Message.FailedLogin, "Login Failure..."),
            StringsHelper.GetMessage(StringsHelper.Message.Confirm),
            StringsHelper.GetMessage(StringsHelper.Message.Cancel),
            retry,
            shell.Quit);
        return null;
    }

    /// <summary>
    /// A connection uses up its token, so each one that ends is followed by this. When the web server is gone, too, the player reads
    /// already that the connection was lost, or hears of it with the next click.
    /// </summary>
    public async Task RecreateOneTimeTokens()
    {
        var answer = await CommonRequest(new RecreateTokens(), reportError: false);
        if (answer.Ok)
            user.SetTokens(answer.Response.OneTimeToken, answer.Response.MatchServerOneTimeToken, answer.Response.GameServerOneTimeToken);
        else if (answer is { Response: not null, IsTold: false })
            ShowTryRelogin();
    }

    /// <summary>Whether the match server will let the player in. If not, the player is on the way back to the start.</summary>
    public async Task<bool> ValidateMatchServerToken()
    {
        var answer = await CommonRequest(new CheckTokenValid(user.MatchServerOneTimeToken));
        if (!answer.Ok && !answer.IsTold)
        {
            shell.HideLoading();
            ShowTryRelogin();
        }

        return answer.Ok;
    }

    public Task UpdateFirebaseToken(string token, LanguageType languageType) => CommonRequest(new UpdateFirebaseToken(token, languageType), reportError: false);

    public Task UpdateTrophyRewardUpdated(BattlePassTypeForTrophyReward type) => CommonRequest(new UpdateTrophyRewardUpdated(type));

    public Task<UpsertCharacterPieceByAdminResponse?> GetCharacterPieceByAdmin(int templateId, int inc) =>
        Request(new UpsertCharacterPieceByAdmin(templateId, inc) { AuthInfo = user.MakeAuthInfo() });

    public Task<ModifyTrophyPointByAdminResponse?> ModifyTrophyPointByAdmin(int inc) =>
        Request(new ModifyTrophyPointByAdmin(inc) { AuthInfo = user.MakeAuthInfo() });

    /// <summary>Asks for the hero that finishing the tutorial is worth. False when no answer came.</summary>
    public async Task<bool> GetPriestByTutorialDone(Action<GetPriestByTutorialDoneResponse>? onTutorialDone)
    {
        var answer = await CommonRequest(new GetPriestByTutorialDone());
        if (answer.Response is { } response)
            onTutorialDone?.Invoke(response);
        return answer.Response is not null;
    }

    /// <summary>Makes the saved account known to the server. True when it exists from now on.</summary>
    public async Task<bool> CreateAccount(Action<CreateAccountResponse>? onComplete)
    {
        var account = user.LocalUserData;
        var response = await Request(new CreateAccount(
            account.AccountName, account.NickName, UserInfo.GetMail(account.AccountName), account.DeviceType, shell.DeviceId));
        if (response is not null)
            onComplete?.Invoke(response);
        return response?.Result == CreateAccountResult.Success;
    }

    /// <summary>The servers have lost the account, or forgotten this device after many others. Trying again would change nothing.</summary>
    private void AskToBeginAnew() => shell.ShowConfirm(
        StringsHelper.GetMessage(StringsHelper.Message.Notice),
        StringsHelper.GetMessage(StringsHelper.Message.AccountLost),
        StringsHelper.GetMessage(StringsHelper.Message.ServiceStartGame),
        StringsHelper.GetMessage(StringsHelper.Message.Quit),
        () =>
        {
            user.GiveUpUserData();
            shell.LoadStartScene();
        },
        shell.Quit);

    private void ShowTryRelogin() => shell.ShowAlert("", StringsHelper.GetMessage(StringsHelper.Message.TryRelogin), shell.LoadStartScene);
}
