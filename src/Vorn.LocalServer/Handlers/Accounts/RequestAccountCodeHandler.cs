/*
 * Tells players their own account code, read from the Player as it is, with nothing changed or
 * made.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Accounts;

internal sealed class RequestAccountCodeHandler : IHandler<RequestAccountCode, RequestAccountCodeResponse>
{
    public RequestAccountCodeResponse Handle(Player player, RequestAccountCode request) => new() { Ok = true, AccountCode = player.AccountCode };
}
