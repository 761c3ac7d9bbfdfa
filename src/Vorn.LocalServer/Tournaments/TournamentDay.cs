using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Tournaments;

/// <summary>The matches of one day. Each player is in one of them.</summary>
internal sealed record TournamentDay(List<TournamentDay.Match> Matches)
{
    public Match? Find(Player player) => Matches.Find(match => match.Entrants.Exists(entrant => entrant.AccountName == player.AccountName));

    public sealed class Match
    {
        public required long Id { get; init; }

        /// <summary>Blue comes first.</summary>
        public required List<Entrant> Entrants { get; init; }

        public bool? IsBlueWinner { get; set; }

        public List<Entrant> TeamOf(bool isBlue) => Entrants.FindAll(entrant => entrant.IsBlue == isBlue);
    }

    public sealed class Entrant
    {
        public required string AccountName { get; init; }
        public required string Nickname { get; init; }
        public bool IsBlue { get; init; }
        public bool IsComputer { get; init; }

        /// <summary>Whoever stays away gets nothing.</summary>
        public bool HasCome { get; set; }

        // When the match was decided.
        public int PointDiff { get; set; }
        public int Point { get; set; }
        public int Rank { get; set; } // 0 for none; the season may be over when they hear of it
        public int ClanPoint { get; set; }
    }
}
