/*
 * Makes restore codes and trades them for access to an account. A code is the account code
 * followed by a secret; the player keeps only a Secret to match against. Redeeming splits the
 * code, finds the account by the first part, checks the second, and answers with a new password.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Accounts;

/// <summary>A new code each time: like a password, it is known to its owner only.</summary>
internal sealed class RequestRestoreCodeHandler : IHandler<RequestRestoreCode, RequestRestoreCodeResponse>
{
    public RequestRestoreCodeResponse Handle(Player player, RequestRestoreCode request)
    {
        // Replaces the Secret of an earlier code, which stops working.
        player.RestoreCode = Secret.Make(out var code);
        return new() { Ok = true, RestoreCode = player.AccountCode + code };
    }
}

internal sealed class RequestAccountByRestoreCodeHandler(PlayerStore players) : IHandler<RequestAccountByRestoreCode, RequestAccountByRestoreCodeResponse>
{
    private const int AccountCodeLength = 8;

    public RequestAccountByRestoreCodeResponse Handle(Player player, RequestAccountByRestoreCode request)
    {
        var code = request.RestoreCode.Trim();
        // With eight characters or fewer no secret is left, and the slices below rely on this
        // check coming first. An account with no open code fails as well, since null is not true.
        if (code.Length <= AccountCodeLength
            || players.FindByAccountCode(code[..AccountCodeLength]) is not { } restored
            || restored.RestoreCode?.Matches(code[AccountCodeLength..]) != true)
        {
            return new() { FailReason = FailReasons.Unknown };
        }

        if (restored.AccountName == player.AccountName)
            restored = player; // the one that is saved after the answer

        // A code is good for one use.
        restored.RestoreCode = null;
        var auth = new AuthInfo { AccountName = restored.AccountName, Password = restored.MakePassword() };
        players.Save(restored);
        return new() { Ok = true, AuthInfo = auth, Nickname = restored.Nickname };
    }
}

internal sealed class RequestAccountCodeHandler : IHandler<RequestAccountCode, RequestAccountCodeResponse>
{
    /// <summary>
    /// The same code that restore codes begin with.
    /// </summary>
    public RequestAccountCodeResponse Handle(Player player, RequestAccountCode request) => new() { Ok = true, AccountCode = player.AccountCode };
}
