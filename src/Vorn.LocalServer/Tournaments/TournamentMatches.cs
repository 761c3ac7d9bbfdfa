using Vorn.LocalServer.Periods;

namespace Vorn.LocalServer.Tournaments;

/// <summary>Some time after they should have begun, the day's matches that nobody plays are decided by chance.</summary>
internal sealed class TournamentMatches(Tournament tournament, LocalServerSettings settings) : IPeriod
{
    public string Name => "tournament matches";

    public DateTime EndAfter(DateTime moment)
    {
        var end = settings.Tournament.DayOf(moment) + settings.Tournament.MatchEnd;
        return end > moment ? end : end + settings.Tournament.DayLength;
    }

    public bool End(DateTime moment) => tournament.DecideUnplayed(moment);
}
