/*
 * Adds the requested change to the player's cash through Amounts.Add, which keeps the total
 * between 0 and 1,000,000,000, and answers with the stored total.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Admin;

internal sealed class CreateCashByAdminHandler : IHandler<CreateCashByAdmin, CreateCashByAdminResponse>, IForAdministrators
{
    public CreateCashByAdminResponse Handle(Player player, CreateCashByAdmin request)
    {
        player.Resources.Cash = Amounts.Add(player.Resources.Cash, request.Cash);
        return new() { Ok = true, Cash = player.Resources.Cash };
    }
}
