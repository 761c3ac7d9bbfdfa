using System.Collections;
using MorvelUtils.Time;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>
/// The clock outside of battles: a tick every second for whoever wants one, and the remaining times that the server tells
/// at a login.
/// </summary>
public static partial class TimeControl
{
    public const int MINUTE = 60;
    public const int HOUR = 3600;
    public const int DAY = 86400;
    public const int WEEK = 604800;
    public const int MONTH = 2592000;
    public const float TIME_DURATION = 1;

    private static float timeScale = 1;
    private static Countdown contentsReset;
    private static Countdown month;
    private static Countdown week;
    private static Countdown clanDungeonWeek;
    private static JinterCoroutiner? timeChangeCoroutine;

    /// <summary>Runs once a second, in the order in which the features have subscribed.</summary>
    public static Action? SecondChangeHandler { get; set; }

    /// <summary>The player has been told of the reset; a login opens the next day.</summary>
    public static bool IsStop { get; set; }

    /// <summary>All four in seconds, 0 when there is nothing to wait for.</summary>
    public static int RemainTimeMonthSubscription => UserInfo.Instance.LeftPremiumSeconds;

    public static int RemainTimeMonth
    {
        get => month.Seconds;
        set => month.Seconds = value;
    }

    public static int RemainTimeWeek
    {
        get => week.Seconds;
        set => week.Seconds = value;
    }

    public static int RemainTimeWeekClanDungeon
    {
        get => clanDungeonWeek.Seconds;
        set => clanDungeonWeek.Seconds = value;
    }

    /// <summary>The device's clock. Counted in world time, so that a change to summer time moves nothing.</summary>
    [ProgramWide]
    public static TimeProvider Clock
    {
        get;
        set => (field, Stopwatch) = (value, new SteadyClock(value));
    } = TimeProvider.System;

    /// <inheritdoc cref="SteadyClock"/>
    [ProgramWide]
    public static SteadyClock Stopwatch { get; private set; } = new(TimeProvider.System);

    public static bool IsPause
    {
        get => Engine.Game.Current.Clocks.TimeScale == 0;
        set
        {
            var clocks = Engine.Game.Current.Clocks;
            if (value)
                timeScale = clocks.TimeScale;
            clocks.TimeScale = value ? 0 : timeScale;
        }
    }

    public static void Init()
    {
        timeChangeCoroutine = JinterCoroutiner.StartCoroutine(TimeChange());
        SecondChangeHandler += ResetCountDown;
        SecondChangeHandler += ChatControl.Tick;
        SecondChangeHandler += ClanDungeonEntries.Tick;
    }

    public static void Dispose()
    {
        SecondChangeHandler -= ResetCountDown;
        SecondChangeHandler -= ChatControl.Tick;
        SecondChangeHandler -= ClanDungeonEntries.Tick;
    }

    public static void TakeLogin(LoginResponse login, LoginNews news)
    {
        SetContentsResetSeconds(login.LeftSecondsToNextDayReset);
        RemainTimeMonth = login.LeftSecondsToNextMonthReset;
        RemainTimeWeek = login.LeftSecondsToNextWeekReset;
        RemainTimeWeekClanDungeon = login.LeftSecondsToClanDungeonSeasonEnd;
        IsStop &= GetContentsResetSeconds() == 0;
    }

    private static IEnumerator TimeChange()
    {
        var second = new JinterCoroutineTime(TIME_DURATION);
        while (true)
        {
            yield return second;
            if (SecondChangeHandler is { } tick)
                Engine.Game.Current.AtEndOfFrame(tick); // outside of the routine: an error in one feature would stop the clock
        }
    }

    public static void SetContentsResetSeconds(int time) => contentsReset.Seconds = time;

    public static long GetContentsResetSeconds() => contentsReset.Seconds;

    public static long GetContentsResetTicks() => GetContentsResetSeconds() * TimeSpan.TicksPerSecond;

    /// <summary>
    /// After the daily reset the lobby shows yesterday, so the player is sent through the start once more. Whoever is somewhere else then
    /// is asked when they are back.
    /// </summary>
    public static void ResetCountDown()
    {
        if (IsStop || GetContentsResetSeconds() > 0)
            return;

        if (!MainControl.CanStartOver)
        {
            if (JinterSceneManager.OpenScene is BaseScene { EndsWithDay: true } && MainControl.IsAtLeisure)
                JinterSceneManager.LoadSceneAsync(SceneType.MainScene);
            return;
        }

        IsStop = true;
        UserInfo.Instance.SaveUserData(); // with deeds that count for the new day: the start reads it anew
        JinterUIManager.ShowAlert(StringsHelper.GetMessage(Message.Notice), StringsHelper.GetMessage(Message.Reconnection), static () =>
        {
            ShopControl.ShopUI.Close();
            JinterSceneManager.LoadScene(SceneType.InitScene);
        });
    }

    public static void Reset()
    {
        timeChangeCoroutine?.Stop();
        timeChangeCoroutine = null;
        SecondChangeHandler = null;
        IsStop = false;
        contentsReset = month = week = clanDungeonWeek = default;
        timeScale = 1;
        if (Engine.Game.IsRunning)
            IsPause = false;
    }
}
