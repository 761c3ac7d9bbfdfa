using Vorn.LocalServer.Storage;

namespace Vorn.LocalServer.Players;

internal enum Board { Trophies, HighestTrophies, Labyrinth, Scarecrow, Golem, Dragon, SoloArena, Tournament, ClanDungeon, ArenaWins }

/// <summary>Who is how good at what. Each board has an index of its own, so it doesn't matter how many players there are.</summary>
internal sealed class RankingBoards
{
    private readonly Dictionary<Board, Statements> boards;

    public RankingBoards(Database database) => boards = Enum.GetValues<Board>().ToDictionary(static board => board, board => new Statements(database, board));

    /// <summary>The best first; those without a score aren't there.</summary>
    public List<Player> Top(Board board, int most) => boards[board].Top.Read(PlayerStore.Read, most);

    /// <summary>From 1. Equal scores have equal ranks.</summary>
    public int RankOf(Board board, int score) => 1 + (int)(long)boards[board].CountBetter.Ask(score)!;

    public int Count(Board board) => (int)(long)boards[board].CountBetter.Ask(0)!;

    /// <summary>Up to so many from just above the score, and as many from below.</summary>
    public List<Player> Near(Board board, int score, int most) =>
        [.. boards[board].Above.Read(PlayerStore.Read, score, most), .. boards[board].Below.Read(PlayerStore.Read, score, most)];

    /// <summary>For a board of its own. Equal scores have equal ranks here, too.</summary>
    public static IEnumerable<(T Entry, int Rank)> Rank<T>(IEnumerable<T> bestFirst, Func<T, int> scoreOf)
    {
        var (rank, last) = (0, int.MinValue);
        foreach (var (i, entry) in bestFirst.Index())
        {
            if (scoreOf(entry) != last)
                (rank, last) = (i + 1, scoreOf(entry));
            yield return (entry, rank);
        }
    }

    private sealed class Statements(Database database, Board board)
    {
        public Statement Top { get; } = database.Prepare($"SELECT State FROM Players WHERE {board} > 0 ORDER BY {board} DESC LIMIT $1");
        public Statement CountBetter { get; } = database.Prepare($"SELECT COUNT(*) FROM Players WHERE {board} > $1");
        public Statement Above { get; } = database.Prepare($"SELECT State FROM Players WHERE {board} >= $1 ORDER BY {board} LIMIT $2");
        public Statement Below { get; } = database.Prepare($"SELECT State FROM Players WHERE {board} < $1 ORDER BY {board} DESC LIMIT $2");
    }
}
