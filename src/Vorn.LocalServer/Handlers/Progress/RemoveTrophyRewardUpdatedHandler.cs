/*
 * Clears the mark that login shows as Updated for one road. Clearing a road without a mark
 * succeeds as well.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Progress;

internal sealed class RemoveTrophyRewardUpdatedHandler : IHandler<RemoveTrophyRewardUpdated, RemoveTrophyRewardUpdatedResponse>
{
    public RemoveTrophyRewardUpdatedResponse Handle(Player player, RemoveTrophyRewardUpdated request)
    {
        player.MarkedRoads.Remove(request.Type);
        return new() { Ok = true };
    }
}
