/*
 * Ties an Apple identity to the asking player through Identities.TryConnect, which remembers the
 * token. An empty id or token is answered with DuplicatedAccount too, since TryConnect returns
 * false for both cases.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Accounts;

internal sealed class ConnectAppleAccountHandler(Identities identities) : IHandler<ConnectAppleAccount, ConnectAppleAccountResponse>
{
    public ConnectAppleAccountResponse Handle(Player player, ConnectAppleAccount request) =>
        identities.TryConnect(player, IdentityKind.Apple, request.AppleId, request.AppleToken)
            ? new() { Ok = true, Result = CreateAppleAccountResult.Success }
            : new() { FailReason = FailReasons.AlreadyTaken, Result = CreateAppleAccountResult.DuplicatedAccount };
}
