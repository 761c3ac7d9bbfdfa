/*
 * Answers three requests about the clan dungeon's ranking: the best clans and players, the
 * player's own clan, and the player alone. The ranks come from ClanDungeon at each request;
 * nothing is kept here.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Ranking;

internal sealed class ClanDungeonRanksHandler(ClanDungeon dungeon) :
    IHandler<LoadHighestClanDungeonRankers, LoadHighestClanDungeonRankersResponse>,
    IHandler<LoadClanDungeonClanRank, LoadClanDungeonClanRankResponse>,
    IHandler<LoadClanDungeonMyRank, LoadClanDungeonMyRankResponse>
{
    /// <summary>
    /// Limits the players only; the clans are asked for without a limit.
    /// </summary>
    private const int Most = 100;

    public LoadHighestClanDungeonRankersResponse Handle(Player player, LoadHighestClanDungeonRankers request) =>
        new() { Ok = true, ClanRecords = dungeon.RankClans(), ClanDungeonUserRecords = dungeon.RankPlayers(Most) };

    /// <summary>
    /// A clan that is not ranked, or a player without one, gets a record with rank -1 instead of
    /// null.
    /// </summary>
    public LoadClanDungeonClanRankResponse Handle(Player player, LoadClanDungeonClanRank request) =>
        new() { Ok = true, ClanRank = dungeon.RankClans().Find(record => record.ClanName == player.ClanName) ?? new() { Rank = -1, ClanName = player.ClanName } };

    public LoadClanDungeonMyRankResponse Handle(Player player, LoadClanDungeonMyRank request) => new() { Ok = true, MyRank = dungeon.Show(player) };
}
