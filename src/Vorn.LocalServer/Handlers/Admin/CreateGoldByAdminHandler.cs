/*
 * Changes the player's gold by the requested amount, which may be negative, clamps the total to 0
 * through 1,000,000,000 and returns what was stored.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Admin;

internal sealed class CreateGoldByAdminHandler : IHandler<CreateGoldByAdmin, CreateGoldByAdminResponse>, IForAdministrators
{
    public CreateGoldByAdminResponse Handle(Player player, CreateGoldByAdmin request)
    {
        player.Resources.Gold = Amounts.Add(player.Resources.Gold, request.Gold);
        return new() { Ok = true, Gold = player.Resources.Gold };
    }
}
