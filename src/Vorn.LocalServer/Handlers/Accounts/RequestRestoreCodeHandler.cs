using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Accounts;

/// <summary>A new code each time: like a password, it is known to its owner only.</summary>
internal sealed class RequestRestoreCodeHandler : IHandler<RequestRestoreCode, RequestRestoreCodeResponse>
{
    public RequestRestoreCodeResponse Handle(Player player, RequestRestoreCode request)
    {
        player.RestoreCode = Secret.Make(out var code);
        return new() { Ok = true, RestoreCode = player.AccountCode + code };
    }
}
