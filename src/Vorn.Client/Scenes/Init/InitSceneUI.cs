/*
 * Shows the title screen and decides how the player gets from it to a login. Setup resets the
 * view, binds the buttons and starts SetupAfterJsonLoaded, which waits for the content address and
 * the tables. A stored account then goes on to OnClickGuest, a new player to the terms. The login
 * buttons and the nickname panel share the screen, and the methods that switch between them keep
 * at most one of the two active. InitControl makes the requests and comes back through
 * CreateAccount when an identity has no game account yet.
 */
using System.Collections;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Platform;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using EventType = Vorn.Client.AppsFlyerManager.EventType;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The title. Most players see nothing else of it; the two panels are for accounts with a name of one's own.</summary>
[View("Prefabs/Init/InitSceneUI")]
public sealed class InitSceneUI : UIItem
{
    /// <summary>
    /// Added after the scenery is ready or given up, so WaitForTitle takes at most about 2 + 0.9 =
    /// 2.9 seconds.
    /// </summary>
    private const float TitleSeconds = 0.9f;
    private const float LongestWaitForTitle = 2;

    private readonly TitleScenery scenery = new();
    private readonly TitleArt titleGO;
    private readonly TitleArt titleEtcGO;

    private readonly Node loginGO = new Node().Stretched().Hidden();
    private readonly Button google = new Button(Looks.Blue, "Google") { Icon = Pieces.Icon("letter-g", 40) }.At(96, 608, 232, 80);
    private readonly Button apple = new Button(Looks.Blue, "Apple") { Icon = Pieces.Icon("letter-a", 40) }.At(344, 608, 232, 80);
    private readonly Button facebook = new Button(Looks.Blue, "Facebook") { Icon = Pieces.Icon("letter-f", 40) }.At(592, 608, 232, 80);
    /// <summary>
    /// Has no caption yet: its text comes from the tables and is set in SetTranslation, as are the
    /// other translated texts.
    /// </summary>
    private readonly Button guest = new Button(Looks.Gold) { Icon = Pieces.Icon("person", 56) }.At(840, 600, 344, 88);

    private readonly Node accountGO = new Node().Stretched().Hidden();
    private readonly Ribbon title = new(640, 278);
    private readonly Button close = new Button(Looks.Close).At(920, 288, 64, 64);
    private readonly TextInput inputName = Pieces.Input(376, 380, 528, 80);
    private readonly Label input = new Label(Texts.InkHint.Centred.Sized(20)).At(352, 476, 576, 40);
    private readonly Button createAccount = new Button(Looks.Gold).At(504, 556, 272, 80).Named("createAccount");

    public InitSceneUI()
    {
        // Created here and not in the field declarations, because a field initialiser cannot refer
        // to another instance field. Both pieces of art share the one scenery.
        titleGO = new TitleArt("보른", scenery);
        titleEtcGO = new TitleArt("VORN", scenery);
    }

    protected override Node Build()
    {
        loginGO.Add([google, apple, facebook, guest]);
        accountGO.Add([Pieces.Popup(320, 312, 640, 360), title, inputName, input, createAccount, close]);
        inputName.MaxLength = Consts.MaxNicknameLength;
        inputName.Submitted += _ =>
        {
            // Submitting from the text field does the same as the button. The guard ignores it
            // while a popup or the loading screen is up, so a second submit cannot start another
            // request beside a running one.
            if (JinterUIManager.PopupCount == 0 && !JinterUIManager.IsLoading())
                OnClickCreateAccount();
        };
        return new Node
        {
            scenery,
            new Shade(540, 720, Colours.Night.WithAlpha(230)),
            titleGO, titleEtcGO, loginGO, accountGO,
        }.Stretched();
    }

    public static InitSceneUI Instantiate() => JinterUIManager.AddUI<InitSceneUI>();

    public void Setup()
    {
        AppsFlyerManager.SendEvent(EventType.Title_EnterTitle);
        // Exactly one of the two titles is active: the Korean one for Korean, the Latin one for
        // every other language.
        titleGO.Active = ApplicationManager.Language == LanguageType.Korean;
        titleEtcGO.Active = !titleGO.Active;
        loginGO.Active = accountGO.Active = false;
        On(google, OnClickGoogle);
        On(apple, OnClickApple);
        On(facebook, OnClickFacebook);
        On(guest, OnClickGuest);
        On(close, OnClickClose);
        On(createAccount, OnClickCreateAccount);
        JinterCoroutiner.StartCoroutine(SetupAfterJsonLoaded());
    }

