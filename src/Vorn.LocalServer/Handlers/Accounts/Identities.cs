using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Storage;

namespace Vorn.LocalServer.Handlers.Accounts;

/// <summary>
/// Accounts behind sign-in identities. No sign-in service can be asked from here, so the first token of an identity is
/// remembered, and only who has it again is taken for the same person.
/// </summary>
internal sealed class Identities(PlayerStore players, NewPlayers newPlayers, DocumentStore documents)
{
    public T Create<T>(CreateAccount request, IdentityKind kind, string id, string token, CreateAccountResult alreadyAssociated)
        where T : CreateAccountResponse, new()
    {
        if (id.Length == 0 || token.Length == 0)
            return new() { Result = CreateAccountResult.InvalidRequest };
        if (documents.Exists(NameOf(kind, id)))
            return new() { Result = alreadyAssociated };

        var result = newPlayers.TryAdd(request.AccountName, request.Nickname, out var password);
        if (result == CreateAccountResult.Success)
            documents.Save(NameOf(kind, id), new Identity(Secret.Of(token), request.AccountName));
        return new() { Result = result, Password = password, AllMatchServers = CreateAccountHandler.AllMatchServers };
    }

    /// <summary>The account opens with a new password: the old ones are not known here.</summary>
    public IdentityAnswer TryOpen(IdentityKind kind, string id, string token, out AuthInfo auth, out string nickname)
    {
        (auth, nickname) = (new AuthInfo(), "");
        if (id.Length == 0 || token.Length == 0)
            return IdentityAnswer.Refused;
        if (documents.Find<Identity>(NameOf(kind, id)) is not var (known, accountName))
            return IdentityAnswer.NoAccount;
        if (!known.Matches(token) || players.Find(accountName) is not { } player)
            return IdentityAnswer.Refused;

        auth = new AuthInfo { AccountName = accountName, Password = player.MakePassword() };
        nickname = player.Nickname;
        players.Save(player);
        return IdentityAnswer.Opened;
    }

    /// <summary>False when the identity belongs to an account already.</summary>
    public bool TryConnect(Player player, IdentityKind kind, string id, string token)
    {
        if (id.Length == 0 || token.Length == 0 || documents.Exists(NameOf(kind, id)))
            return false;

        documents.Save(NameOf(kind, id), new Identity(Secret.Of(token), player.AccountName));
        return true;
    }

    private static string NameOf(IdentityKind kind, string id) => $"identity/{kind}/{id}";

    /// <param name="Token">Proves that it is the same person.</param>
    private sealed record Identity(Secret Token, string AccountName);
}
