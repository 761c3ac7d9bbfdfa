using System.Diagnostics.CodeAnalysis;
using System.Net;
using System.Text.Json;
using System.Text.Json.Nodes;
using MorvelCore.Network;
using MorvelUtils.Framework;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;

namespace Vorn.Client.Network;

/// <summary>What came back. Without an answer, or with a refusal, <see cref="Ok"/> is false.</summary>
/// <param name="IsTold">The player has been told why: it concerns the whole client, or no answer came.</param>
public readonly record struct WebAnswer<TResponse>(TResponse? Response, bool IsTold = false) where TResponse : class, ICommonResponse
{
    [MemberNotNullWhen(true, nameof(Response))]
    public bool Ok => Response?.Ok == true;

    /// <summary>Why the server refused; empty when it gave no reason or no answer.</summary>
    public string FailReason => Response?.FailReason ?? "";
}

/// <summary>Everything that the client asks of the web server. Lives on the main thread.</summary>
[ProgramWide]
public sealed partial class WebServerClientModule(UserInfo user, IClientShell shell) : Singleton<WebServerClientModule>
{
    private WebServerClientConfig config = new("");
    private (TaskCompletionSource Answer, int AskedIn)? roomQuestion;

    public WebServerClientModule()
        : this(UserInfo.Instance, new ClientShell())
    {
    }

    public bool Initialize(WebServerClientConfig config)
    {
        this.config = config;
        if (Uri.TryCreate(config.GameServerUrl, UriKind.Absolute, out var url))
            Log.Info("GameServerUrl : " + url.GetLeftPart(UriPartial.Authority)); // the path to a server on this machine is a secret
        return true;
    }

    public string GetGameServerUrl() => config.GameServerUrl;

    public static AppVersion MakeAppVersion()
    {
        var version = typeof(WebServerClientModule).Assembly.GetName().Version!;
        return new AppVersion { Big = version.Major, Middle = version.Minor, Small = version.Build };
    }

    /// <summary>Sends the record as it is, and shows nothing. For what is asked before there is an account.</summary>
    public async Task<TResponse?> Request<TResponse>(IWebRequest<TResponse> request) where TResponse : class
    {
        var asked = StartOver.Count;
        Log.Trace($"[WebServerClientModule] Request() {request.GetType().Name} : {Describe(request)}");
        while (true)
        {
            HttpStatusCode status = default;
            // An answer comes with a later frame, however quick it was: whoever asks is through with this one.
            var response = await HttpRequester.PostByJson<TResponse>(
                () => config.GameServerUrl + request.GetType().Name, request, config.Patience, answered => status = answered)
                .ConfigureAwait(ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.ForceYielding);
            if (asked != StartOver.Count)
                await new TaskCompletionSource().Task; // the client has started over: whoever waits here concerns nobody any more
            Log.Trace($"[WebServerClientModule] Request() {request.GetType().Name} response : {(response is null ? $"{status}" : Describe(response))}");
            if (response is not null || (status != HttpStatusCode.InsufficientStorage && !config.IsWaitingForFolder))
                return response;

            await AskForRoomAsync();
        }
    }

    /// <summary>Nothing was done, so the player loses nothing by making room and trying again. One question for all who wait.</summary>
    private Task AskForRoomAsync()
    {
        if (roomQuestion is { } open && open.AskedIn == StartOver.Count)
            return open.Answer.Task;

        var answer = new TaskCompletionSource();
        roomQuestion = (answer, StartOver.Count);
        shell.AskForRoom(config.ProgressFolder, () =>
        {
            roomQuestion = null;
            answer.SetResult();
        });
        return answer.Task;
    }

    /// <summary>
    /// Sends the record with the player's account. A server that is closed and a client that is too old are told to the
    /// player here; other refusals are for the caller to tell.
    /// </summary>
    /// <param name="reportError">Whether the player is to hear that no answer came. Not for what is repeated all the time.</param>
    public async Task<WebAnswer<TResponse>> CommonRequest<TResponse>(ICommonRequest<TResponse> request, bool reportError = true)
        where TResponse : class, ICommonResponse
    {
        request.AuthInfo = user.MakeAuthInfo();
        request.AppVersion = MakeAppVersion();
        var response = await Request(request);
        var isTold = false;
        if (response is null)
        {
            request.AuthInfo = new AuthInfo { AccountName = request.AuthInfo.AccountName };
            isTold = reportError;
            if (reportError)
                ReportMissingAnswer(request);
        }
        else if (response is { Ok: false, FailReason: Consts.InvalidAccount } && reportError)
        {
            shell.HideLoading();
            ShowTryRelogin(); // there the player hears what has become of the account
            isTold = true;
        }
        else if (!response.Ok)
        {
            isTold = HandleResponseFailReason(response.FailReason);
        }

        return new WebAnswer<TResponse>(response, isTold);
    }

    /// <summary>True when the reason concerns the whole client; the player has been told then.</summary>
    public bool HandleResponseFailReason(string? reason)
    {
        switch (reason)
        {
            case Consts.ServerIsClosed:
                shell.HideLoading();
                shell.ShowAlert("", StringsHelper.GetMessage(StringsHelper.Message.ServerIsClosed), shell.Quit);
                return true;
            case Consts.NeedToUpdateClient:
                shell.HideLoading();
                shell.ShowConfirm(
                    "",
                    StringsHelper.GetMessage(StringsHelper.Message.NeedToUpdateClient),
                    StringsHelper.GetMessage(StringsHelper.Message.MoveMarket),
                    StringsHelper.GetMessage(StringsHelper.Message.Quit),
                    shell.Update,
                    shell.Quit);
                return true;
            default:
                return false;
        }
    }

    private void ReportMissingAnswer(ICommonRequest request)
    {
        var lines = Describe(request).Replace(",\"", ", \"", StringComparison.Ordinal); // so that it can be wrapped
        shell.HideLoading();
        shell.ShowAlert(request.GetType().Name, Prompts.Explain(StringsHelper.Message.Disconnect, lines), shell.LoadStartScene);
    }

    /// <summary>Without its secrets: the player may show the text to anybody who offers help.</summary>
    private static string Describe(object record)
    {
        var text = JsonSerializer.SerializeToNode(record, record.GetType(), WireJson.Messages);
        BlankSecrets(text);
        return text?.ToJsonString(WireJson.Messages) ?? "";
    }

    private static void BlankSecrets(JsonNode? node)
    {
        if (node is JsonArray list)
        {
            foreach (var entry in list)
                BlankSecrets(entry);
        }

        if (node is not JsonObject record)
            return;

        foreach (var (name, value) in record.ToArray())
        {
            if (name.EndsWith("Token", StringComparison.Ordinal) || name is nameof(AuthInfo.Password) or nameof(RequestAccountByRestoreCode.RestoreCode))
                record[name] = "";
            else
                BlankSecrets(value);
        }
    }
}