    /// <summary>Waits for the servers and the game data, and then takes the road that this player needs.</summary>
    public IEnumerator SetupAfterJsonLoaded()
    {
        // Has no time limit: it goes on polling while LoadServerAddressAsync offers a retry or a
        // broken table is being repaired. Both conditions must hold, since the requests that
        // follow need the servers and the captions need the tables.
        while (InitControl.CDNAddress.Length == 0 || !JsonLoader.IsComplete)
            yield return null;

        // Tested after the wait, because the state may have changed meanwhile. If it is false, the
        // coroutine ends without captions, pools or login.
        if (!IsRegistered)
            yield break;

        SetTranslation();
        // Started without yielding on it, so the login or the terms do not wait for the pools.
        JinterCoroutiner.StartCoroutine(MakeNextScreens(isNewPlayer: !UserInfo.Instance.IsUserData()));
        if (!UserInfo.Instance.IsUserData())
        {
            // The first thing that a new player sees is the game, and not its small print.
            yield return WaitForTitle();
            ShowTerms(null);
        }
        else
        {
            Log.Trace("[InitSceneUI] Login");
            var hasAgreed = Device.Current.Preferences.GetInt(InitControl.SERVICE_AGREEMENT) != 0;
            // Only Japanese asks the holder of a stored account for agreement, and only while the
            // preference is 0. The login is then handed to the terms as their completion;
            // otherwise it starts at once.
            if (ApplicationManager.Language == LanguageType.Japanese && !hasAgreed)
                ShowTerms(OnClickGuest);
            else
                OnClickGuest();
        }
    }

    private IEnumerator WaitForTitle()
    {
        // With scenery ready after 0.5 seconds, the terms appear after about 1.4; if it never gets
        // ready, the loop gives up after 2.
        var end = Game.Clocks.UnscaledTime + LongestWaitForTitle;
        while (!scenery.IsReady && Game.Clocks.UnscaledTime < end)
            yield return null;
        yield return new JinterCoroutineTime(TitleSeconds);
    }

    /// <summary>While the player reads or the server answers. One in a frame, so that the title goes on moving.</summary>
    private static IEnumerator MakeNextScreens(bool isNewPlayer)
    {
        yield return null;
        if (isNewPlayer)
            JinterObjectPool.CreatePool<NewFirstHeroSelector>(1);
        yield return null;
        JinterObjectPool.CreatePool<MainSceneUI>(1);
        yield return null;
        JinterObjectPool.CreatePool<RewardBoxUI>(1);
    }

    private static void ShowTerms(Action? completion)
    {
        var terms = Vorn.Client.ServiceAgreementUI.Instantiate();
        // InitScene must be set by now. AwakeScene does that before ShowScene creates this view.
        InitControl.InitScene!.ServiceAgreementUI.Current = terms;
        terms.Setup(completion);
    }

    public void SetTranslation()
    {
        guest.Text = StringsHelper.GetMessage(Message.Guest);
        title.Title.Text = StringsHelper.GetMessage(Message.CreateAccount);
        inputName.Hint = StringsHelper.GetMessage(Message.TouchNickname);
        // The limit is the same constant that OnClickCreateAccount checks, so the notice and the
        // check cannot drift apart.
        input.Text = StringsHelper.GetMessage(Message.AccountNicknameNotice, Consts.MaxNicknameLength);
        createAccount.Text = StringsHelper.GetMessage(Message.Confirm);
    }

    public void OnClickGoogle() =>
        SignIn(InitControl.PLATFORM_GOOGLE, EventType.Title_CreateAcount_Google, GoogleSignControl.OnSignIn);

    public void OnClickFacebook() =>
        SignIn(InitControl.PLATFORM_FACEBOOK, EventType.Title_CreateAcount_FaceBook, FBControl.FBLogin);

    public void OnClickApple() =>
        SignIn(InitControl.PLATFORM_APPLE, EventType.Title_CreateAccount_Apple, AppleSignControl.SignInWithApple);

