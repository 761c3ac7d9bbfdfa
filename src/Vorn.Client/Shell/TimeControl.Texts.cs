/*
 * Turns remaining times and past moments into text, and supplies the routines that keep a label's
 * text current. The plain functions choose units by the size of the time or fill a fixed pattern,
 * with the words from StringsHelper. The public countdown methods each hand a label and a function
 * that reads one remaining time to a shared private loop, which asks for the value anew on each
 * pass. That loop has no end of its own. Times are in seconds, except that GetResetCountDownDay,
 * GetLastDay and GetYMD take ticks.
 */
using System.Collections;
using Vorn.Client.UI;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Times in words, and labels that count down. The label's owner stops the countdown before the label goes.</summary>
public static partial class TimeControl
{
    public static bool IsPurchaseMonthSubscription(int remainTime) => remainTime > 0;

    /// <summary>
    /// Names two units at most and cuts off the rest: 90000 seconds give 1 day, 3725 give 1 hour
    /// and 2 minutes, 125 give 2 minutes.
    /// </summary>
    public static string GetDHMS(int remainTime)
    {
        var time = TimeSpan.FromSeconds(remainTime);
        return Text(Message.TimeLeft) + remainTime switch
        {
            >= DAY => time.Days + Text(Message.Day),
            >= HOUR => time.Hours + Text(Message.Hour) + time.Minutes + Text(Message.Minute),
            >= MINUTE => time.Minutes + Text(Message.Minute),
            _ => time.Seconds + Text(Message.Second),
        };

        static string Text(Message message) => StringsHelper.GetMessage(message);
    }

    /// <summary>
    /// One unit, rounded down by whole division: 7199 seconds give 1 hour, and less than 60 give 0
    /// minutes.
    /// </summary>
    public static string GetDHM(int remainTime) => remainTime switch
    {
        >= DAY => StringsHelper.GetMessage(Message.DaysShort, remainTime / DAY),
        >= HOUR => StringsHelper.GetMessage(Message.HoursShort, remainTime / HOUR),
        _ => StringsHelper.GetMessage(Message.MinutesShort, remainTime / MINUTE),
    };

    /// <summary>Whole days are left out.</summary>
    public static string GetHMS(int time) => HoursMinutesSeconds(TimeSpan.FromSeconds(time));

    public static string GetLeftSeasonSecondsToDay(int remainTime) => (remainTime / DAY).ToString();

    /// <summary>Null when the time is longer than what it is meant for; the same holds for the two below.</summary>
    public static string? GetResetCountDownDay(long remainTime) =>
        remainTime > DAY * TimeSpan.TicksPerSecond ? null : HoursMinutesSeconds(new TimeSpan(remainTime));

    public static string? GetResetCountDownWeek(int remainTime) => remainTime > WEEK ? null : DaysHoursMinutes(remainTime);

    /// <summary>
    /// The limit is 30 days, whatever the calendar says; exactly 30 days still give a text.
    /// </summary>
    public static string? GetResetCountDownMonth(int remainTime) => remainTime > MONTH ? null : DaysHoursMinutes(remainTime);

    /// <param name="time">A moment in the past, in ticks of world time.</param>
    public static string GetLastDay(long time)
    {
        var elapsed = new TimeSpan(Clock.GetUtcNow().Ticks - time);
        // The total chooses the form and the parts fill it: 5400 seconds ago give 01 and 30,
        // 200000 give 2 days.
        return elapsed.TotalSeconds switch
        {
            < HOUR => StringsHelper.GetMessage(Message.MinutesShort, elapsed.Minutes),
            < DAY => StringsHelper.GetMessage(Message.HoursMinutes, $"{elapsed.Hours:00}", $"{elapsed.Minutes:00}"),
            _ => StringsHelper.GetMessage(Message.DaysShort, elapsed.Days),
        };
    }

    public static string GetYMD(long time)
    {
        // The ticks are taken as they stand, without a change of time zone, and month and day get
        // no leading zero.
        var date = new DateTime(time);
        return $"{date.Year}/{date.Month}/{date.Day}";
    }

    public static IEnumerator CountDownDayStart(Label countDown, string? prefix, string? suffix) =>
        CountDown(countDown, prefix, suffix, static () => GetResetCountDownDay(GetContentsResetTicks()));

    /// <summary>
    /// Counts the player's own premium time, whereas the clan shop below counts to the month's end
    /// that the login told.
    /// </summary>
    public static IEnumerator CountDownShopMonthStart(Label countDown, string? prefix, string? suffix) =>
        CountDown(countDown, prefix, suffix, static () => GetResetCountDownMonth(RemainTimeMonthSubscription));

    public static IEnumerator CountDownClanShopMonthStart(Label countDown, string? prefix, string? suffix) =>
        CountDown(countDown, prefix, suffix, static () => GetResetCountDownMonth(RemainTimeMonth));

    public static IEnumerator CountDownClanShopWeekStart(Label countDown, string? prefix, string? suffix) =>
        CountDown(countDown, prefix, suffix, static () => GetResetCountDownWeek(RemainTimeWeek));

    public static IEnumerator CountDownAdsDayStart(Label countDown, string? prefix, string? suffix) =>
        CountDown(countDown, prefix, suffix, static () => GetHMS(GoogleAdsManager.Instance.RemainCoolTimeSecond));

    private static IEnumerator CountDown(Label countDown, string? prefix, string? suffix, Func<string?> getText)
    {
        while (true)
        {
            // Waiting comes first, so the label keeps its old text until the routine is resumed.
            yield return null;
            // A null text joins as nothing, which leaves prefix and suffix alone, and the loop
            // goes on.
            countDown.Text = prefix + getText() + suffix;
        }
    }

    private static string HoursMinutesSeconds(TimeSpan time) => $"{time.Hours:00}:{time.Minutes:00}:{time.Seconds:00}";

    private static string DaysHoursMinutes(int seconds)
    {
        var time = TimeSpan.FromSeconds(seconds);
        return StringsHelper.GetMessage(Message.DaysHoursMinutes, $"{time.Days:00}", $"{time.Hours:00}", $"{time.Minutes:00}");
    }
}
