namespace Vorn.LocalServer.Players;

/// <summary>How a player does in the tournament.</summary>
internal sealed class TournamentStanding
{
    /// <summary>Of the running season.</summary>
    public int Point { get; set; }

    /// <summary>Matches won in a row, or lost when below 0.</summary>
    public int Streak { get; set; }

    /// <summary>As often as the client says: story stages ask for it.</summary>
    public int Participated { get; set; }

    /// <summary>Of all seasons; 0 for none.</summary>
    public int BestRank { get; set; }

    /// <summary>The first match played to its end has a reward of its own.</summary>
    public bool HasPlayed { get; set; }

    /// <summary>The last match whose result the player was shown.</summary>
    public long NoticedMatch { get; set; }

    /// <summary>How the last season ended, until the player has seen it.</summary>
    public FinalStanding? News { get; set; }

    public sealed record FinalStanding(int Season, int Rank, int RankersCount, int Point);
}
