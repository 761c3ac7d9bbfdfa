/*
 * Posts a bot's requests as JSON to the web server and puts the answers into its user info.
 * Creating an account or logging in sets AuthInfo, which CommonRequest stamps on what it sends, so
 * one of them must run first. A login also brings the one-time tokens for the match and game
 * servers. A missing answer ends in a BotStoppedException, except when tokens are renewed: that is
 * logged and the bot goes on.
 */
using MorvelCore.Network;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace Vorn.Client.Dummy;

/// <summary>One bot's requests to the web server, with an account of its own. Whatever the bot can't go on without stops it.</summary>
public sealed class DummyWebServerClientModule(DummyClientSettings settings, DummyUserInfo userInfo)
{
    public AuthInfo AuthInfo { get; private set; } = new();

    public string GetGameServerUrl() => settings.WebAddress;

    public void SetAuthInfo(string accountName, string password) => AuthInfo = new AuthInfo { AccountName = accountName, Password = password };

    public static AppVersion MakeAppVersion()
    {
        var version = typeof(DummyWebServerClientModule).Assembly.GetName().Version!;
        return new AppVersion { Big = version.Major, Middle = version.Minor, Small = version.Build };
    }

    /// <summary>True when the reason concerns the whole program.</summary>
    public bool HandleResponseFailReason(string? reason)
    {
        // Null and other reasons give false and are left to the caller.
        if (reason is not (Consts.ServerIsClosed or Consts.NeedToUpdateClient))
            return false;

        settings.ProgramRefused?.Invoke(reason);
        return true;
    }

    public async Task CreateAccount()
    {
        userInfo.ChooseNames();
        var account = userInfo.LocalUserData;
        // Goes through Request directly, as there are no credentials to stamp yet: the password
        // comes with the answer.
        var answer = await Request(new CreateAccount(
            account.AccountName, account.NickName, DummyUserInfo.GetMail(account.AccountName), account.DeviceType, "bot")).ConfigureAwait(false);
        if (answer is not { Result: CreateAccountResult.Success })
        {
            if (answer is not null)
                Log.Error($"cannot create account {answer.Result}");
            throw new BotStoppedException("failed to create account " + userInfo.Nickname);
        }

        Log.Info("created account " + account.AccountName);
        account.Password = answer.Password;
        SetAuthInfo(account.AccountName, account.Password);
    }

    /// <summary>A server may refuse it: there are other heroes to play with.</summary>
    public async Task GetPriestByTutorialDone()
    {
        // Only a missing answer is null; a refusal has Ok false and passes.
        if (await CommonRequest(new GetPriestByTutorialDone()).ConfigureAwait(false) is null)
            throw new BotStoppedException("failed to get priest " + userInfo.Nickname);
    }

    /// <summary>With the account that the bot has made or loaded.</summary>
    public async Task LoginGameWebServer()
    {
        SetAuthInfo(userInfo.LocalUserData.AccountName, userInfo.LocalUserData.Password);
        var login = await Request(new Login(0) { AuthInfo = AuthInfo, AppVersion = MakeAppVersion() }).ConfigureAwait(false);
        // A reason that concerns the program becomes the exception's message, after ProgramRefused
        // has been told. Other refusals, and a missing answer, fall through to the next check.
        if (login?.FailReason is { } reason && HandleResponseFailReason(reason))
            throw new BotStoppedException(reason);
        if (login is not { Ok: true })
            throw new BotStoppedException($"[{userInfo.Nickname}] cannot login");

        userInfo.SetUser(login);
    }

    public async Task ValidateMatchServerToken()
    {
        if (await CommonRequest(new CheckTokenValid(userInfo.MatchServerOneTimeToken)).ConfigureAwait(false) is not { Ok: true })
            throw new BotStoppedException("invalid match server tokcn");
    }

    public async Task RecreateOneTimeTokens()
    {
        // Failure leaves the old tokens in place. PlayGame validates the match token next, which
        // stops the bot if the server rejects it.
        if (await CommonRequest(new RecreateTokens()).ConfigureAwait(false) is { Ok: true } answer)
            userInfo.SetTokens(answer.OneTimeToken, answer.MatchServerOneTimeToken, answer.GameServerOneTimeToken);
        else
            Log.Error("cannot create tokens... " + userInfo.Nickname);
    }

    public async Task FoundClan(string name)
    {
        if (await CommonRequest(new CreateClan(name, Regions.Korea)).ConfigureAwait(false) is not { Ok: true })
            throw new BotStoppedException($"{userInfo.Nickname} cannot found {name}");
    }

    /// <summary>None when no answer came; a refusal is an answer.</summary>
    private async Task<TResponse?> CommonRequest<TResponse>(CommonRequest<TResponse> request) where TResponse : class, ICommonResponse
    {
        request.AuthInfo = AuthInfo;
        request.AppVersion = MakeAppVersion();
        var answer = await Request(request).ConfigureAwait(false);
        // Handling the reason only passes it on; the caller still gets the refusal and decides by
        // Ok.
        if (answer is null)
            Log.Error("cannot handle request " + AuthInfo.AccountName);
        else if (!answer.Ok)
            HandleResponseFailReason(answer.FailReason);
        return answer;
    }

    /// <summary>
    /// The request's class name ends the URL: CheckTokenValid goes to WebAddress +
    /// "CheckTokenValid". Renaming such a class changes where it is posted, and WebAddress must
    /// bring its own closing slash, as none is added.
    /// </summary>
    private Task<TResponse?> Request<TResponse>(IWebRequest<TResponse> request) where TResponse : class =>
        HttpRequester.PostByJson<TResponse>(GetGameServerUrl() + request.GetType().Name, request);
}
