/*
 * Opens a new account tied to a Facebook identity. Identities.Create refuses an identity that is
 * already stored before it adds a player, so no second account comes from the same Facebook id.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Accounts;

internal sealed class CreateAccountWithFacebookAccountHandler(Identities identities)
    : IOpenHandler<CreateAccountWithFacebookAccount, CreateAccountWithFacebookAccountResponse>
{
    public CreateAccountWithFacebookAccountResponse Handle(CreateAccountWithFacebookAccount request) =>
        identities.Create<CreateAccountWithFacebookAccountResponse>(
            request.CreateAccount, IdentityKind.Facebook, request.FacebookUid, request.FacebookToken, CreateAccountResult.AlreadyAssociatedFacebookAccount);
}
