/*
 * Gives an account back to whoever has its restore code, which is the account code followed by a
 * secret. Guesses counts wrong codes per asking account. A right code is used up and answered with
 * a new password.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Accounts;

internal sealed class RequestAccountByRestoreCodeHandler(PlayerStore players, Guesses guesses)
    : IHandler<RequestAccountByRestoreCode, RequestAccountByRestoreCodeResponse>
{
    private const int AccountCodeLength = 8;

    public RequestAccountByRestoreCodeResponse Handle(Player player, RequestAccountByRestoreCode request)
    {
        var guesser = "restore/" + player.AccountName;
        if (!guesses.MayTry(guesser))
            return new() { FailReason = FailReasons.TryLater };

        // Separators and case don't matter: "abcd-1234 xy9" becomes "ABCD1234XY9", is looked up as
        // "ABCD1234" and compared as "xy9".
        var code = string.Concat(request.RestoreCode.Where(char.IsAsciiLetterOrDigit)).ToUpperInvariant();
        // More than eight characters, so that something is left for the secret.
        if (code.Length <= AccountCodeLength
            || players.FindByAccountCode(code[..AccountCodeLength]) is not { } restored
            || restored.RestoreCode?.Matches(code[AccountCodeLength..].ToLowerInvariant()) != true)
        {
            guesses.AddWrong(guesser);
            return new() { FailReason = FailReasons.WrongRestoreCode };
        }

        if (restored.AccountName == player.AccountName)
            restored = player; // the one that is saved after the answer

        // Cleared before the save, so the code works once.
        restored.RestoreCode = null;
        var auth = new AuthInfo { AccountName = restored.AccountName, Password = restored.MakePassword() };
        players.Save(restored);
        return new() { Ok = true, AuthInfo = auth, Nickname = restored.Nickname };
    }
}
