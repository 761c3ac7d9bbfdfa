/*
 * Ties a ranking board to two views of the same points: the server's player and what the person
 * knows. Forecast reads the board shortly before or at an end, then passes that list to Rank,
 * which compares both views and gives the places for the prizes.
 */
using Vorn.LocalServer.Players;

namespace Runner.Year;

/// <summary>Something for which everybody collects points until it ends. Places are counted here, from the points of all.</summary>
internal sealed record Contest(Board Board, Func<Player, int> PointsOf, Func<Person, int> KnownTo)
{
    public static Contest Arena { get; } = new(Board.Trophies, static player => player.Resources.TrophyPoint, static person => person.State.UserData.TrophyPoint);

    public static Contest Labyrinth { get; } = new(Board.Labyrinth, static player => player.Resources.HighestPveRecord, static person => person.State.UserData.HighestPveRecord);

    public static Contest Tournament { get; } = new(Board.Tournament, static player => player.Tournament.Point, static person => person.TournamentPoints);

    /// <summary>
    /// Points are kept for each clan that the person has played for, and the board counts them
    /// together.
    /// </summary>
    public static Contest ClanDungeon { get; } = new(Board.ClanDungeon, static player => player.ClanDungeonScore, static person => person.DungeonPoints.Values.Sum());

    public List<Player> Read(Town town) => town.Servers.Players.Transact(() => town.Servers.Get<RankingBoards>().Top(Board, int.MaxValue));

    /// <summary>The people among all who have points.</summary>
    public IEnumerable<(Person Person, int Rank)> Rank(List<Player> all, List<Person> people)
    {
        foreach (var person in people)
        {
            // Whoever isn't on the board has 0, which must then also be what the person knows.
            var points = all.Find(player => player.AccountName == person.Account) is { } own ? PointsOf(own) : 0;
            Difference.Unless(points == KnownTo(person), $"{person.Nickname} has {KnownTo(person)} points for {Board} at its end", points);
            // Equal points share a place: 9, 7, 7 and 3 give 1, 2, 2 and 4.
            if (points > 0)
                yield return (person, 1 + all.Count(other => PointsOf(other) > points));
        }
    }
}
