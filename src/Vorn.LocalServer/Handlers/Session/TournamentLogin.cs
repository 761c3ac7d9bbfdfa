/*
 * Fills the tournament part of a login answer: the player's standing, today's match and, unless
 * the player goes back into a game, the news. GameToReconnectInfo must be set on the answer before
 * Fill is called, as it decides whether ShowNews runs. The final of an earlier season is told
 * once, since ShowNews clears it.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Tournaments;

namespace Vorn.LocalServer.Handlers.Session;

/// <summary>What a login tells about the tournament.</summary>
internal sealed class TournamentLogin(Tournament tournament, PlayerStore players)
{
    public void Fill(LoginResponse answer, Player player)
    {
        answer.TournamentInfo = tournament.Info;
        answer.TournamentUserRecord = tournament.RecordOf(player);
        answer.TournamentCurrentPoint = player.Tournament.Point;
        answer.TournamentParticipatedCount = player.Tournament.Participated;
        answer.TournamentGameServerAddress = ServerAddresses.Ip;
        if (player.FirstHeroId != 0) // whoever is new learns to walk first, and is invited after the first stage
            answer.TournamentMatch = tournament.ShowToday(player);

        if (answer.GameToReconnectInfo is null) // whoever goes back into a game hears of it later
            ShowNews(answer, player);
        answer.TournamentBestRank = player.Tournament.BestRank;
    }

    private void ShowNews(LoginResponse answer, Player player)
    {
        if (tournament.TakeNews(player) is { } match)
        {
            answer.NeedTodayMatchResultNotice = true;
            // A winner that is still null goes out as false.
            answer.TodayMatchBlueWin = match.IsBlueWinner == true;
            answer.BlueMatchers = match.TeamOf(isBlue: true).ConvertAll(Show);
            answer.RedMatchers = match.TeamOf(isBlue: false).ConvertAll(Show);
        }

        if (player.Tournament.News is { } final)
        {
            answer.PreviousTournamentInfo = new PreviousTournamentInfo
            {
                Season = final.Season,
                Rankers = tournament.LastRankers,
                Own = Tournament.Show(player, final.Point, final.Rank, final.RankersCount),
            };
            // Cleared once it is in the answer, or the next login would tell the same final again.
            player.Tournament.News = null;
        }
    }

    /// <summary>
    /// The clan name is looked up through the account at the moment of showing, while points and
    /// rank are those kept with the entrant. An account that is not found gives an empty clan name.
    /// </summary>
    private TournamentMatcherInfo Show(TournamentDay.Entrant entrant) => new()
    {
        Nickname = tournament.NameOf(entrant),
        ClanName = players.Find(entrant.AccountName)?.ClanName ?? "",
        PointDiff = entrant.PointDiff,
        Point = entrant.Point,
        Rank = entrant.Rank,
        EarnedClanPoint = entrant.ClanPoint,
    };
}
