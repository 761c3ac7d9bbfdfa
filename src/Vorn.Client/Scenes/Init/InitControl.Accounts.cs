/*
 * Creates game accounts, finds existing ones through a Google, Facebook or Apple identity, and
 * logs in. Whichever way an account is obtained, its name and password are written to the shared
 * LocalUserData first, because GuestAccountAsync takes no arguments and reads them from there. A
 * newly created account also passes through RegisterRegion, which sends the static Region, so that
 * must be chosen beforehand. The async void methods give their callers nothing to await: they
 * report through prompts, the log or a change of scene.
 */
using System.Collections;
using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Engine.Platform;
using EventType = Vorn.Client.AppsFlyerManager.EventType;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Making accounts and opening them. Every road ends in the login, and the login in the lobby.</summary>
public static partial class InitControl
{
    /// <summary>
    /// Bounds the polling in CheckRegionSelected, so that a ping without a result holds up a new
    /// account for about three seconds and no longer.
    /// </summary>
    private static readonly TimeSpan LongestRegionWait = TimeSpan.FromSeconds(3);

    private static UserInfo User => UserInfo.Instance;

    private static ClientUserData Account => UserInfo.Instance.LocalUserData;

    private static WebServerClientModule Web => WebServerClientModule.Instance;

    /// <summary>Opens the stored account, whatever its kind.</summary>
    public static async void GuestAccountAsync()
    {
        ShowLoading();
        // The login request waits for this call, but its outcome is not examined: the event below
        // follows whenever the await returns without throwing.
        await FirebaseControl.SendRegisterFirebaseToken();
        AppsFlyerManager.SendEvent(EventType.Title_Registered_Firebase_Token);
        var login = await Web.LoginGameWebServer(Account.AccountName, Account.Password, GuestAccountAsync);
        JinterUIManager.HideLoading();
        // The lobby is not loaded from here. EnterLobby goes along as a callback and runs when
        // SetUser invokes it; after a null login nothing more happens in this method.
        if (login is not null)
            User.SetUser(login, EnterLobby);
    }

    private static void EnterLobby(bool hasFirstHero)
    {
        Device.Current.Preferences.SetInt(ApplicationManager.INIT_SET, hasFirstHero ? 1 : 0);
        AppsFlyerManager.SendEvent(EventType.Title_Login_Ok);
        // Added before the scene change, so that the hero selector is already registered when the
        // main scene starts.
        if (!hasFirstHero)
            MainControl.AddNotice(NewFirstHeroSelector.Open);
        JinterSceneManager.LoadScene(SceneType.MainScene);
    }

    /// <summary>The account of a first start: the server finds the nickname.</summary>
    public static async Task CreateAccountGuestRandomNickname()
    {
        ShowLoading();
        // Stored before the request, because the mail address below is derived from it. That is
        // why the failure branch has to empty it again.
        Account.AccountName = User.GetGuestAccount();
        var response = await Web.Request(new CreateAccountRandomNickname(
            Account.AccountName, UserInfo.GetMail(Account.AccountName), Account.DeviceType, Device.Current.UniqueId));
        // The pattern also fails for null, so a missing answer and a refusal take the same branch.
        // The retry runs the whole method again and asks for a guest account name anew.
        if (response is not { Result: CreateAccountResult.Success })
        {
            AppsFlyerManager.SendEvent(EventType.Title_CreateAccount_NetworkError);
            Account.AccountName = ""; // it names no account; without it the next start asks the terms again
            JinterUIManager.HideLoading();
            Prompts.AskRetry(static () => _ = CreateAccountGuestRandomNickname());
            return;
        }

        AppsFlyerManager.SendEvent(EventType.Title_Created_Account, PLATFORM_GUEST);
        Account.NickName = response.Nickname;
        Account.Password = response.Password;
        // Must come before the region is registered: if that fails, InitScene is loaded and reads
        // the user data back, and the new account has to be in it.
        User.SaveUserData();
        Region = Regions.Korea;
        // False needs no branch of its own, since RegisterRegion has by then sent the client back
        // to InitScene.
        if (await RegisterRegion())
        {
            AppsFlyerManager.SendEvent(EventType.Title_Registered_Region);
            GuestAccountAsync();
        }
    }

