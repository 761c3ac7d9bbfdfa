using MorvelUtils.Log;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;

namespace Vorn.Client;

/// <summary>What the sign-in services have in common: an identity that is handed to the account flow of the open scene.</summary>
/// <param name="place">In the log: the control and the operation that hears of the end.</param>
internal sealed class SignIn(string service, string place, Action onInit, Action onMain)
{
    /// <summary>Of the last sign-in; kept until the process ends.</summary>
    public Identity? Identity { get; private set; }

    /// <param name="isRetried">Whether a failure leaves the player with the choice to try again or to quit.</param>
    public async void Start(bool isRetried)
    {
        if (await DeviceIdentity.SignInAsync(service) is not { } identity)
        {
            Log.Warn($"{place} Error : there is no identity");
            if (isRetried)
                Prompts.AskRetry(() => Start(isRetried));
            return;
        }

        Identity = identity;
        Log.Info($"{place} Welcome: {identity.DisplayName}!");
        switch (JinterSceneManager.CurrentSceneType)
        {
            case SceneType.InitScene:
                onInit();
                break;
            case SceneType.MainScene:
                onMain();
                break;
        }
    }

    public void Forget() => Identity = null;

    /// <summary>The next start finds no account and makes or looks up another.</summary>
    public static void OnLogoutFinish()
    {
        UserInfo.Instance.DeleteUserData();
        JinterSceneManager.LoadScene(SceneType.InitScene);
    }
}

public static class GoogleSignControl
{
    private static readonly SignIn Service = new("Google", "[GoogleSignControl] OnAuthenticationFinish()", InitControl.GoogleAccountAsync, SetupControl.GoogleAccountAsync);

    public static void Init()
    {
    }

    public static void OnSignIn()
    {
        Log.Trace("[GoogleSignControl] OnSignIn()");
        Service.Start(isRetried: true);
    }

    /// <summary>The device asks nothing, so this is the same for the player.</summary>
    public static void OnSignInSilently()
    {
        Log.Trace("[GoogleSignControl] OnSignInSilently()");
        Service.Start(isRetried: true);
    }

    /// <inheritdoc cref="OnSignInSilently"/>
    public static void OnGamesSignIn()
    {
        Log.Trace("[GoogleSignControl] OnGamesSignIn()");
        Service.Start(isRetried: true);
    }

    public static void OnSignOut() => SignIn.OnLogoutFinish();

    public static void OnSignOutAndDoNothing() => Service.Forget();

    public static void OnDisconnect()
    {
        Log.Trace("[GoogleSignControl] OnDisconnect()");
        Service.Forget();
    }

    public static string? GetID() => Service.Identity?.Id;

    public static string? GetToken() => Service.Identity?.Token;
}

public static class AppleSignControl
{
    private static readonly SignIn Service = new("Apple", "[AppleSignControl] OnLogin()", InitControl.AppleAccountAsync, SetupControl.AppleAccountAsync);

    public static void SignInWithApple() => Service.Start(isRetried: false);

    /// <summary>Whether the last identity still holds.</summary>
    public static async void SignInWithAppleCredential()
    {
        var known = Service.Identity;
        var now = await DeviceIdentity.SignInAsync("Apple");
        OnCredentialState(known is null ? "NotFound" : now?.Id == known.Id ? "Authorized" : "Revoked", now is null ? "there is no identity" : null);
    }

    private static void OnCredentialState(string state, string? error)
    {
        Log.Trace($"[AppleSignControl] OnCredentialState() User credential state is : {state}");
        if (error is not null)
            Log.Warn($"[AppleSignControl] OnCredentialState() Errors occurred : {error}");
    }

    public static void OnSignOut() => SignIn.OnLogoutFinish();

    public static string? GetUserID() => Service.Identity?.Id;

    public static string? GetUserToken() => Service.Identity?.Token;
}

public static class FBControl
{
    private static readonly SignIn Service = new("Facebook", "[FBControl] AuthCallback()", InitControl.FacebookAccountAsync, SetupControl.FacebookAccountAsync);

    public static void Init()
    {
    }

    public static void FBLogin() => Service.Start(isRetried: true);

    public static void FBLogout() => SignIn.OnLogoutFinish();

    public static void FBLogoutAndDoNothing() => Service.Forget();

    public static string? GetUID() => Service.Identity?.Id;

    public static string? GetTokens() => Service.Identity?.Token;
}
