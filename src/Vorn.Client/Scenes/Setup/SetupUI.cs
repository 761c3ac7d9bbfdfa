/*
 * The settings screen: sliders for the volumes, rows for the linked accounts, and buttons that
 * open the popups, the book and the support. Setup fills the texts, shows the current values and
 * binds the handlers last. The screen keeps no settings itself: the sliders write to SetupControl,
 * and the account rows are read from the local user data whenever a SetState method runs.
 * SetupControl calls those methods again after it has linked or switched an account.
 */
using SkiaSharp;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The settings. A picture stands over each word: whoever looks for the language can't read the words.</summary>
[View("Prefabs/Main/Set/SetupUI")]
public sealed class SetupUI : UIItem
{
    private const string VERSION = "Ver.";

    private readonly MenuFrame frame = new();

    private readonly Label titleSoundText = Title(40, 119);
    private readonly Label soundLabel = new Label(Texts.Value).At(100, 176, 112, 40);
    private readonly Slider sound = Pieces.Slider(216, 168, 376);
    private readonly Label backgroundMusicLabel = new Label(Texts.Value).At(100, 248, 112, 40);
    private readonly Slider backgroundMusic = Pieces.Slider(216, 240, 376);

    private readonly Label titleAchievementText = Title(672, 119);
    private readonly Button achievement = Tile("trophy", 72, 24).At(672, 176, 280, 128).Named("Achievement");
    private readonly Button leaderboard = Tile("ranking", 72, 24).At(960, 176, 280, 128).Named("Leaderboard");

    private readonly Label titleAccountText = Title(40, 367);
    /// <summary>
    /// The three rows stand 60 apart and are 56 high, which leaves 4 between them.
    /// </summary>
    private readonly AccountRow googleGO = new AccountRow("letter-g", "Google", new(0x2f, 0x7f, 0xe0)).At(40, 412);
    private readonly AccountRow facebookGO = new AccountRow("letter-f", "Facebook", new(0x5b, 0x3f, 0xc8)).At(40, 472);
    private readonly AccountRow appleGO = new AccountRow("letter-a", "Apple", new(0x5f, 0x6a, 0x80)).At(40, 532);
    private readonly Button restore = new Button(Looks.Blue) { Icon = Pieces.Icon("refresh", 36) }.At(40, 596, 568, 72).Named("Restore");

    private readonly Label titleEtcText = Title(672, 367);
    private readonly Button book = Tile("book").At(672, 412, 184, 116).Named("Book");
    private readonly Button advice = Tile("help").At(864, 412, 184, 116).Named("Advice");
    private readonly Button language = Tile("language").At(1056, 412, 184, 116).Named("Language");
    private readonly Button constomerSupport = Tile("mail").At(672, 536, 184, 116).Named("Support");
    private readonly Button changeServer = Tile("server").At(864, 536, 184, 116).Named("Server");
    private readonly Button review = Tile("star-on").At(1056, 536, 184, 116).Named("Review");
    private readonly Label version = new Label(Texts.Hint.Right).At(1040, 662, 200, 28);

    public SetupUI() => FadesOut();

    /// <summary>
    /// Static, like Tile, because field initialisers can't call instance methods.
    /// </summary>
    private static Label Title(float x, float y) => new Label(Texts.Outlined.Sized(24)).At(x, y, 560, 36);

    /// <summary>
    /// The with expression makes a copy of the look, so the text size changes for this button and
    /// not for the others that use Looks.Blue.
    /// </summary>
    private static Button Tile(string icon, float size = 60, float text = 20) =>
        new(Looks.Blue with { Label = Texts.Button.Sized(text) }) { Icon = Pieces.Icon(icon, size), IsIconAbove = true };

    /// <summary>
    /// The windows come before their contents, which lie over them. They form two columns, from 16
    /// to 632 and from 648 to 1264, with a gap of 16 between the columns and also between the rows.
    /// </summary>
    protected override Node Build() => new Node
    {
        frame, Pieces.Window(16, 96, 616, 232), Pieces.Window(648, 96, 616, 232), Pieces.Window(16, 344, 616, 360), Pieces.Window(648, 344, 616, 360),
        titleSoundText, Pieces.Icon("sound", 44).At(40, 174), soundLabel, sound, Pieces.Icon("music", 44).At(40, 246), backgroundMusicLabel, backgroundMusic,
        titleAchievementText, achievement, leaderboard, titleAccountText, googleGO, facebookGO, appleGO, restore,
        titleEtcText, book, advice, language, constomerSupport, changeServer, review, version,
    }.Stretched();

