using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>
/// How every feature asks the web server. Usually the player waits behind the overlay and hears of everything that went
/// wrong. Whoever gets an answer can rely on it: it is null unless the server has done what it was asked.
/// </summary>
public static class Servers
{
    /// <param name="operation">The place in the client; a refusal names it, for whoever helps the player.</param>
    public static Task<TResponse?> Ask<TResponse>(ICommonRequest<TResponse> request, string operation) where TResponse : class, ICommonResponse =>
        Ask(request, refused => Prompts.TellRefusal(operation, refused));

    /// <param name="refusal">What the player reads, whatever the server's reason.</param>
    public static Task<TResponse?> Ask<TResponse>(ICommonRequest<TResponse> request, Message refusal) where TResponse : class, ICommonResponse =>
        Ask(request, _ => Prompts.Tell(refusal));

    /// <param name="tellRefusal">For answers whose reasons have words of their own. Called when the overlay is gone.</param>
    /// <param name="tellSilence">When no answer came. Without it the player is told, and has to start over.</param>
    public static async Task<TResponse?> Ask<TResponse>(ICommonRequest<TResponse> request, Action<TResponse> tellRefusal, Action? tellSilence = null)
        where TResponse : class, ICommonResponse
    {
        JinterUIManager.ShowLoading(Loading.LoadingType.Network);
        var answer = await WebServerClientModule.Instance.CommonRequest(request, reportError: tellSilence is null);
        JinterUIManager.HideLoading();
        return Read(answer, tellRefusal, tellSilence);
    }

    /// <summary>Without the overlay: the player goes on meanwhile, and hears only of what went wrong.</summary>
    /// <inheritdoc cref="Ask{TResponse}(ICommonRequest{TResponse}, string)"/>
    public static Task<TResponse?> AskBeside<TResponse>(ICommonRequest<TResponse> request, string operation) where TResponse : class, ICommonResponse =>
        AskBeside(request, refused => Prompts.TellRefusal(operation, refused));

    /// <inheritdoc cref="AskBeside{TResponse}(ICommonRequest{TResponse}, string)"/>
    /// <param name="tellRefusal">For answers whose reasons have words of their own.</param>
    public static async Task<TResponse?> AskBeside<TResponse>(ICommonRequest<TResponse> request, Action<TResponse> tellRefusal)
        where TResponse : class, ICommonResponse =>
        Read(await WebServerClientModule.Instance.CommonRequest(request), tellRefusal);

    /// <summary>For what the client does by itself, and can do without: the player notices nothing, also when it fails.</summary>
    /// <param name="refused">Gets the answer of a server that has heard the request and doesn't want it.</param>
    public static async Task<TResponse?> AskQuietly<TResponse>(ICommonRequest<TResponse> request, Action<TResponse>? refused = null)
        where TResponse : class, ICommonResponse =>
        Read(await WebServerClientModule.Instance.CommonRequest(request, reportError: false), refused);

    private static TResponse? Read<TResponse>(WebAnswer<TResponse> answer, Action<TResponse>? tellRefusal, Action? tellSilence = null)
        where TResponse : class, ICommonResponse
    {
        if (answer.Ok)
            return answer.Response;

        if (answer.Response is null)
            tellSilence?.Invoke();
        else if (tellRefusal is not null && answer.FailReason == Consts.NeedToRelogin)
            MainControl.TellClanChanged();
        else if (!answer.IsTold)
            tellRefusal?.Invoke(answer.Response);
        return null;
    }
}
