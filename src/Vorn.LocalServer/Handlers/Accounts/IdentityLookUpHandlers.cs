/*
 * Opens existing accounts for clients that have only a Google, Facebook or Apple identity. Each
 * handler passes its id and token to Identities.TryOpen, which compares the token with the
 * remembered one, makes a new password and saves the player. The answer becomes Ok and the
 * response code.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Accounts;

internal sealed class GetGameAccountFromGoogleAccountHandler(Identities identities)
    : IOpenHandler<GetGameAccountFromGoogleAccount, GetGameAccountFromGoogleAccountResponse>
{
    public GetGameAccountFromGoogleAccountResponse Handle(GetGameAccountFromGoogleAccount request)
    {
        // Not a mere look-up: when it opens, the player has a new password and is saved.
        var answer = identities.TryOpen(IdentityKind.Google, request.GoogleId, request.GoogleToken, out var auth, out var nickname);
        return new()
        {
            Ok = answer == IdentityAnswer.Opened,
            ResponseCode = (GetGameAccountFromGoogleAccountResponseCode)answer,
            AuthInfo = auth,
            Nickname = nickname,
        };
    }
}

internal sealed class GetGameAccountFromFacebookAccountHandler(Identities identities)
    : IOpenHandler<GetGameAccountFromFacebookAccount, GetGameAccountFromFacebookAccountResponse>
{
    public GetGameAccountFromFacebookAccountResponse Handle(GetGameAccountFromFacebookAccount request)
    {
        var answer = identities.TryOpen(IdentityKind.Facebook, request.FacebookId, request.FacebookToken, out var auth, out var nickname);
        // The cast keeps the number: NoAccount is -1, Refused 0 and Opened 1, so a change to
        // IdentityAnswer changes what clients receive.
        return new()
        {
            Ok = answer == IdentityAnswer.Opened,
            ResponseCode = (GetGameAccountFromFacebookAccountResponseCode)answer,
            AuthInfo = auth,
            Nickname = nickname,
        };
    }
}

internal sealed class GetGameAccountFromAppleAccountHandler(Identities identities)
    : IOpenHandler<GetGameAccountFromAppleAccount, GetGameAccountFromAppleAccountResponse>
{
    public GetGameAccountFromAppleAccountResponse Handle(GetGameAccountFromAppleAccount request)
    {
        var answer = identities.TryOpen(IdentityKind.Apple, request.AppleId, request.AppleToken, out var auth, out var nickname);
        // Unless the account was opened, auth is a fresh AuthInfo without account name or password
        // from here.
        return new()
        {
            Ok = answer == IdentityAnswer.Opened,
            ResponseCode = (GetGameAccountFromAppleAccountResponseCode)answer,
            AuthInfo = auth,
            Nickname = nickname,
        };
    }
}
