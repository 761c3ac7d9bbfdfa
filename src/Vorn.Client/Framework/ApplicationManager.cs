/*
 * Settles the language, records the window's size and the last login platform, and starts each
 * feature once. SetLanguage takes the stored language or falls back to the system's, then tells
 * the texts and fonts. Init runs InitStart as a coroutine and moves State from Operation to Done,
 * which others can watch. RegistControl remembers features by type name and calls their static
 * Init; Reset forgets them and sets State back, so that the whole start can run again.
 */
using System.Collections;
using System.Reflection;
using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Engine;
using Vorn.Engine.Platform;
using Vorn.Engine.Text;

namespace Vorn.Client.Framework;

/// <summary>The application as a whole: its language, the controls of its features, its start and its end.</summary>
public sealed class ApplicationManager : JinterSingletonWithComponent<ApplicationManager>
{
    public const string PLATFORM_TYPE = "PlatformType";
    public const string DEVICE_LANGUAGE = "DeviceLanguage";
    public const string INIT_SET = "InitSet";

    /// <summary>
    /// The key is the type's short name, so two types of the same name in different namespaces
    /// count as one, and only the first gets its Init.
    /// </summary>
    private static readonly Dictionary<string, Type> ControllerTypes = [];

    private static Preferences Preferences => Device.Current.Preferences;

    /// <summary>
    /// Max means that no language is chosen yet; SetLanguage does not accept it as a stored value
    /// either.
    /// </summary>
    [ProgramWide]
    public static LanguageType Language { get; private set; } = LanguageType.Max;

    [ProgramWide]
    public static string DeviceLanguage { get; private set; } = "";

    public static JinterState<E_JinterStateType> State { get; private set; } = new(E_JinterStateType.None);

    [ProgramWide]
    public static int DeviceWidth { get; private set; }

    [ProgramWide]
    public static int DeviceHeight { get; private set; }

    /// <summary>
    /// Read from the game at each call, whereas DeviceWidth keeps the window's width as it was in
    /// InitStart.
    /// </summary>
    public static int TargetScreenWidth => (int)Game.SurfaceWidth;

    public static int TargetScreenHeight => (int)Game.SurfaceHeight;

    /// <summary>How the player signed in last time.</summary>
    public string LoginPlatform { get; set; } = "";

    protected override void Created() => State.AddStateChangeHandler(static state =>
    {
        if (state == E_JinterStateType.Error)
            Log.Trace("[ApplicationManager] State : Error");
    });

    public void SetLanguage()
    {
        DeviceLanguage = Preferences.GetString(DEVICE_LANGUAGE);
        Log.Trace($"[ApplicationManager] SetLanguage() Setup Language : {DeviceLanguage}");
        // TryParse also accepts a member's number or a name with spaces around it. Comparing the
        // parsed name with the stored text lets only the exact name through, so the number of
        // Korean is refused although it parses.
        if (!Enum.TryParse<LanguageType>(DeviceLanguage, ignoreCase: false, out var language) || language.ToString() != DeviceLanguage || language == LanguageType.Max)
        {
            language = GetSystemLanguage(Device.Current.SystemLanguage);
            DeviceLanguage = language.ToString();
            // Stored at once, so the next start keeps this language even if the system's has
            // changed.
            Preferences.SetString(DEVICE_LANGUAGE, DeviceLanguage);
        }

        Language = language;
        StringsTemplate.SetLanguageType(language);
        // Languages without a case of their own are drawn with the English script.
        Fonts.Script = language switch
        {
            LanguageType.Korean => Script.Korean,
            LanguageType.Japanese => Script.Japanese,
            LanguageType.ChineseSimplified => Script.ChineseSimplified,
            LanguageType.ChineseTraditional => Script.ChineseTraditional,
            _ => Script.English,
        };
    }

    /// <summary>Applied when the client starts over.</summary>
    public static void KeepLanguage(LanguageType language) => Preferences.SetString(DEVICE_LANGUAGE, language.ToString());

    /// <summary>Chinese without a script or region counts as unknown.</summary>
    private static LanguageType GetSystemLanguage(string name)
    {
        // Only the beginning counts, so "ko" and "ko-KR" both give Korean.
        if (name.StartsWith("ko", StringComparison.OrdinalIgnoreCase))
            return LanguageType.Korean;
        if (name.StartsWith("ja", StringComparison.OrdinalIgnoreCase))
            return LanguageType.Japanese;
        if (!name.StartsWith("zh", StringComparison.OrdinalIgnoreCase))
            return LanguageType.English;
        // Either the script or the region decides: "zh-TW" and "zh-Hant" give Traditional, "zh-CN"
        // and "zh-Hans" Simplified, while plain "zh" matches neither list and ends as English.
        if (Names("Hant", "TW", "HK", "MO"))
            return LanguageType.ChineseTraditional;
        return Names("Hans", "CN", "SG") ? LanguageType.ChineseSimplified : LanguageType.English;

        bool Names(params string[] parts) => parts.Any(part => name.Contains(part, StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>Runs the feature's static Init, once until the client starts over.</summary>
    public static void RegistControl(Type controlType)
    {
        // The name is taken before Init is looked for, so a type without one stays registered, and
        // a second attempt gets this warning instead.
        if (!ControllerTypes.TryAdd(controlType.Name, controlType))
        {
            Log.Warn($"[ApplicationManager] RegistControl() already registed : {controlType.Name}");
            return;
        }

        // The empty list asks for an Init without parameters. It must be public, static and
        // declared in the type itself, as static methods of a base class are not found with these
        // flags.
        if (controlType.GetMethod("Init", BindingFlags.Public | BindingFlags.Static, []) is not { } init)
        {
            Log.Warn($"[ApplicationManager] RegistControl() not found method Init() : {controlType.Name}");
            return;
        }

        // An exception from Init reaches the caller as it is, not wrapped in a
        // TargetInvocationException.
        init.Invoke(null, BindingFlags.DoNotWrapExceptions, null, null, null);
        Log.Trace($"[ApplicationManager] RegistControl() registed & init : {controlType.Name}");
    }

    public override void Init()
    {
        // Refuses a second start while one is running; from None, Done or Error it may start.
        if (State.Current == E_JinterStateType.Operation)
        {
            Log.Warn($"[ApplicationManager] Init() do not available state : {State.Current}");
            return;
        }

        // The callback turns Error into Done, so a failed start does not leave the state at Error.
        JinterCoroutiner.StartCoroutine(InitStart(), static _ =>
        {
            if (State.Current == E_JinterStateType.Error)
                State.Current = E_JinterStateType.Done;
        });
    }

    /// <summary>Frame rate, wakefulness and resolution are the window's own business here.</summary>
    public IEnumerator InitStart()
    {
        // Everything happens in the first step of the coroutine. Size and platform are read before
        // Done is set, so whoever waits for Done finds them filled.
        State.Current = E_JinterStateType.Operation;
        DeviceWidth = Game.WindowSize.Width;
        DeviceHeight = Game.WindowSize.Height;
        LoginPlatform = Preferences.GetString(PLATFORM_TYPE);
        State.Current = E_JinterStateType.Done;
        yield return null;
    }

    public void Quit() => Game.Quit();

    public void ForceQuit() => Game.Quit();

    /// <summary>The features begin anew as well, each with its Init.</summary>
    public static void Reset()
    {
        // With the names gone, RegistControl runs each Init again. Language and the device size
        // are left as they are.
        ControllerTypes.Clear();
        State.Current = E_JinterStateType.None;
    }
}
