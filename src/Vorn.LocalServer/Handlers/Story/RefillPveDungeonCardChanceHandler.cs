/*
 * Sells one more dungeon card chance for gems, at a price and with a counter separate from those
 * of PveCardChance.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Story;

internal sealed class RefillPveDungeonCardChanceHandler : IHandler<RefillPveDungeonCardChance, RefillPveDungeonCardChanceResponse>
{
    public RefillPveDungeonCardChanceResponse Handle(Player player, RefillPveDungeonCardChance request)
    {
        // Checked before anything is taken, so the balance cannot fall below zero and a refusal
        // leaves both values alone.
        if (player.Resources.Cash < Consts.PveDungeonCardRefillCost)
            return new() { FailReason = FailReasons.NotEnoughGems };

        player.Resources.Cash -= Consts.PveDungeonCardRefillCost;
        player.Resources.PveDungeonCardChance++;
        return new() { Ok = true, PveDungeonCardChance = player.Resources.PveDungeonCardChance, CurrentCash = player.Resources.Cash };
    }
}
