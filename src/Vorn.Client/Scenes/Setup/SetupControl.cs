/*
 * Keeps the state behind the settings: the open screens, the two volumes and the server region.
 * Init has to run before the volumes mean anything: it connects SoundManager to them and loads
 * what was stored. Open shows the settings screen, whose sliders write the volumes back through
 * the properties here. ChangeServerRegion registers the new region first and then logs in again to
 * refresh the user data.
 */
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;
using Vorn.Engine.Platform;

namespace Vorn.Client;

/// <summary>The settings: how loud the game is, where it is played, and what belongs to the account.</summary>
public static partial class SetupControl
{
    private const string SOUND = "Sound";
    private const string BGM = "BGM";
    /// <summary>
    /// Half volume, for both sounds and music, until the player has settings of their own.
    /// </summary>
    private const float INIT_VOLUME = 0.5f;

    /// <summary>
    /// Shares its name with its type: SetupUI.Current means this property,
    /// AddAbsoluteUI&lt;SetupUI&gt; the type. Current is null while the screen is closed.
    /// </summary>
    public static OpenScreen<SetupUI> SetupUI { get; } = new();

    /// <summary>
    /// Filled by SetupUI when it opens the popup, which then closes itself through this place.
    /// </summary>
    public static OpenScreen<RestoreUI> RestoreUI { get; } = new();

    public static OpenScreen<ReviewUI> ReviewUI { get; } = new();

    public static OpenScreen<AdviceUI> AdviceUI { get; } = new();

    public static OpenScreen<SelectLanguageUI> SelectLanguageUI { get; } = new();

    public static OpenScreen<SelectServerUI> SelectServerUI { get; } = new();

    /// <summary>Of effects, from 0 to 1. Kept for the next start.</summary>
    [ProgramWide]
    public static float SoundVolume
    {
        get;
        set
        {
            // Set before SoundManager is told, because SoundManager reads the volume back through
            // the function that Init gave it.
            field = Keep(SOUND, value);
            SoundManager.SoundVolumeChanged();
        }
    }

    /// <inheritdoc cref="SoundVolume"/>
    [ProgramWide]
    public static float BackgroundMusicVolume
    {
        get;
        set
        {
            // The same order as for the effects: store first, then tell.
            field = Keep(BGM, value);
            SoundManager.BackgroundMusicVolumeChanged();
        }
    }

    /// <summary>
    /// Returns what it stored, so the property and the preference agree: 1.3 becomes 1 in both.
    /// </summary>
    private static float Keep(string key, float volume)
    {
        volume = Math.Clamp(volume, 0, 1);
        Device.Current.Preferences.SetFloat(key, volume);
        return volume;
    }

    public static void Init()
    {
        // Connected before the volumes are set below, since their setters already call
        // SoundManager.
        SoundManager.SoundVolume = static () => SoundVolume;
        SoundManager.BackgroundMusicVolume = static () => BackgroundMusicVolume;
        // Decided by a flag of its own and not by the volumes, so a player who turned the sound
        // down to 0 finds it at 0 again.
        var hasPlayed = Device.Current.Preferences.GetInt(ApplicationManager.INIT_SET) != 0;
        SoundVolume = hasPlayed ? Device.Current.Preferences.GetFloat(SOUND) : INIT_VOLUME;
        BackgroundMusicVolume = hasPlayed ? Device.Current.Preferences.GetFloat(BGM) : INIT_VOLUME;
    }

    public static void Open()
    {
        // Noted before Setup runs, so the screen can be found from here as soon as it exists.
        SetupUI.Current = JinterUIManager.AddAbsoluteUI<SetupUI>();
        SetupUI.Current!.Setup();
    }

    /// <summary>The new login names the servers of the region; the lobby stays.</summary>
    public static async void ChangeServerRegion(Regions region)
    {
        Log.Trace("[SetupControl] ChangeServerRegion()");
        JinterUIManager.ShowLoading(Loading.LoadingType.Network);
        // The cast drops the part of an hour: an offset of 5:30 is sent as 5, and -3:30 as -3.
        var request = new RegisterRecommendedServerRegion(region, (int)Device.Current.BaseUtcOffset.TotalHours, Device.Current.TimeZoneName);
        // A null answer ends the change: the init scene loads, and neither the region nor the
        // login is touched.
        if (await Servers.AskBeside(request, static _ => { }) is null)
        {
            Log.Error("[SetupControl] ChangeServerRegion() RegisterRecommendedServerRegion Failed");
            JinterSceneManager.LoadScene(SceneType.InitScene);
            return;
        }

        // Set once the server has accepted the region, and before the login that follows.
        InitControl.Region = region;
        var account = UserInfo.Instance.LocalUserData;
        var login = await WebServerClientModule.Instance.LoginGameWebServer(account.AccountName, account.Password, null);
        JinterUIManager.HideLoading();
        // Without a login the old user data stays.
        if (login is not null)
            UserInfo.Instance.SetUser(login);
        else
            Log.Error("[SetupControl] ChangeServerRegion() LoginGameWebServer response is null");
    }
}
