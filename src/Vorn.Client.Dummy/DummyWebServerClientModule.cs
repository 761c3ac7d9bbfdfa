using MorvelCore.Network;
using Protocol.GameWebAndClient;

namespace Vorn.Client.Dummy;

/// <summary>One bot's requests to the web server. What is refused is an error: a bot asks for nothing that it may not have.</summary>
public sealed class DummyWebServerClientModule(string address, DummyUserInfo userInfo)
{
    public async Task CreateAccount()
    {
        userInfo.ChooseNames();
        var account = userInfo.AuthInfo.AccountName;
        var answer = await Request(new CreateAccount(account, userInfo.Nickname, "", DeviceType.PcType, "bot")).ConfigureAwait(false);
        if (answer.Result != CreateAccountResult.Success)
            throw new InvalidOperationException($"cannot create account {account} of {userInfo.Nickname}: {answer.Result}");

        userInfo.AuthInfo.Password = answer.Password;
    }

    public Task GetPriestByTutorialDone() => CommonRequest(new GetPriestByTutorialDone());

    public async Task LoginGameWebServer() => userInfo.SetUser(await CommonRequest(new Login(0)).ConfigureAwait(false));

    public Task FoundClan(string name) => CommonRequest(new CreateClan(name, Regions.Korea));

    public async Task RecreateOneTimeTokens()
    {
        var answer = await CommonRequest(new RecreateTokens()).ConfigureAwait(false);
        userInfo.SetTokens(answer.MatchServerOneTimeToken, answer.GameServerOneTimeToken);
    }

    private async Task<TResponse> CommonRequest<TResponse>(CommonRequest<TResponse> request) where TResponse : class, ICommonResponse
    {
        request.AuthInfo = userInfo.AuthInfo;
        request.AppVersion = new AppVersion { Big = 1 };
        var answer = await Request(request).ConfigureAwait(false);
        return answer.Ok ? answer : throw new InvalidOperationException($"{request.GetType().Name} of {userInfo.Nickname} was refused: {answer.FailReason}");
    }

    private async Task<TResponse> Request<TResponse>(IWebRequest<TResponse> request) where TResponse : class =>
        await HttpRequester.PostByJson<TResponse>(address + request.GetType().Name, request).ConfigureAwait(false)
        ?? throw new InvalidOperationException($"no answer to {request.GetType().Name}");
}
