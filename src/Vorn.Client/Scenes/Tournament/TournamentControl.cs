using System.Collections;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

public static class TournamentControl
{
    private static long startCheckedTime;
    private static UserInfo? startCheckedUser;

    public static OpenScreen SeasonRewardInfoUI { get; } = new();

    public static OpenScreen DailyRewardInfoUI { get; } = new();

    public static void Reset() => (startCheckedUser, startCheckedTime) = (null, 0);

    /// <summary>Counts down to the day's match, or to the moment at which the next one is made.</summary>
    public static IEnumerator DoRefreshTournamentText(Label text)
    {
        while (true)
        {
            yield return null;
            RefreshTournamentText(text);
        }
    }

    /// <summary>Until the match of the day begins. Only while there is one.</summary>
    public static TimeSpan TimeToMatch
    {
        get
        {
            var now = TimeControl.Clock.GetUtcNow().Ticks;
            if (startCheckedUser != UserInfo.Instance)
                (startCheckedUser, startCheckedTime) = (UserInfo.Instance, now);
            return TimeSpan.FromSeconds(UserInfo.Instance.TournamentMatch?.LeftSeconds ?? 0) - new TimeSpan(now - startCheckedTime);
        }
    }

    private static void RefreshTournamentText(Label text)
    {
        var match = UserInfo.Instance.TournamentMatch;
        var remaining = match is null ? new TimeSpan(TimeControl.GetContentsResetTicks()) : TimeToMatch;
        if (match is not null && remaining <= TimeSpan.Zero)
        {
            text.Text = StringsHelper.GetMessage(
                match.State <= TournamentStateType.Ready ? StringsHelper.Message.TournamentProcessing : StringsHelper.Message.TournamentEnded);
            return;
        }

        text.Text = StringsHelper.GetMessage(
            match is null ? StringsHelper.Message.TournamentMakeMatch : StringsHelper.Message.TournamentStartMatch,
            ((int)remaining.TotalHours).ToString("D2"), remaining.Minutes.ToString("D2"), remaining.Seconds.ToString("D2"));
    }

    public static void Open() => ComingSoonUI.Open(StringsHelper.Message.TournamentTitle, "tournament");
}
