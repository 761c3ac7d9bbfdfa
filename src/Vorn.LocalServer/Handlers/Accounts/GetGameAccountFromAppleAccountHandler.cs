/*
 * Finds the account behind an Apple identity and opens it. Identities.TryOpen gives the account a
 * new password, so each successful call changes the player. Its answer is cast to the response
 * code, so the numbers of both enums must agree.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Accounts;

internal sealed class GetGameAccountFromAppleAccountHandler(Identities identities)
    : IOpenHandler<GetGameAccountFromAppleAccount, GetGameAccountFromAppleAccountResponse>
{
    public GetGameAccountFromAppleAccountResponse Handle(GetGameAccountFromAppleAccount request)
    {
        var answer = identities.TryOpen(IdentityKind.Apple, request.AppleId, request.AppleToken, out var auth, out var nickname);
        return new()
        {
            Ok = answer == IdentityAnswer.Opened,
            ResponseCode = (GetGameAccountFromAppleAccountResponseCode)answer,
            AuthInfo = auth,
            Nickname = nickname,
        };
    }
}
