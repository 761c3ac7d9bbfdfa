/*
 * Lists the player's recent games as battle, outcome and time, in the order in which they are
 * stored; no games give an empty list.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Progress;

internal sealed class LoadRecentRecordsHandler : IHandler<LoadRecentRecords, LoadRecentRecordsResponse>
{
    public LoadRecentRecordsResponse Handle(Player player, LoadRecentRecords request) =>
        new() { Ok = true, BattleModels = player.RecentGames.ConvertAll(static game => (game.Battle, game.IsWon, game.PlayedAt)) };
}
