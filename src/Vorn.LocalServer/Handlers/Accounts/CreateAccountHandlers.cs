/*
 * Opens new accounts in five ways: with a chosen nickname, with a made-up one, or tied to a
 * Google, Facebook or Apple identity. The first two go straight to NewPlayers.TryAdd; the others
 * go through Identities.Create, which calls TryAdd itself and remembers the identity only on
 * Success. The server list of CreateAccountHandler is shared by the random-nickname handler and
 * Identities.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Accounts;

internal sealed class CreateAccountHandler(NewPlayers newPlayers) : IOpenHandler<CreateAccount, CreateAccountResponse>
{
    /// <summary>One machine is one region.</summary>
    public static List<(Regions Region, string Address)> AllMatchServers => [(Regions.Korea, ServerAddresses.Ip)];

    /// <summary>
    /// Initializers run in the order written, so Result has to stay above Password: TryAdd is what
    /// fills the password.
    /// </summary>
    public CreateAccountResponse Handle(CreateAccount request) => new()
    {
        Result = newPlayers.TryAdd(request.AccountName, request.Nickname, out var password),
        Password = password,
        AllMatchServers = AllMatchServers,
    };
}

internal sealed class CreateAccountRandomNicknameHandler(NewPlayers newPlayers)
    : IOpenHandler<CreateAccountRandomNickname, CreateAccountRandomNicknameResponse>
{
    public CreateAccountRandomNicknameResponse Handle(CreateAccountRandomNickname request)
    {
        // Kept in a variable because the client has to learn the very name that TryAdd was given.
        var nickname = newPlayers.MakeNickname();
        return new()
        {
            Result = newPlayers.TryAdd(request.AccountName, nickname, out var password),
            Password = password,
            Nickname = nickname,
            AllMatchServers = CreateAccountHandler.AllMatchServers,
        };
    }
}

internal sealed class CreateAccountWithGoogleAccountHandler(Identities identities)
    : IOpenHandler<CreateAccountWithGoogleAccount, CreateAccountWithGoogleAccountResponse>
{
    /// <summary>
    /// Create refuses an empty id or token first, then an identity already stored, and only then
    /// adds the player.
    /// </summary>
    public CreateAccountWithGoogleAccountResponse Handle(CreateAccountWithGoogleAccount request) =>
        identities.Create<CreateAccountWithGoogleAccountResponse>(
            request.CreateAccount, IdentityKind.Google, request.GoogleUid, request.GoogleToken, CreateAccountResult.AlreadyAssociatedGoogleAccount);
}

internal sealed class CreateAccountWithFacebookAccountHandler(Identities identities)
    : IOpenHandler<CreateAccountWithFacebookAccount, CreateAccountWithFacebookAccountResponse>
{
    /// <summary>
    /// The last argument is the result for a Facebook identity that already has an account.
    /// </summary>
    public CreateAccountWithFacebookAccountResponse Handle(CreateAccountWithFacebookAccount request) =>
        identities.Create<CreateAccountWithFacebookAccountResponse>(
            request.CreateAccount, IdentityKind.Facebook, request.FacebookUid, request.FacebookToken, CreateAccountResult.AlreadyAssociatedFacebookAccount);
}

internal sealed class CreateAccountWithAppleAccountHandler(Identities identities)
    : IOpenHandler<CreateAccountWithAppleAccount, CreateAccountWithAppleAccountResponse>
{
    /// <summary>
    /// Account and nickname come from the nested CreateAccount request, the identity from the outer
    /// one.
    /// </summary>
    public CreateAccountWithAppleAccountResponse Handle(CreateAccountWithAppleAccount request) =>
        identities.Create<CreateAccountWithAppleAccountResponse>(
            request.CreateAccount, IdentityKind.Apple, request.AppleId, request.AppleToken, CreateAccountResult.AlreadyAssociatedAppleAccount);
}
