/*
 * Tells whether a nickname belongs to somebody by looking it up in PlayerStore; the asking player
 * has no influence on the answer, and no match gives Unknown.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Accounts;

internal sealed class CheckUserExistsHandler(PlayerStore players) : IHandler<CheckUserExists, CheckUserExistsResponse>
{
    public CheckUserExistsResponse Handle(Player player, CheckUserExists request) =>
        players.FindByNickname(request.UserNickname) is null ? new() { FailReason = FailReasons.Unknown } : new() { Ok = true };
}