    /// <summary>When the server refuses, the client starts over: the new account is there already.</summary>
    private static async Task<bool> RegisterRegion()
    {
        // The cast cuts towards zero: an offset of +5:30 is sent as 5, and one of -3:30 as -3. The
        // time zone name goes along beside it.
        var hours = (int)Device.Current.BaseUtcOffset.TotalHours;
        if (await Servers.AskBeside(new RegisterRecommendedServerRegion(Region, hours, Device.Current.TimeZoneName), static _ => { }) is not null)
            return true;

        Log.Error("cannot save regions..");
        JinterSceneManager.LoadScene(SceneType.InitScene);
        return false;
    }

    // Identities of other services

    public static async void GoogleAccountAsync()
    {
        ShowLoading();
        // Call this only after the sign-in has delivered both values: the ! operators silence the
        // compiler and check nothing at run time.
        var response = await Web.Request(new GetGameAccountFromGoogleAccount(GoogleSignControl.GetID()!, GoogleSignControl.GetToken()!));
        // The response code travels as text, because each service has its own enumeration; without
        // a response it is null. The lambda postpones storing the identity until OpenLookedUp has
        // seen a success.
        OpenLookedUp(response?.ResponseCode.ToString(), response?.AuthInfo, response?.Nickname, GoogleAccountAsync,
            static () => Account.GoogleAccount = GoogleSignControl.GetID()!);
    }

    /// <summary>
    /// Follows the same path as GoogleAccountAsync. The method passes itself as the retry, so a
    /// repeated attempt reads the identifier and the tokens again.
    /// </summary>
    public static async void FacebookAccountAsync()
    {
        ShowLoading();
        var response = await Web.Request(new GetGameAccountFromFacebookAccount(FBControl.GetUID()!, FBControl.GetTokens()!));
        OpenLookedUp(response?.ResponseCode.ToString(), response?.AuthInfo, response?.Nickname, FacebookAccountAsync,
            static () => Account.FacebookAccount = FBControl.GetUID()!);
    }

    public static async void AppleAccountAsync()
    {
        ShowLoading();
        var response = await Web.Request(new GetGameAccountFromAppleAccount(AppleSignControl.GetUserID()!, AppleSignControl.GetUserToken()!));
        OpenLookedUp(response?.ResponseCode.ToString(), response?.AuthInfo, response?.Nickname, AppleAccountAsync,
            static () => Account.AppleAccount = AppleSignControl.GetUserID()!);
    }

    /// <param name="code">The three services answer alike, each with an enumeration of its own.</param>
    private static void OpenLookedUp(string? code, AuthInfo? auth, string? nickname, Action retry, Action remember)
    {
        JinterUIManager.HideLoading();
        // nameof yields the bare member name, so "NoAccount" from the Facebook or Apple
        // enumeration matches the Google constant, too. A member renamed in only one of them would
        // end up in the default branch.
        switch (code)
        {
            case null:
                Prompts.AskRetry(retry);
                break;
            case nameof(GetGameAccountFromGoogleAccountResponseCode.NoAccount):
                // Opens the nickname panel. LoginPlatform still holds the service chosen in
                // SignIn, and CreateAccountAsync uses it to link the new account to that identity.
                // If the scene or its view is gone, nothing happens.
                InitScene?.InitSceneUI.Current?.CreateAccount();
                break;
            case nameof(GetGameAccountFromGoogleAccountResponseCode.Success):
                (Account.AccountName, Account.Password, Account.NickName) = (auth!.AccountName, auth.Password, nickname!);
                remember();
                GuestAccountAsync();
                break;
            default:
                // The retry is not run here; it only lends its method name to the log line.
                Log.Warn($"[InitControl] {retry.Method.Name}() Error : {code}");
                break;
        }
    }

    // Accounts with a nickname of the player's choice

    /// <summary>Letters of the five languages and digits.</summary>
    public static bool IsTypeLimit(string name) => NameRules.HasOnlyAllowedLetters(name);