    public void Setup()
    {
        // Once per opening is enough: a new language loads the init scene, so this screen doesn't
        // have to change its texts while it is open.
        SetTranslation();
        // Shown silently, since a change reported here would be stored again as if the player had
        // moved the slider.
        sound.SetSilently(SetupControl.SoundVolume);
        backgroundMusic.SetSilently(SetupControl.BackgroundMusicVolume);
        SetFacebookState();
        SetGoogleState();
        SetAppleState();
        // The same three numbers as in the mail to the support, so what the player reads here can
        // be compared with it.
        var number = WebServerClientModule.MakeAppVersion();
        version.Text = $"{VERSION}{number.Big}.{number.Middle}.{number.Small}";
        Bind();
    }

    private void SetTranslation()
    {
        frame.Title = StringsHelper.GetMessage(Message.Settings);
        // One message serves as the heading of the window and as the name of the first slider.
        soundLabel.Text = titleSoundText.Text = StringsHelper.GetMessage(Message.Sound);
        backgroundMusicLabel.Text = StringsHelper.GetMessage(Message.BGM);
        leaderboard.Text = StringsHelper.GetMessage(Message.SetupLeaderboard);
        achievement.Text = titleAchievementText.Text = StringsHelper.GetMessage(Message.SetupAchievement);
        titleAccountText.Text = StringsHelper.GetMessage(Message.SetupAccount);
        restore.Text = StringsHelper.GetMessage(Message.SetupRestore);
        titleEtcText.Text = StringsHelper.GetMessage(Message.SetupEtc);
        review.Text = StringsHelper.GetMessage(Message.SetupReview);
        advice.Text = StringsHelper.GetMessage(Message.Advice);
        book.Text = StringsHelper.GetMessage(Message.Book);
        language.Text = StringsHelper.GetMessage(Message.ChangeLanguage);
        constomerSupport.Text = StringsHelper.GetMessage(Message.ConstomerSupport);
        changeServer.Text = StringsHelper.GetMessage(Message.ChangeServer);
    }

    private void Bind()
    {
        On(sound, OnChangeSound);
        On(backgroundMusic, OnChangeBackgroundMusic);
        // The click waits until the slider is let go; with the change handlers above it would
        // sound again and again during a drag.
        sound.Pointer.Released = sound.Pointer.DragEnded = static _ => SoundManager.PlayClickLevel1(); // so loud it is now
        // A click doesn't flip the row by itself. That happens when SetGoogleState,
        // SetFacebookState or SetAppleState is called and finds the stored identity changed.
        Bind(googleGO.Link, GoogleSignControl.OnSignIn);
        Bind(googleGO.Logout, GoogleSignControl.OnSignOut);
        Bind(facebookGO.Link, FBControl.FBLogin);
        Bind(facebookGO.Logout, FBControl.FBLogout);
        Bind(appleGO.Link, AppleSignControl.SignInWithApple);
        Bind(appleGO.Logout, AppleSignControl.OnSignOut);
        // Open puts the popup into its place in SetupControl before Setup runs, and Setup binds
        // the popup's cross to that place.
        Bind(restore, static () => Open<RestoreUI>(SetupControl.RestoreUI).Setup());
        Bind(leaderboard, SocialControl.ShowLeaderboard);
        Bind(achievement, SocialControl.ShowAchievement);
        Bind(advice, static () => Open<AdviceUI>(SetupControl.AdviceUI).Setup(), SoundManager.WithClickLevel1);
        Bind(book, BookControl.Open, SoundManager.WithClickLevel1);
        Bind(language, static () => Open<SelectLanguageUI>(SetupControl.SelectLanguageUI).Setup());
        Bind(constomerSupport, SetupControl.OpenSupport);
        Bind(review, static () => Open<ReviewUI>(SetupControl.ReviewUI).Setup());
        Bind(changeServer, static () => Open<SelectServerUI>(SetupControl.SelectServerUI).Setup());
        // Bound directly, without the click sound that Bind would wrap around it.
        On(frame.Back, OnClickClose);
    }

