/*
 * Serves the tournament screens: the records of the players on both sides by nickname, and the
 * count of the player's participations. The records are worked out by Tournament; only the count
 * is changed here.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Tournaments;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Ranking;

internal sealed class TournamentHandler(Tournament tournament, PlayerStore players) :
    IHandler<LoadTournamentRecords, LoadTournamentRecordsResponse>,
    IHandler<UpdateTournamentParticipatedCount, UpdateTournamentParticipatedCountResponse>
{
    public LoadTournamentRecordsResponse Handle(Player player, LoadTournamentRecords request) =>
        new() { Ok = true, BlueUserRecords = RecordsOf(request.BlueNicknames), RedUserRecords = RecordsOf(request.RedNicknames) };

    /// <summary>The client counts; it may not forget.</summary>
    public UpdateTournamentParticipatedCountResponse Handle(Player player, UpdateTournamentParticipatedCount request)
    {
        // The count can stay or rise by one for each request: with 4 stored, 3 gives 4, 5 gives 5
        // and 9 gives 5.
        player.Tournament.Participated = Math.Clamp(request.TournamentParticipatedCount, player.Tournament.Participated, player.Tournament.Participated + 1);
        return new() { Ok = true };
    }

    /// <summary>
    /// Looks at one team's worth of names at most. OfType drops names that belong to nobody, so the
    /// list may be shorter than the names and does not match them by position.
    /// </summary>
    private List<(string ClanName, TournamentUserRecord Record)> RecordsOf(IEnumerable<string> nicknames) =>
        [.. nicknames.Take(TournamentTeam.CountInTeam).Select(players.FindByNickname).OfType<Player>().Select(other => (other.ClanName, tournament.RecordOf(other)))];
}
