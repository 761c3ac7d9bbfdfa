/*
 * Lets a player who has an account add a Google, Facebook or Apple identity to it. The three
 * handlers share the rules of Identities.TryConnect and differ only in the IdentityKind, the
 * request's fields and the result enum. Once connected, the identity opens the account with the
 * same token.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Accounts;

internal sealed class ConnectGoogleAccountHandler(Identities identities) : IHandler<ConnectGoogleAccount, ConnectGoogleAccountResponse>
{
    /// <summary>
    /// An identity that is already tied is refused even when it is tied to this same player.
    /// </summary>
    public ConnectGoogleAccountResponse Handle(Player player, ConnectGoogleAccount request) =>
        identities.TryConnect(player, IdentityKind.Google, request.GoogleId, request.GoogleToken)
            ? new() { Ok = true, Result = CreateGoogleAccountResult.Success }
            : new() { FailReason = FailReasons.AlreadyTaken, Result = CreateGoogleAccountResult.DuplicatedAccount };
}

internal sealed class ConnectFacebookAccountHandler(Identities identities) : IHandler<ConnectFacebookAccount, ConnectFacebookAccountResponse>
{
    /// <summary>
    /// The kind is part of the stored name, so equal ids of two services don't collide.
    /// </summary>
    public ConnectFacebookAccountResponse Handle(Player player, ConnectFacebookAccount request) =>
        identities.TryConnect(player, IdentityKind.Facebook, request.FacebookId, request.FacebookToken)
            ? new() { Ok = true, Result = CreateFacebookAccountResult.Success }
            : new() { FailReason = FailReasons.AlreadyTaken, Result = CreateFacebookAccountResult.DuplicatedAccount };
}

internal sealed class ConnectAppleAccountHandler(Identities identities) : IHandler<ConnectAppleAccount, ConnectAppleAccountResponse>
{
    /// <summary>
    /// False covers an empty id or token as well, and is answered as a duplicate.
    /// </summary>
    public ConnectAppleAccountResponse Handle(Player player, ConnectAppleAccount request) =>
        identities.TryConnect(player, IdentityKind.Apple, request.AppleId, request.AppleToken)
            ? new() { Ok = true, Result = CreateAppleAccountResult.Success }
            : new() { FailReason = FailReasons.AlreadyTaken, Result = CreateAppleAccountResult.DuplicatedAccount };
}
