/*
 * Moves the player's trophy points by the requested increment, held between zero and
 * MaxTrophyPoint, and raises the highest mark when the new value passes it.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Admin;

internal sealed class ModifyTrophyPointByAdminHandler : IHandler<ModifyTrophyPointByAdmin, ModifyTrophyPointByAdminResponse>, IForAdministrators
{
    public ModifyTrophyPointByAdminResponse Handle(Player player, ModifyTrophyPointByAdmin request)
    {
        var points = Math.Min(Amounts.Add(player.Resources.TrophyPoint, request.Inc), Consts.MaxTrophyPoint);
        player.Resources.TrophyPoint = points;
        // A decrease leaves the record as it was.
        player.Resources.HighestTrophyPoint = Math.Max(player.Resources.HighestTrophyPoint, points);
        return new() { Ok = true, TrophyPoint = points };
    }
}
