/*
 * Keeps the region a client names in the player's resources, once it has passed a range check.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Session;

internal sealed class RegisterRecommendedServerRegionHandler : IHandler<RegisterRecommendedServerRegion, RegisterRecommendedServerRegionResponse>
{
    public RegisterRecommendedServerRegionResponse Handle(Player player, RegisterRecommendedServerRegion request)
    {
        // Regions.Max itself is refused: valid regions run from 0 to Max - 1.
        if (request.Region is < 0 or >= Regions.Max)
            return new() { FailReason = FailReasons.Unknown };

        player.Resources.Region = request.Region;
        return new() { Ok = true };
    }
}
