/*
 * Opens a new account tied to an Apple identity. Identities.Create does the work and stores the
 * identity only when the account was added, so a failed attempt leaves the identity free.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Accounts;

internal sealed class CreateAccountWithAppleAccountHandler(Identities identities)
    : IOpenHandler<CreateAccountWithAppleAccount, CreateAccountWithAppleAccountResponse>
{
    public CreateAccountWithAppleAccountResponse Handle(CreateAccountWithAppleAccount request) =>
        identities.Create<CreateAccountWithAppleAccountResponse>(
            request.CreateAccount, IdentityKind.Apple, request.AppleId, request.AppleToken, CreateAccountResult.AlreadyAssociatedAppleAccount);
}