    /// <summary>
    /// Wraps the action in a click sound before binding it. Null stands for the level 2 click,
    /// because a method can't be the default value of a parameter.
    /// </summary>
    private void Bind(Button button, Action action, Func<Action, Action>? withSound = null) =>
        On(button, (withSound ?? SoundManager.WithClickLevel2)(action));

    /// <summary>
    /// Leaves Setup to the caller, since the screen is known here as a UIItem and nothing more.
    /// </summary>
    private static TScreen Open<TScreen>(OpenScreen<TScreen> place) where TScreen : UIItem
    {
        place.Current = JinterUIManager.AddAbsoluteUI<TScreen>();
        return place.Current!;
    }

    /// <summary>
    /// The setter clamps the volume, stores it and tells SoundManager, so the player hears the
    /// change while still dragging.
    /// </summary>
    public void OnChangeSound(float volume)
    {
        Steps.Trace(this, nameof(OnChangeSound));
        SetupControl.SoundVolume = volume;
    }

    /// <summary>
    /// Takes the same way for the music.
    /// </summary>
    public void OnChangeBackgroundMusic(float volume)
    {
        Steps.Trace(this, nameof(OnChangeBackgroundMusic));
        SetupControl.BackgroundMusicVolume = volume;
    }

    /// <summary>
    /// An empty identity means that the account isn't linked. Public because SetupControl calls it
    /// through its Service record, also after the whole account was replaced.
    /// </summary>
    public void SetGoogleState()
    {
        Steps.Trace(this, nameof(SetGoogleState));
        googleGO.SetLinked(UserInfo.Instance.LocalUserData.GoogleAccount.Length > 0);
    }

    /// <summary>
    /// Follows the rule of SetGoogleState, with the stored Facebook identity.
    /// </summary>
    public void SetFacebookState()
    {
        Steps.Trace(this, nameof(SetFacebookState));
        facebookGO.SetLinked(UserInfo.Instance.LocalUserData.FacebookAccount.Length > 0);
    }

    /// <summary>
    /// The same for Apple.
    /// </summary>
    public void SetAppleState()
    {
        Steps.Trace(this, nameof(SetAppleState));
        appleGO.SetLinked(UserInfo.Instance.LocalUserData.AppleAccount.Length > 0);
    }

    /// <summary>An identity of another service: to be tied to the account, or to leave with.</summary>
    private sealed class AccountRow : Node
    {
        /// <summary>
        /// Link and Logout already exist here, because property initialisers run before the body of
        /// the constructor.
        /// </summary>
        public AccountRow(string icon, string name, SKColor colour)
        {
            Size = new(568, 56);
            Add(new ColourBox(Colours.Well.WithAlpha(0x50), 14).Stretched());
            Add(new ColourBox(Colours.Outline, 22).At(18, 6, 44, 44));
            // Set 3 inside the box before it on all sides, 38 within 44, so that one shows as a
            // rim around the icon.
            Add(new ColourBox(colour, 19).At(21, 9, 38, 38));
            Add(Pieces.Icon(icon, 30).At(25, 13));
            Add(new Label(Texts.Value, name).At(88, 4, 250, 48));
            // The service's name keeps the buttons of the three rows apart, as in LinkGoogle and
            // LinkFacebook.
            Add(Link.Named("Link" + name));
            Add(Logout.Named("Logout" + name));
        }

        /// <summary>
        /// Lies in exactly the same place as Logout; SetLinked decides which of the two is there.
        /// </summary>
        public Button Link { get; } = new Button(Looks.Blue with { Label = Texts.Button.Sized(20) }).At(352, 0, 204, 58);

        public Button Logout { get; } = new Button(Looks.Red with { Label = Texts.Button.Sized(20) }).At(352, 0, 204, 58);

        /// <summary>
        /// Sets both texts whatever the state, then activates one button and deactivates the other,
        /// so a row offers either linking or logging out.
        /// </summary>
        public void SetLinked(bool isLinked)
        {
            Link.Text = StringsHelper.GetMessage(Message.AccountInterlock);
            Logout.Text = StringsHelper.GetMessage(Message.Logout);
            Link.Active = !isLinked;
            Logout.Active = isLinked;
        }
    }
}
