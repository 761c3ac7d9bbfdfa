using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>
/// How every feature asks the web server: the player waits behind the overlay, and hears of everything that went wrong.
/// Whoever gets an answer can rely on it.
/// </summary>
public static class Servers
{
    /// <summary>Null unless it went well. Else the player reads the server's reason: for what can be refused when nothing is wrong.</summary>
    public static Task<TResponse?> Ask<TResponse>(ICommonRequest<TResponse> request) where TResponse : class, ICommonResponse =>
        Ask(request, static refused => Prompts.Tell(refused.FailReason ?? ""));

    /// <summary>Null unless it went well.</summary>
    /// <param name="operation">For whoever helps the player: it names the place in the client before the server's own reason.</param>
    public static Task<TResponse?> Ask<TResponse>(ICommonRequest<TResponse> request, string operation) where TResponse : class, ICommonResponse =>
        Ask(request, refused => Prompts.TellRefusal($"{operation}{refused.Ok} reason : {refused.FailReason}"));

    /// <inheritdoc cref="Ask{TResponse}(ICommonRequest{TResponse}, string)"/>
    /// <param name="refusal">What the player reads, whatever the server's reason.</param>
    public static Task<TResponse?> Ask<TResponse>(ICommonRequest<TResponse> request, Message refusal) where TResponse : class, ICommonResponse =>
        Ask(request, _ => Prompts.Tell(refusal));

    /// <inheritdoc cref="Ask{TResponse}(ICommonRequest{TResponse}, string)"/>
    /// <param name="tellRefusal">For answers whose reasons have words of their own. Called when the overlay is gone.</param>
    public static async Task<TResponse?> Ask<TResponse>(ICommonRequest<TResponse> request, Action<TResponse> tellRefusal)
        where TResponse : class, ICommonResponse
    {
        JinterUIManager.ShowLoading(Loading.LoadingType.Network);
        var answer = await WebServerClientModule.Instance.CommonRequest(request);
        JinterUIManager.HideLoading();
        if (answer.Ok)
            return answer.Response;

        if (answer.Response is { } refused && !answer.IsTold)
            tellRefusal(refused);
        return null;
    }
}