    /// <summary>A stored account is opened in any case: the identity is for players who have none.</summary>
    private void SignIn(string platform, EventType progress, Action start)
    {
        SoundManager.PlayClickLevel1();
        AppsFlyerManager.SendEvent(progress);
        AppsFlyerManager.SendEvent(EventType.Title_CreateAccount_All);
        // Must precede the sign-in, because CreateAccountAsync later picks its request by this
        // platform. With a stored account, OnClickGuest replaces it with Guest straight away.
        SetPlatform(platform);
        if (UserInfo.Instance.IsUserData())
            OnClickGuest();
        else
            start();
    }

    private static void SetPlatform(string platform)
    {
        ApplicationManager.Instance.LoginPlatform = platform;
        Device.Current.Preferences.SetString(ApplicationManager.PLATFORM_TYPE, platform);
    }

    /// <summary>
    /// Serves as more than a button handler: SetupAfterJsonLoaded calls it for the automatic login,
    /// the Japanese terms receive it as their completion, and SignIn uses it for stored accounts.
    /// Whatever is added here runs in all these cases.
    /// </summary>
    public void OnClickGuest()
    {
        AppsFlyerManager.SendEvent(EventType.Title_CreateAcount_guest);
        AppsFlyerManager.SendEvent(EventType.Title_CreateAccount_All);
        SetPlatform(InitControl.PLATFORM_GUEST);
        if (UserInfo.Instance.IsUserData())
        {
            InitControl.GuestAccountAsync();
            return;
        }

        // Without a stored account the player must confirm first, and that opens the nickname
        // panel. No request is sent until a name has been entered there.
        JinterUIManager.ShowConfirm(
            StringsHelper.GetMessage(Message.Notice), StringsHelper.GetMessage(Message.GuestNotice),
            StringsHelper.GetMessage(Message.Confirm), StringsHelper.GetMessage(Message.Cancel), CreateAccount);
    }

    /// <summary>
    /// Reached from the guest confirmation and from OpenLookedUp, when the server knows no account
    /// for an identity.
    /// </summary>
    public void CreateAccount()
    {
        JinterUIManager.HideLoading();
        loginGO.Active = false;
        accountGO.Active = true;
        // The panel starts at 88 percent and grows to full size in 0.22 seconds, on unscaled time,
        // so a changed game speed does not affect it.
        accountGO.Scale = new(0.88f);
        accountGO.Play(accountGO.ScaleTo(1, 0.22f, Ease.OutBack), unscaled: true);
        inputName.Focus();
    }

    /// <summary>
    /// Closing leads back to the login buttons; the title itself stays open.
    /// </summary>
    protected override void OnClickClose()
    {
        SoundManager.PlayClickLevel2();
        ShowLogin();
    }

    /// <summary>The ways in for players who have an identity of another service.</summary>
    public void ShowLogin()
    {
        accountGO.Active = false;
        loginGO.Active = true;
        // Set before the animation starts, so that the buttons fade in from nothing within 0.14
        // seconds.
        loginGO.Alpha = 0;
        loginGO.Play(loginGO.FadeTo(1, 0.14f), unscaled: true);
    }

    public void OnClickCreateAccount()
    {
        SoundManager.PlayClickLevel1();
        var name = inputName.Text;
        // The checks run from empty over length to letters, and only the first failure is told. A
        // name of exactly MaxNicknameLength passes. Length counts UTF-16 units, so a character
        // outside the basic plane counts as two.
        if (string.IsNullOrWhiteSpace(name))
        {
            Prompts.Tell(Message.FailedNicknameIsEmpty, inputName.Focus);
        }
        else if (name.Length > Consts.MaxNicknameLength)
        {
            inputName.SetSilently("");
            Prompts.Tell(StringsHelper.GetMessage(Message.CharacterOver, Consts.MaxNicknameLength), inputName.Focus);
        }
        else if (!InitControl.IsTypeLimit(name))
        {
            inputName.SetSilently("");
            Prompts.Tell(Message.Containscharactersthatcannotbeused, inputName.Focus);
        }
        else
        {
            // Focus goes along as the refusal callback: once the player has closed the server's
            // message, the cursor is back in the field and the name can be changed.
            InitControl.CreateAccountAsync(name, inputName.Focus);
        }
    }
}
