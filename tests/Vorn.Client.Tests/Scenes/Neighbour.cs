/*
 * Plays a second player through web requests alone: it creates an account or takes over an
 * existing AuthInfo, and talks to the servers of the given LobbyScreen. Ask adds credentials and
 * version and insists on an Ok answer, while Send posts the request and keeps that player's screen
 * stepping until the answer is there.
 */
using MorvelCore.Network;
using Protocol.GameWebAndClient;

namespace Vorn.Client.Tests.Scenes;

/// <summary>Another player of the same servers, without a window.</summary>
internal sealed class Neighbour
{
    private readonly LobbyScreen player;
    private readonly AuthInfo auth;

    public Neighbour(LobbyScreen player, string account = "neighbour")
    {
        this.player = player;
        // Goes through Send, not Ask, since the password for the AuthInfo comes only with this
        // answer.
        var created = Send(new CreateAccountRandomNickname(account, "", DeviceType.PcType, ""));
        auth = new AuthInfo { AccountName = account, Password = created.Password };
        Nickname = created.Nickname;
        Ask(new Login(0));
    }

    /// <summary>With an account that is there already.</summary>
    public Neighbour(LobbyScreen player, AuthInfo auth, string nickname = "") => (this.player, this.auth, Nickname) = (player, auth, nickname);

    public string Nickname { get; }

    public TResponse Ask<TResponse>(CommonRequest<TResponse> request) where TResponse : class, ICommonResponse
    {
        request.AuthInfo = auth;
        request.AppVersion = new AppVersion { Big = 1 };
        var answer = Send(request);
        Assert.True(answer.Ok, answer.FailReason);
        return answer;
    }

    private TResponse Send<TResponse>(IWebRequest<TResponse> request) where TResponse : class
    {
        var answer = HttpRequester.PostByJson<TResponse>(() => player.Servers.Address.Web + request.GetType().Name, request, TimeSpan.FromSeconds(20));
        // Result is read only once the task is complete, so reading it can't block the thread that
        // steps the screen.
        Assert.True(player.Screen.StepUntil(() => answer.IsCompleted));
        return answer.Result!;
    }
}
