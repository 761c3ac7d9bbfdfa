/*
 * Ends tournament seasons at the borders given by the settings, and begins with the season that
 * Tournament finds running, or now without one.
 */
using Vorn.LocalServer.Periods;

namespace Vorn.LocalServer.Tournaments;

internal sealed class TournamentSeasons(Tournament tournament, LocalServerSettings settings) : IPeriod
{
    public string Name => "tournament seasons";

    public DateTime EndAfter(DateTime moment) => settings.Tournament.SeasonOf(moment) + settings.Tournament.SeasonLength;

    public bool End(DateTime moment) => tournament.EndSeason();

    public DateTime Begin(DateTime now) => tournament.FindRunningSeason() ?? now;
}
