/*
 * Links the local account to a Google, Facebook or Apple identity, or switches to the account that
 * identity already owns. The three AccountAsync methods ask the server for the owner and pass the
 * answer to TakeOwner: no owner leads to the service's Connect method, the same nickname is just
 * remembered, and another one leads to AskToSwitch. What differs between the services lies in a
 * Service record, so the steps after the request are written once. They share the local user data
 * in UserInfo, which is saved after it changes.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Engine.Text;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>
/// Ties the account to an identity of another service, or opens the account that is tied to it already. Only one account can be
/// on a computer at a time.
/// </summary>
public static partial class SetupControl
{
    /// <summary>
    /// Everything that TakeOwner and the steps after it need to know of Google. Switching through
    /// Google signs out of Facebook.
    /// </summary>
    private static readonly Service Google = new(
        "Google", ConnectGoogleAsync, static (account, id) => account.GoogleAccount = id, static () => GoogleSignControl.GetID()!, FBControl.FBLogoutAndDoNothing,
        static screen => screen.SetGoogleState(), Message.AlreadyConnectedToGoogle, Message.FollowingAccountLinkedGoogleAccount, Message.AccountLinkedGoogle,
        Message.GameAccountAndGoogleAcountLinked);

    /// <summary>
    /// The counterpart of Google: switching through Facebook signs out of Google.
    /// </summary>
    private static readonly Service Facebook = new(
        "Facebook", ConnectFacebookAsync, static (account, id) => account.FacebookAccount = id, static () => FBControl.GetUID()!, GoogleSignControl.OnSignOutAndDoNothing,
        static screen => screen.SetFacebookState(), Message.AlreadyConnectedToFacebook, Message.FollowingAccountLinkedFacebookAccount, Message.AccountLinkedFacebook,
        Message.GameAccountAndFacebookAcountLinked);

    /// <summary>
    /// The step that leaves the other service is empty here, so switching through Apple signs out
    /// of neither Google nor Facebook.
    /// </summary>
    private static readonly Service Apple = new(
        "Apple", ConnectAppleAsync, static (account, id) => account.AppleAccount = id, static () => AppleSignControl.GetUserID()!, static () => { },
        static screen => screen.SetAppleState(), Message.AlreadyConnectedToApple, Message.FollowingAccountLinkedAppleAccount, Message.AccountLinkedApple,
        Message.GameAccountAndAppleAcountLinked);

    private static UserInfo User => UserInfo.Instance;

    /// <summary>
    /// Looked up anew at each use: once TakeAccount has replaced the local user data, this is the
    /// new account.
    /// </summary>
    private static ClientUserData Account => UserInfo.Instance.LocalUserData;

    /// <param name="LeaveTheOther">Signs out of the service that the old account may have been tied to.</param>
    private sealed record Service(
        string Name, Action Connect, Action<ClientUserData, string> Remember, Func<string> GetId, Action LeaveTheOther, Action<SetupUI> ShowState,
        Message AlreadyConnected, Message BelongsTo, Message Switched, Message Linked);

    /// <summary>
    /// Needs a finished sign-in, because the id and the token are passed on as present. Callers
    /// can't await it; the player learns the outcome from a prompt.
    /// </summary>
    public static async void GoogleAccountAsync()
    {
        Log.Trace("[SetupControl] GoogleAccountAsync()");
        var answer = await FindOwnerAsync(new GetGameAccountFromGoogleAccount(GoogleSignControl.GetID()!, GoogleSignControl.GetToken()!));
        // Without an answer all three values are null, and TakeOwner stops at the null code before
        // it touches the others.
        TakeOwner(Google, answer?.ResponseCode.ToString(), answer?.AuthInfo, answer?.Nickname);
    }

    /// <summary>
    /// Goes the way of GoogleAccountAsync, with Facebook's own request and answer type.
    /// </summary>
    public static async void FacebookAccountAsync()
    {
        Log.Trace("[SetupControl] FacebookAccountAsync()");
        var answer = await FindOwnerAsync(new GetGameAccountFromFacebookAccount(FBControl.GetUID()!, FBControl.GetTokens()!));
        TakeOwner(Facebook, answer?.ResponseCode.ToString(), answer?.AuthInfo, answer?.Nickname);
    }

    /// <summary>
    /// As for the other two, with the user id and token of the Apple sign-in.
    /// </summary>
    public static async void AppleAccountAsync()
    {
        Log.Trace("[SetupControl] AppleAccountAsync()");
        var answer = await FindOwnerAsync(new GetGameAccountFromAppleAccount(AppleSignControl.GetUserID()!, AppleSignControl.GetUserToken()!));
        TakeOwner(Apple, answer?.ResponseCode.ToString(), answer?.AuthInfo, answer?.Nickname);
    }

    /// <summary>The player waits: a second click would tie the account twice, and the second time is refused.</summary>
    private static async Task<TResponse?> FindOwnerAsync<TResponse>(IWebRequest<TResponse> request) where TResponse : class
    {
        JinterUIManager.ShowLoading(Loading.LoadingType.Network);
        var answer = await WebServerClientModule.Instance.Request(request);
        // Hidden before the answer goes back, so that the prompts of TakeOwner don't come up under
        // the loading screen.
        JinterUIManager.HideLoading();
        return answer;
    }

    /// <summary>
    /// TakeOwner gets here through Service.Connect when the identity has no account yet.
    /// </summary>
    public static async void ConnectGoogleAsync()
    {
        Log.Trace("[SetupControl] ConnectGoogleAsync()");
        var request = new ConnectGoogleAccount(GoogleSignControl.GetID()!, UserInfo.GetMail(Account.AccountName), GoogleSignControl.GetToken()!);
        // Null means that nothing was linked; the local account then stays as it is.
        if (await Servers.Ask(request, "[SetupControl] ConnectGoogleAsync() request : ") is not null)
            EndConnect(Google);
    }

    public static async void ConnectFacebookAsync()
    {
        Log.Trace("[SetupControl] ConnectFacebookAsync()");
        var request = new ConnectFacebookAccount(FBControl.GetUID()!, UserInfo.GetMail(Account.AccountName), FBControl.GetTokens()!);
        if (await Servers.Ask(request, "[SetupControl] ConnectFacebookAsync() request : ") is not null)
            EndConnect(Facebook);
    }

    public static async void ConnectAppleAsync()
    {
        Log.Trace("[SetupControl] ConnectAppleAsync()");
        // Unlike the other two requests, this one carries no mail address.
        if (await Servers.Ask(new ConnectAppleAccount(AppleSignControl.GetUserID()!, AppleSignControl.GetUserToken()!), "[SetupControl] ConnectAppleAsync() request : ") is not null)
            EndConnect(Apple);
    }

    /// <summary>
    /// Runs after the server has accepted the link. The identity is saved before the prompt, and
    /// the row on the settings screen changes once the player has closed it.
    /// </summary>
    private static void EndConnect(Service service)
    {
        Remember(service);
        var linked = StringsHelper.GetMessage(service.Linked);
        // If the message starts with 」, a player called Ann reads 「Ann」 and then the rest. A start
        // that is neither of the two known marks gets a straight quote.
        var quote = linked.StartsWith('」') ? '「' : linked.StartsWith('”') ? '“' : '"'; // the text goes on with the one that closes the name
        Prompts.Tell(quote + Account.NickName + linked, () => ShowState(service));
    }

    /// <param name="code">The three services answer alike, each with an enumeration of its own; null without an answer.</param>
    private static void TakeOwner(Service service, string? code, AuthInfo? auth, string? nickname)
    {
        // Compared by name, with Google's names standing for all three enumerations. A member
        // spelled otherwise in one of them would land in the default case.
        switch (code)
        {
            case null:
                Prompts.Tell(Message.ServerRequestErrorCheckNetwork);
                break;
            case nameof(GetGameAccountFromGoogleAccountResponseCode.NoAccount):
                service.Connect();
                break;
            // Has to stand before the plain Success case. An owner with the nickname of the local
            // account is taken to be that account, so it is enough to note the identity.
            case nameof(GetGameAccountFromGoogleAccountResponseCode.Success) when nickname == Account.NickName:
                Remember(service);
                Prompts.Tell(service.AlreadyConnected, () => ShowState(service));
                break;
            // The identity belongs to somebody other than the local account. A success is expected
            // to bring both login data and nickname.
            case nameof(GetGameAccountFromGoogleAccountResponseCode.Success):
                AskToSwitch(service, auth!, nickname!);
                break;
            default:
                var error = $"[SetupControl] {service.Name}AccountAsync() Error : {code}";
                Log.Warn(error);
                // Google's code is told as it is; for the other two the alert repeats the logged
                // line, which names the service.
                if (service == Google)
                    Prompts.Tell(code);
                else
                    JinterUIManager.ShowAlert("Error", error);
                break;
        }
    }

    /// <summary>
    /// The question names both accounts, the one found and the one that would go. Nothing is
    /// changed before the player says yes.
    /// </summary>
    private static void AskToSwitch(Service service, AuthInfo auth, string nickname) => JinterUIManager.ShowConfirm(
        StringsHelper.GetMessage(Message.Notice),
        StringsHelper.GetMessage(service.BelongsTo) + TaggedText.Quote(nickname) + StringsHelper.GetMessage(Message.AboveGameAcccountToPlay) + Account.NickName
            + StringsHelper.GetMessage(Message.DeleteAccount),
        StringsHelper.GetMessage(Message.Yes), StringsHelper.GetMessage(Message.No),
        () =>
        {
            // The account is replaced first, so that Remember writes the identity into the new one
            // and not into the one that is leaving. The scene loads after the prompt, when all of
            // this is saved.
            TakeAccount(auth, nickname);
            service.LeaveTheOther();
            Remember(service);
            ShowState(service);
            Prompts.Tell(service.Switched, static () => JinterSceneManager.LoadScene(SceneType.InitScene));
        },
        isDangerous: true);

    /// <summary>In place of the one before.</summary>
    private static void TakeAccount(AuthInfo auth, string nickname)
    {
        // Used by the restore code as well. The new data is filled completely before it takes the
        // place of the old.
        var next = Account.MakeNext();
        next.AccountName = auth.AccountName;
        next.Password = auth.Password;
        next.NickName = nickname;
        next.Email = UserInfo.GetMail(auth.AccountName);
        // Account still means the old one here, so the latest login and the device type carry over
        // to the new one.
        next.LatestLoginDateTime = Account.LatestLoginDateTime;
        next.LatestLoginType = Account.LatestLoginType;
        next.DeviceType = Account.DeviceType;
        // From here on Account is the new one, and saving writes it for the next start.
        User.LocalUserData = next;
        User.SaveUserData();
    }

    private static void Remember(Service service)
    {
        // The id is fetched now rather than when the Service was made, so it belongs to whoever is
        // signed in at this moment.
        service.Remember(Account, service.GetId());
        User.SaveUserData();
    }

    /// <summary>The settings may have been closed meanwhile.</summary>
    private static void ShowState(Service service)
    {
        if (SetupUI.Current is { } screen)
            service.ShowState(screen);
    }
}
