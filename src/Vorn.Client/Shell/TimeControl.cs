using System.Collections;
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
    private static int contentsResetSeconds;
    private static long contentsResetTimeSetTick;
    private static JinterCoroutiner? timeChangeCoroutine;

    /// <summary>Runs once a second, in the order in which the features have subscribed.</summary>
    public static Action? SecondChangeHandler { get; set; }

    /// <summary>The player has been told of the reset; a login opens the next day.</summary>
    public static bool IsStop { get; set; }

    /// <summary>All four in seconds, 0 when there is nothing to wait for.</summary>
    public static int RemainTimeMonthSubscription => UserInfo.Instance.LeftPremiumSeconds;

    public static int RemainTimeMonth { get; set; }

    public static int RemainTimeWeek { get; set; }

    public static int RemainTimeWeekClanDungeon { get; set; }

    /// <summary>The device's clock. Counted in world time, so that a change to summer time moves nothing.</summary>
    [ProgramWide]
    public static TimeProvider Clock { get; set; } = TimeProvider.System;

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
        SecondChangeHandler += UpdateRemainTime;
        SecondChangeHandler += ChatControl.Tick;
    }

    public static void Dispose()
    {
        SecondChangeHandler -= ResetCountDown;
        SecondChangeHandler -= UpdateRemainTime;
        SecondChangeHandler -= ChatControl.Tick;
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

    public static void UpdateRemainTime()
    {
        RemainTimeMonth = Less(RemainTimeMonth);
        RemainTimeWeek = Less(RemainTimeWeek);
        RemainTimeWeekClanDungeon = Less(RemainTimeWeekClanDungeon);
        GoogleAdsManager.Instance.RemainCoolTimeSecond = Less(GoogleAdsManager.Instance.RemainCoolTimeSecond);

        static int Less(int seconds) => seconds > 0 ? seconds - 1 : seconds;
    }

    public static void SetContentsResetSeconds(int time)
    {
        contentsResetSeconds = time;
        contentsResetTimeSetTick = Clock.GetUtcNow().Ticks;
    }

    public static long GetContentsResetSeconds()
    {
        var elapsed = (Clock.GetUtcNow().Ticks - contentsResetTimeSetTick) / TimeSpan.TicksPerSecond;
        return Math.Max(0, contentsResetSeconds - elapsed);
    }

    public static long GetContentsResetTicks() => GetContentsResetSeconds() * TimeSpan.TicksPerSecond;

    /// <summary>
    /// After the daily reset the lobby shows yesterday, so the player is sent through the start once more. Whoever fights over
    /// midnight, or waits for others to fight with, is asked when they are back.
    /// </summary>
    public static void ResetCountDown()
    {
        if (IsStop || GetContentsResetSeconds() > 0 || !MainControl.CanStartOver)
            return;

        IsStop = true;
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
        RemainTimeMonth = RemainTimeWeek = RemainTimeWeekClanDungeon = contentsResetSeconds = 0;
        contentsResetTimeSetTick = 0;
        timeScale = 1;
        if (Engine.Game.IsRunning)
            IsPause = false;
    }
}
