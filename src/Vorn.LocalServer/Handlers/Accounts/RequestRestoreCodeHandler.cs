/*
 * Gives players a restore code for their own account; Player.MakeRestoreCode makes it and the
 * response passes it on.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Accounts;

internal sealed class RequestRestoreCodeHandler : IHandler<RequestRestoreCode, RequestRestoreCodeResponse>
{
    public RequestRestoreCodeResponse Handle(Player player, RequestRestoreCode request) => new() { Ok = true, RestoreCode = player.MakeRestoreCode() };
}
