using System.Collections;
using System.Globalization;
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Engine.Widgets;
using EventType = Vorn.Client.AppsFlyerManager.EventType;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The team match of the day: the servers plan it, the client counts down and brings the player there in the last minute.</summary>
public static class TournamentControl
{
    private static long startCheckedTime;
    private static UserInfo? startCheckedUser;

    public static OpenScreen<TournamentSeasonRewardInfoUI> SeasonRewardInfoUI { get; } = new();

    public static OpenScreen<TournamentDailyRewardInfoUI> DailyRewardInfoUI { get; } = new();

    public static OpenScreen<TournamentSeasonEndInfoUI> SeasonEndInfoUI { get; } = new();

    private static UserInfo User => UserInfo.Instance;

    /// <summary>There is one today, and it isn't over.</summary>
    public static bool HasMatch => User.TournamentMatch is { State: <= TournamentStateType.Ready } && TimeToMatch.TotalSeconds > -Consts.TournamentSecondsToPlay;

    /// <summary>Until the match of the day begins. Only while there is one.</summary>
    public static TimeSpan TimeToMatch => TimeSpan.FromSeconds(User.TournamentMatch?.LeftSeconds ?? 0) - TimeSinceTold;

    private static TimeSpan TimeSinceTold
    {
        get
        {
            var told = GetStartCheckedTime();
            return new TimeSpan(TimeControl.Clock.GetUtcNow().Ticks - told);
        }
    }

    /// <summary>From here on the seconds count that the servers have told.</summary>
    public static long GetStartCheckedTime()
    {
        if (startCheckedUser != User)
            StartCountdown();
        return startCheckedTime;
    }

    /// <summary>A second that has begun counts as a whole one. Negative once the match has begun, -1 without one.</summary>
    public static int GetTournamentLeftSeconds() => User.TournamentMatch is { } match ? match.LeftSeconds - (int)TimeSinceTold.TotalSeconds : -1;

    public static void Reset() => (startCheckedUser, startCheckedTime) = (null, 0);

    /// <summary>Whoever is new gets the first one with the invitation, everybody else with the login.</summary>
    public static void TakeMatch(TournamentMatch match)
    {
        User.TournamentMatch = match;
        StartCountdown();
        MainControl.RefreshTournament(); // a slow answer finds the player in the lobby
    }

    private static void StartCountdown() => (startCheckedUser, startCheckedTime) = (User, TimeControl.Clock.GetUtcNow().Ticks);

    public static void TakeLogin(LoginResponse login, LoginNews news)
    {
        StartCountdown();
        if (news.HasMatchResult)
            MainControl.AddNotice(() => JinterUIManager.ShowPopup<TournamentMatchUI>().SetupResult(login.BlueMatchers, login.RedMatchers, login.TodayMatchBlueWin));
        if (news.SeasonRankers is { } best)
            MainControl.AddNotice(() => ClanControl.Open(SeasonEndInfoUI).Setup(best));
    }

    /// <summary>Counts down to the day's match, or to the moment at which the next one is made.</summary>
    public static IEnumerator DoRefreshTournamentText(Label text)
    {
        var hadMatch = HasMatch;
        while (true)
        {
            yield return null;
            RefreshTournamentText(text);
            if (hadMatch && !HasMatch)
                MainControl.RefreshTournament();
            hadMatch = HasMatch;
        }
    }

    public static void RefreshTournamentText(Label text)
    {
        var match = User.TournamentMatch;
        var remaining = match is null ? new TimeSpan(TimeControl.GetContentsResetTicks()) : TimeToMatch;
        if (match is not null && remaining <= TimeSpan.Zero)
        {
            text.Text = StringsHelper.GetMessage(HasMatch ? Message.TournamentProcessing : Message.TournamentEnded);
            return;
        }

        text.Text = StringsHelper.GetMessage(
            match is null ? Message.TournamentMakeMatch : Message.TournamentStartMatch,
            ((int)remaining.TotalHours).ToString("D2"), remaining.Minutes.ToString("D2"), remaining.Seconds.ToString("D2"));
    }

    // The match

