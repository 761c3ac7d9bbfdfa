using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Tournaments;

/// <summary>When the tournament takes place. With short days a whole season passes in minutes.</summary>
public sealed record TournamentSettings
{
    // A Monday, so that seasons of seven days are weeks.
    private static readonly DateTime FirstDay = new(2024, 1, 1);

    private static readonly TimeSpan LongestMatch = TimeSpan.FromSeconds(Consts.TournamentSecondsToPlay);

    public TimeSpan DayLength { get; init; } = TimeSpan.FromDays(1);

    /// <summary>Of the day's match, from the day's beginning.</summary>
    public TimeSpan MatchTime { get; init; } = TimeSpan.FromHours(20);

    public int SeasonDays { get; init; } = 7;

    internal TimeSpan SeasonLength => SeasonDays * DayLength;

    /// <summary>From the day's beginning, like the match.</summary>
    internal TimeSpan MatchEnd => MatchTime + LongestMatch < DayLength ? MatchTime + LongestMatch : DayLength;

    internal DateTime DayOf(DateTime moment) => BeginOf(moment, DayLength);

    internal DateTime SeasonOf(DateTime moment) => BeginOf(moment, SeasonLength);

    internal DateTime SeasonEndAfter(DateTime moment) => SeasonOf(moment) + SeasonLength;

    /// <summary>Some time after they should have begun, the day's matches that nobody plays are decided by chance.</summary>
    internal DateTime MatchEndAfter(DateTime moment)
    {
        var end = DayOf(moment) + MatchEnd;
        return end > moment ? end : end + DayLength;
    }

    /// <summary>The number of a moment's day since the first one.</summary>
    internal int NumberOf(DateTime moment) => (int)((DayOf(moment) - FirstDay) / DayLength);

    private static DateTime BeginOf(DateTime moment, TimeSpan length)
    {
        var since = (moment - FirstDay).Ticks % length.Ticks;
        return moment.AddTicks(since < 0 ? -since - length.Ticks : -since); // also for a clock that has lost its battery
    }
}
