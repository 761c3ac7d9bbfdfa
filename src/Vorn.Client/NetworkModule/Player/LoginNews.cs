using Protocol.GameWebAndClient;

namespace Vorn.Client.Network.Player;

/// <summary>What a login brings that concerns only this moment.</summary>
/// <param name="HasEventReward">An event is running: its reward has to be asked for, and the mail read anew after that.</param>
/// <param name="HasMatchResult">The lobby shows how today's match of the tournament ended.</param>
/// <param name="SeasonRankers">The best players of the season that has ended, for the lobby to show; null when none has.</param>
public sealed record LoginNews(bool HasEventReward, bool HasMatchResult, List<TournamentMatcherInfo>? SeasonRankers)
{
    private const int ShownRankers = 3;

    public static LoginNews Of(LoginResponse login)
    {
        // Events are dated in local time, like everything else.
        var now = TimeControl.Clock.GetLocalNow().Ticks;
        var hasEventReward = login.EventDatas.Exists(running => running.BeginTime < now && now < running.EndTime);

        // A player on the way back into a game has no time for the tournament.
        return login.GameToReconnectInfo is null
            ? new LoginNews(hasEventReward, login.NeedTodayMatchResultNotice, login.PreviousTournamentInfo is { } season ? BestRankers(season) : null)
            : new LoginNews(hasEventReward, false, null);
    }

    private static List<TournamentMatcherInfo> BestRankers(PreviousTournamentInfo season) =>
    [
        .. season.Rankers.OrderBy(ranker => ranker.Rank).Take(ShownRankers).Select(ranker => new TournamentMatcherInfo
        {
            Nickname = ranker.UserData.Nickname,
            ClanName = ranker.UserData.ClanName,
            Point = ranker.UserData.Point,
            Rank = ranker.Rank,
        }),
    ];
}
