/*
 * Ties a Facebook identity to the asking player through Identities.TryConnect, which remembers the
 * token for later look-ups. An empty id or token is answered with DuplicatedAccount too, since
 * TryConnect returns false for both cases.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Accounts;

internal sealed class ConnectFacebookAccountHandler(Identities identities) : IHandler<ConnectFacebookAccount, ConnectFacebookAccountResponse>
{
    public ConnectFacebookAccountResponse Handle(Player player, ConnectFacebookAccount request) =>
        identities.TryConnect(player, IdentityKind.Facebook, request.FacebookId, request.FacebookToken)
            ? new() { Ok = true, Result = CreateFacebookAccountResult.Success }
            : new() { FailReason = FailReasons.AlreadyTaken, Result = CreateFacebookAccountResult.DuplicatedAccount };
}
