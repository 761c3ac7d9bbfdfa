/*
 * Records arena wins that the client reports, with the player's counted wins (Resources.Win) as
 * the upper bound. The best number of wins and the dated achievements are kept apart: each has its
 * own request, and only the achievements are loaded here.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Ranking;

/// <summary>Keeps what clients report of their arena wins, as far as the games here have counted them.</summary>
internal sealed class ArenaWinsHandler(TimeProvider clock) :
    IHandler<ReportArenaWins, ReportArenaWinsResponse>,
    IHandler<ReportArenaAchievement, ReportArenaAchievementResponse>,
    IHandler<LoadArenaAchievements, LoadArenaAchievementsResponse>
{
    public ReportArenaWinsResponse Handle(Player player, ReportArenaWins request)
    {
        // Never falls and is cut to the bound: with 5 stored and 8 counted, a report of 12 stores
        // 8 and a report of 3 leaves 5.
        player.ArenaWins = Math.Max(player.ArenaWins, Math.Min(request.Wins, player.Resources.Win));
        return new() { Ok = true };
    }

    public ReportArenaAchievementResponse Handle(Player player, ReportArenaAchievement request)
    {
        if (request.Wins <= 0 || request.Wins > player.Resources.Win)
            return new() { FailReason = FailReasons.NotAllowed };

        // TryAdd keeps the date of the first report, so repeating it changes nothing.
        player.ArenaAchievements.TryAdd(request.Wins, clock.GetLocalNow().DateTime);
        return new() { Ok = true };
    }

    public LoadArenaAchievementsResponse Handle(Player player, LoadArenaAchievements request) =>
        new() { Ok = true, Achievements = [.. player.ArenaAchievements.Select(static entry => (entry.Key, entry.Value))] };
}
