/*
 * Finds the account behind a Google identity and opens it. Identities.TryOpen gives the account a
 * new password, so each successful call changes the player. Its answer is cast to the response
 * code, so the numbers of both enums must agree.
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