    /// <summary>Whoever waits for it blocks the lobby, so nobody waits longer than a minute.</summary>
    public static void Participate()
    {
        if (GetTournamentLeftSeconds() >= Consts.TournamentSecondsToJoin)
        {
            Prompts.Tell(Message.TournamentCanPlayBeforeOneMinute);
        }
        else if (!HasMatch)
        {
            Prompts.Tell(Message.TournamentNotAssigned); // or played already: the game server would only send the player back to the start
        }
        else if (string.IsNullOrEmpty(User.TournamentGameServerAddress))
        {
            Prompts.Tell(Message.ServerRequestErrorEtc);
        }
        else
        {
            StartTournament(User.TournamentGameServerAddress);
            return;
        }

        AppsFlyerManager.SendEvent(EventType.Tournament_Play_Impossible);
    }

    private static void StartTournament(string address)
    {
        User.IncreaseTournamentParticipatedCount();
        _ = Servers.AskBeside(new UpdateTournamentParticipatedCount(User.TournamentParticipatedCount), "[TournamentControl] StartTournament() response : ");
        JinterUIManager.ShowLoading(Loading.LoadingType.Tournament);
        ContentsControl.StartPump();
        AppsFlyerManager.SendEvent(EventType.Tournament_Play_Possible);
        NetworkClientModule.Instance.ConnectGameServerAndJoinTournamentGame(User.LocalUserData.NickName + Consts.TournamentNicknameSuffix, address);
    }

    /// <summary>Who meets whom today.</summary>
    public static async void OpenMatchPreview()
    {
        if (User.TournamentMatch is not { } match || !HasMatch)
        {
            Prompts.Tell(Message.TournamentNotAssigned);
            return;
        }

        var request = new LoadTournamentRecords(match.Blue.Nicknames, match.Red.Nicknames);
        if (await Servers.Ask(request, "[TournamentControl] OpenMatchPreview() request : ") is { } answer)
            JinterUIManager.ShowPopup<TournamentMatchUI>().SetupPreview(answer.BlueUserRecords.ConvertAll(Describe), answer.RedUserRecords.ConvertAll(Describe));
    }

    private static TournamentMatcherInfo Describe((string ClanName, TournamentUserRecord Record) player) => new()
    {
        ClanName = player.ClanName, Nickname = player.Record.UserData.Nickname, Point = player.Record.UserData.Point, Rank = player.Record.Rank,
    };

    // Rewards

    public static void OpenSeasonRewards() => ClanControl.Open(SeasonRewardInfoUI).Setup();

    public static void OpenDailyRewards() => ClanControl.Open(DailyRewardInfoUI).Setup();

    /// <summary>What the season would bring the player now.</summary>
    public static SeasonReward GetCurrentReward() => GetReward(User.TournamentUserRecord);

    public static SeasonReward GetReward(TournamentUserRecord? standing) => standing switch
    {
        { Rank: >= 1 and <= 3 } => SeasonReward.ForRank(standing.Rank),
        { Rank: >= 4, RankersCount: >= 1 } => SeasonReward.ForPercentage(standing.Rank * 100 / standing.RankersCount),
        _ => SeasonReward.ForPercentage(100),
    };

    public static string GetRank(int rank) => rank < 1 ? StringsHelper.GetMessage(Message.TournamentNoRank) : StringsHelper.GetMessage(Message.TournamentRank, rank);

    public static string GetPercentageString(TournamentUserRecord? record) => record is { Rank: >= 1, RankersCount: >= 1 }
        ? StringsHelper.GetMessage(Message.TournamentHighPercentage, ((double)record.Rank / record.RankersCount * 100).ToString("f2", CultureInfo.InvariantCulture))
        : "";

    /// <param name="Name">For whom it is.</param>
    public sealed record SeasonReward(BoxesTemplate? Box, string Name)
    {
        private static readonly int[] Percentages = [1, 5, 10, 20, 50, 100];

        /// <summary>The best first.</summary>
        public static IEnumerable<SeasonReward> All => [ForRank(1), ForRank(2), ForRank(3), .. Percentages.Select(ForPercentage)];

        public static SeasonReward ForRank(int rank) => new(TournamentRewardHolder.Instance.GetReward(TournamentRewardType.FinalRank, rank), GetRank(rank));

        public static SeasonReward ForPercentage(int percentage) => new(
            TournamentRewardHolder.Instance.GetReward(TournamentRewardType.FinalPercentage, percentage),
            StringsHelper.GetMessage(Message.TournamentHighPercentage, Percentages.First(line => line >= Math.Min(percentage, 100))));
    }
}
