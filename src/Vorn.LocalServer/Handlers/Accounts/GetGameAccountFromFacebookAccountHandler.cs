/*
 * Finds the account behind a Facebook identity and opens it. Identities.TryOpen gives the account
 * a new password, so each successful call changes the player. Its answer is cast straight to the
 * response code, so the numbers of both enums must agree.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Accounts;

internal sealed class GetGameAccountFromFacebookAccountHandler(Identities identities)
    : IOpenHandler<GetGameAccountFromFacebookAccount, GetGameAccountFromFacebookAccountResponse>
{
    public GetGameAccountFromFacebookAccountResponse Handle(GetGameAccountFromFacebookAccount request)
    {
        var answer = identities.TryOpen(IdentityKind.Facebook, request.FacebookId, request.FacebookToken, out var auth, out var nickname);
        return new()
        {
            Ok = answer == IdentityAnswer.Opened,
            ResponseCode = (GetGameAccountFromFacebookAccountResponseCode)answer,
            AuthInfo = auth,
            Nickname = nickname,
        };
    }
}
