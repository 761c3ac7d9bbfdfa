using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Progress;

internal sealed class UpdateTrophyRewardUpdatedHandler : IHandler<UpdateTrophyRewardUpdated, UpdateTrophyRewardUpdatedResponse>
{
    public UpdateTrophyRewardUpdatedResponse Handle(Player player, UpdateTrophyRewardUpdated request)
    {
        if (request.Type is < 0 or >= BattlePassTypeForTrophyReward.Max)
            return new() { FailReason = FailReasons.Unknown };

        player.MarkedRoads.Add(request.Type);
        return new() { Ok = true };
    }
}
