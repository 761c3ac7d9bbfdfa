/*
 * Ties a Google identity to the asking player through Identities.TryConnect, which remembers the
 * token. An empty id or token is answered with DuplicatedAccount too, since TryConnect returns
 * false for both cases.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Accounts;

internal sealed class ConnectGoogleAccountHandler(Identities identities) : IHandler<ConnectGoogleAccount, ConnectGoogleAccountResponse>
{
    public ConnectGoogleAccountResponse Handle(Player player, ConnectGoogleAccount request) =>
        identities.TryConnect(player, IdentityKind.Google, request.GoogleId, request.GoogleToken)
            ? new() { Ok = true, Result = CreateGoogleAccountResult.Success }
            : new() { FailReason = FailReasons.AlreadyTaken, Result = CreateGoogleAccountResult.DuplicatedAccount };
}
