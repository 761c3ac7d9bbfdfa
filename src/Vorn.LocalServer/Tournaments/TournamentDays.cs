/*
 * Ends each tournament day where the settings let the next one begin, so a moment exactly on the
 * border gets the following border, and leaves the work to Tournament.
 */
using Vorn.LocalServer.Periods;

namespace Vorn.LocalServer.Tournaments;

/// <summary>Each day has new matches.</summary>
internal sealed class TournamentDays(Tournament tournament, LocalServerSettings settings) : IPeriod
{
    public string Name => "tournament days";

    public DateTime EndAfter(DateTime moment) => settings.Tournament.DayOf(moment) + settings.Tournament.DayLength;

    public bool End(DateTime moment) => tournament.EndDay();

    public DateTime Begin(DateTime now)
    {
        tournament.TakeOverDays(now);
        return now;
    }
}
