/*
 * Opens a new account for a client that sends no nickname: NewPlayers makes one, TryAdd registers
 * it, and the response carries it back together with the password. The server list is the one
 * CreateAccountHandler gives.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Accounts;

internal sealed class CreateAccountRandomNicknameHandler(NewPlayers newPlayers)
    : IOpenHandler<CreateAccountRandomNickname, CreateAccountRandomNicknameResponse>
{
    public CreateAccountRandomNicknameResponse Handle(CreateAccountRandomNickname request)
    {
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
