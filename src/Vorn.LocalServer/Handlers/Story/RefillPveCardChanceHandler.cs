/*
 * Sells one more card chance for gems and answers with the new count and the gems left.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Story;

internal sealed class RefillPveCardChanceHandler : IHandler<RefillPveCardChance, RefillPveCardChanceResponse>
{
    public RefillPveCardChanceResponse Handle(Player player, RefillPveCardChance request)
    {
        // A balance equal to the price is enough and drops to 0; a refusal leaves gems and chances
        // as they were.
        if (player.Resources.Cash < Consts.PveCardRefillCost)
            return new() { FailReason = FailReasons.NotEnoughGems };

        player.Resources.Cash -= Consts.PveCardRefillCost;
        player.Resources.PveCardChance++;
        return new() { Ok = true, PveCardChance = player.Resources.PveCardChance, CurrentCash = player.Resources.Cash };
    }
}
