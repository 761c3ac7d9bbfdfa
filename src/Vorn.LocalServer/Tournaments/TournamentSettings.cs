namespace Vorn.LocalServer.Tournaments;

/// <summary>When the tournament takes place. With short days a whole season passes in minutes.</summary>
public sealed record TournamentSettings
{
    public TimeSpan DayLength { get; init; } = TimeSpan.FromDays(1);

    /// <summary>Of the day's match, from the day's beginning.</summary>
    public TimeSpan MatchTime { get; init; } = TimeSpan.FromHours(20);

    public int SeasonDays { get; init; } = 7;
}
