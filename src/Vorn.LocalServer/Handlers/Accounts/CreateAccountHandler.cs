/*
 * Opens a new account under the names the client chose and hands back the password made for it.
 * NewPlayers.TryAdd decides the result; the list of match servers goes out whatever that result
 * is.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Accounts;

internal sealed class CreateAccountHandler(NewPlayers newPlayers) : IOpenHandler<CreateAccount, CreateAccountResponse>
{
    /// <summary>One machine is one region.</summary>
    public static List<(Regions Region, string Address)> AllMatchServers => [(Regions.Korea, ServerAddresses.Ip)];

    public CreateAccountResponse Handle(CreateAccount request) => new()
    {
        Result = newPlayers.TryAdd(request.AccountName, request.Nickname, out var password),
        Password = password,
        AllMatchServers = AllMatchServers,
    };
}
