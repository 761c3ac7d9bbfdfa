/*
 * Changes the player's PvE card count by request.Diff, where a negative value takes cards away
 * down to zero at the lowest, and replies with the new total, not the change.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Admin;

internal sealed class CreatePveCardByAdminHandler : IHandler<CreatePveCardByAdmin, CreatePveCardByAdminResponse>, IForAdministrators
{
    public CreatePveCardByAdminResponse Handle(Player player, CreatePveCardByAdmin request)
    {
        player.Resources.PveCards = Amounts.Add(player.Resources.PveCards, request.Diff);
        return new() { Ok = true, UpdatedPveCard = player.Resources.PveCards };
    }
}
