/*
 * Opens a new account tied to a Google identity. Identities.Create makes the account first and
 * then stores a secret of the token, which later look-ups have to match to open it.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Accounts;

internal sealed class CreateAccountWithGoogleAccountHandler(Identities identities)
    : IOpenHandler<CreateAccountWithGoogleAccount, CreateAccountWithGoogleAccountResponse>
{
    public CreateAccountWithGoogleAccountResponse Handle(CreateAccountWithGoogleAccount request) =>
        identities.Create<CreateAccountWithGoogleAccountResponse>(
            request.CreateAccount, IdentityKind.Google, request.GoogleUid, request.GoogleToken, CreateAccountResult.AlreadyAssociatedGoogleAccount);
}
