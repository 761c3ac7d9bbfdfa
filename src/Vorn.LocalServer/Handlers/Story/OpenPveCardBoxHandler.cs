/*
 * Trades PvE cards for a box of one fixed kind. The cards are taken first, the box is given next,
 * and the balances are read last, so that they include whatever the box held.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Story;

internal sealed class OpenPveCardBoxHandler(RewardGiver giver) : IHandler<OpenPveCardBox, OpenPveCardBoxResponse>
{
    private const string Box = "PveBox";

    public OpenPveCardBoxResponse Handle(Player player, OpenPveCardBox request)
    {
        // Holding exactly the cost is enough; with fewer cards nothing changes.
        if (player.Resources.PveCards < Consts.PveCardOpenCost)
            return new() { FailReason = FailReasons.NotEnoughCards };

        player.Resources.PveCards -= Consts.PveCardOpenCost;
        var answer = new OpenPveCardBoxResponse { Ok = true };
        giver.GiveBox(player, TemplateContainer<BoxesTemplate>.Find(Box), answer.Rewards);
        (answer.UpdatedCash, answer.UpdatedGold, answer.UpdatedPveCard) = (player.Resources.Cash, player.Resources.Gold, player.Resources.PveCards);
        return answer;
    }
}
