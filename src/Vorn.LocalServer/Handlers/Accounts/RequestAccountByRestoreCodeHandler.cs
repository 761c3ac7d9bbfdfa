using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Accounts;

internal sealed class RequestAccountByRestoreCodeHandler(PlayerStore players) : IHandler<RequestAccountByRestoreCode, RequestAccountByRestoreCodeResponse>
{
    private const int AccountCodeLength = 8;

    public RequestAccountByRestoreCodeResponse Handle(Player player, RequestAccountByRestoreCode request)
    {
        var code = request.RestoreCode.Trim();
        if (code.Length <= AccountCodeLength
            || players.FindByAccountCode(code[..AccountCodeLength]) is not { } restored
            || restored.RestoreCode?.Matches(code[AccountCodeLength..]) != true)
        {
            return new() { FailReason = FailReasons.Unknown };
        }

        if (restored.AccountName == player.AccountName)
            restored = player; // the one that is saved after the answer

        restored.RestoreCode = null;
        var auth = new AuthInfo { AccountName = restored.AccountName, Password = restored.MakePassword() };
        players.Save(restored);
        return new() { Ok = true, AuthInfo = auth, Nickname = restored.Nickname };
    }
}
