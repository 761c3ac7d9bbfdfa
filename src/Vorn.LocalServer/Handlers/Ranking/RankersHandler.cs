/*
 * Builds the leaderboards. Each Handle picks a board and the function that reads a player's score
 * for it; WithRanks fetches the best, ranks them and adds the asking player if needed, and Show
 * turns a player into the row that the client displays. Most boards share one shape of answer and
 * go through Load, while the tournament and the arena wins build their own rows. Board and score
 * function must belong together, because the ranks are worked out from both.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Tournaments;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Ranking;

/// <summary>The best of each board, and the player in any case: at the end when there are many better ones.</summary>
internal sealed class RankersHandler(RankingBoards ranking) :
    IHandler<LoadTrophyRankers, LoadTrophyRankersResponse>,
    IHandler<LoadHighestTrophyRankers, LoadHighestTrophyRankersResponse>,
    IHandler<LoadHighestPveRecordRankers, LoadHighestPveRecordRankersResponse>,
    IHandler<LoadHighestPveScarecrowRecordRankers, LoadHighestPveScarecrowRecordRankersResponse>,
    IHandler<LoadHighestPveGolemRecordRankers, LoadHighestPveGolemRecordRankersResponse>,
    IHandler<LoadHighestPveDragonRecordRankers, LoadHighestPveDragonRecordRankersResponse>,
    IHandler<LoadTournamentRankers, LoadTournamentRankersResponse>,
    IHandler<LoadArenaWinRankers, LoadArenaWinRankersResponse>
{
    /// <summary>
    /// Counts the best only; the asking player may come on top as one more row.
    /// </summary>
    private const int Most = 100;

    public LoadTrophyRankersResponse Handle(Player player, LoadTrophyRankers request) =>
        Load<LoadTrophyRankersResponse>(player, Board.Trophies, static records => records.TrophyPoint);

    public LoadHighestTrophyRankersResponse Handle(Player player, LoadHighestTrophyRankers request) =>
        Load<LoadHighestTrophyRankersResponse>(player, Board.HighestTrophies, static records => records.HighestTrophyPoint);

    public LoadHighestPveRecordRankersResponse Handle(Player player, LoadHighestPveRecordRankers request) =>
        Load<LoadHighestPveRecordRankersResponse>(player, Board.Labyrinth, static records => records.HighestPveRecord);

    public LoadHighestPveScarecrowRecordRankersResponse Handle(Player player, LoadHighestPveScarecrowRecordRankers request) =>
        Load<LoadHighestPveScarecrowRecordRankersResponse>(player, Board.Scarecrow, static records => records.HighestPveScarecrowRecord);

    public LoadHighestPveGolemRecordRankersResponse Handle(Player player, LoadHighestPveGolemRecordRankers request) =>
        Load<LoadHighestPveGolemRecordRankersResponse>(player, Board.Golem, static records => records.HighestPveGolemRecord);

    public LoadHighestPveDragonRecordRankersResponse Handle(Player player, LoadHighestPveDragonRecordRankers request) =>
        Load<LoadHighestPveDragonRecordRankersResponse>(player, Board.Dragon, static records => records.HighestPveDragonRecord);

    /// <summary>
    /// Each row is a pair: the usual player info and the tournament record, both with the same
    /// rank.
    /// </summary>
    public LoadTournamentRankersResponse Handle(Player player, LoadTournamentRankers request)
    {
        // The size of the whole board, not of the list shown; fetched once, as each row needs it.
        var count = ranking.Count(Board.Tournament);
        return new()
        {
            Ok = true,
            Rankers = [.. WithRanks(player, Board.Tournament, static other => other.Tournament.Point)
                .Select(entry => (Show(entry.Player, entry.Rank), Tournament.Show(entry.Player, entry.Player.Tournament.Point, entry.Rank, count)))],
        };
    }

    /// <summary>
    /// These rows hold just name, rank and wins, so Show and its decks are not needed.
    /// </summary>
    public LoadArenaWinRankersResponse Handle(Player player, LoadArenaWinRankers request) => new()
    {
        Ok = true,
        Rankers = [.. WithRanks(player, Board.ArenaWins, static other => other.ArenaWins).Select(static entry => (entry.Player.Nickname, entry.Rank, entry.Player.ArenaWins))],
    };

    /// <summary>
    /// The answers of the plain boards all derive from LoadTrophyRankersResponse or are that class,
    /// which is why one method can fill them. Their scores lie in the player's Resources, so the
    /// function is wrapped to take a Player.
    /// </summary>
    private T Load<T>(Player player, Board board, Func<UserData, int> scoreOf) where T : LoadTrophyRankersResponse, new() =>
        new() { Ok = true, Players = [.. WithRanks(player, board, other => scoreOf(other.Resources)).Select(entry => Show(entry.Player, entry.Rank))] };

    /// <summary>
    /// Gives the rows in ranked order, with the asking player last if they are not among the best.
    /// </summary>
    private IEnumerable<(Player Player, int Rank)> WithRanks(Player player, Board board, Func<Player, int> scoreOf)
    {
        var best = ranking.Top(board, Most);
        // A player already in the list is not added twice, and a score of 0 earns no extra row.
        // With 100 better players and 250 in front, the list has 101 rows and the last one carries
        // the rank that RankOf finds for the player's score.
        return best.Exists(other => other.AccountName == player.AccountName) || scoreOf(player) == 0
            ? RankingBoards.Rank(best, scoreOf)
            : RankingBoards.Rank(best, scoreOf).Append((player, ranking.RankOf(board, scoreOf(player))));
    }

    /// <summary>
    /// Makes the public view of a player. The rank is handed in because it depends on the board,
    /// not on the player.
    /// </summary>
    private static PlayerInfo Show(Player player, int rank)
    {
        // An index beyond the decks falls back to the nearest one: with three decks, 5 shows deck
        // 2. The player needs at least one deck, as Clamp throws when the upper bound is below the
        // lower.
        var page = player.Decks[Math.Clamp(player.DeckIndex, 0, player.Decks.Count - 1)];
        return new PlayerInfo
        {
            Nickname = player.Nickname,
            UserExp = CharacterStatHelper.Instance.CalculateUserExpFromCharacters(player.Heroes),
            HighestTrophyPoint = player.Resources.HighestTrophyPoint,
            CurrentTrophyPoint = player.Resources.TrophyPoint,
            HighestPveRecord = player.Resources.HighestPveRecord,
            HighestPveScarecrowRecord = player.Resources.HighestPveScarecrowRecord,
            HighestPveGolemRecord = player.Resources.HighestPveGolemRecord,
            HighestPveDragonRecord = player.Resources.HighestPveDragonRecord,
            DeckIndex = player.DeckIndex,
            UsingDeckInfo = page,
            CharacterUpgradedDatas = player.Heroes.FindAll(hero => page.Characters.Contains(hero.TemplateId)), // more than the portraits nobody needs
            Rank = rank,
        };
    }
}