    /// <param name="refused">After the player has read why.</param>
    public static async void CreateAccountAsync(string name, Action? refused = null)
    {
        ShowLoading();
        Account.NickName = name;
        // Kept in a local until the server agrees, so a refusal leaves Account.AccountName as it
        // was and nothing has to be undone.
        var accountName = User.GetGuestAccount();
        var account = new CreateAccount(accountName, name, UserInfo.GetMail(accountName), Account.DeviceType, Device.Current.UniqueId);
        // Read once before the await, so that the identity stored afterwards belongs to the same
        // service as the request.
        var platform = ApplicationManager.Instance.LoginPlatform;
        // Each service wraps the same account request together with its identity. Guest, and any
        // other value, sends the plain request.
        CreateAccountResponse? response = platform switch
        {
            PLATFORM_GOOGLE => await Web.Request(new CreateAccountWithGoogleAccount(account, GoogleSignControl.GetID()!, GoogleSignControl.GetToken()!)),
            PLATFORM_FACEBOOK => await Web.Request(new CreateAccountWithFacebookAccount(account, FBControl.GetUID()!, FBControl.GetTokens()!)),
            PLATFORM_APPLE => await Web.Request(new CreateAccountWithAppleAccount(account, AppleSignControl.GetUserID()!, AppleSignControl.GetUserToken()!)),
            _ => await Web.Request(account),
        };
        if (response is not { Result: CreateAccountResult.Success })
        {
            ResponseResultToCreateAccount(response?.Result, refused);
            return;
        }

        AppsFlyerManager.SendEvent(EventType.Title_Created_Account, platform);
        (Account.AccountName, Account.Password) = (accountName, response.Password);
        switch (platform)
        {
            case PLATFORM_GOOGLE:
                Account.GoogleAccount = GoogleSignControl.GetID()!;
                break;
            case PLATFORM_FACEBOOK:
                Account.FacebookAccount = FBControl.GetUID()!;
                break;
            case PLATFORM_APPLE:
                Account.AppleAccount = AppleSignControl.GetUserID()!;
                break;
        }

        User.SaveUserData();
        // Max stands for "not chosen yet". CheckRegionSelected replaces it before RegisterRegion
        // sends it.
        Region = Regions.Max;
        PingCheckModule.Instance.SelectRegionByPing(response.AllMatchServers);
        JinterCoroutiner.StartCoroutine(CheckRegionSelected());
    }

    /// <summary>The nearest match server answers first. When none does, the player starts in the first region.</summary>
    private static IEnumerator CheckRegionSelected()
    {
        // Unscaled seconds: started at 100.0, the wait ends at 103.0 at the latest, and earlier
        // once the ping module reports a region.
        var end = Engine.Game.Current.Clocks.UnscaledTime + LongestRegionWait.TotalSeconds;
        while (PingCheckModule.Instance.Region == Regions.Max && Engine.Game.Current.Clocks.UnscaledTime < end)
            yield return null;

        Region = PingCheckModule.Instance.Region is var nearest and not Regions.Max ? nearest : Regions.Korea;
        // An iterator cannot await, so the rest runs as a task of its own and the coroutine ends
        // here.
        _ = LoginAfterSelectRegion();
    }

    private static async Task LoginAfterSelectRegion()
    {
        if (await RegisterRegion())
            GuestAccountAsync();
    }

    /// <param name="result">Null when no answer came.</param>
    private static void ResponseResultToCreateAccount(CreateAccountResult? result, Action? onClosed)
    {
        JinterUIManager.HideLoading();
        // A null result matches none of the named cases and gets the general failure text. The
        // three results in the joint case show their bare enumeration name, such as "DBError".
        Prompts.Tell(result switch
        {
            CreateAccountResult.InvalidRequest => StringsHelper.GetMessage(Message.PleaseTryAgainLater),
            CreateAccountResult.DuplicatedAccount => StringsHelper.GetMessage(Message.FailedTheSameAccountExists),
            CreateAccountResult.DuplicatedNickname => StringsHelper.GetMessage(Message.FailedTheSameNicknameExists),
            CreateAccountResult.BannedNickname => StringsHelper.GetMessage(Message.Profanitycannotbeused),
            CreateAccountResult.AlreadyAssociatedGoogleAccount or CreateAccountResult.AlreadyAssociatedFacebookAccount or CreateAccountResult.DBError =>
                result.ToString()!,
            _ => StringsHelper.GetMessage(Message.FailedToCreateAccount),
        }, onClosed);
    }

    private static void ShowLoading() => JinterUIManager.ShowLoading(Loading.LoadingType.Network);
}
