/*
 * Restores an account from a code, and opens a mail to the support with the details of account,
 * game and device already in it. OpenSupport chooses between mail and web page; for a mail,
 * TrySendQuestionEmail first gets an account code from the server and SendQuestionEmail then
 * builds the mailto address. The restoring half replaces the local account through TakeAccount, as
 * switching by a linked identity does.
 */
using System.Text;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.UI;
using Vorn.Engine.Platform;

namespace Vorn.Client;

/// <summary>What the player and the support do together.</summary>
public static partial class SetupControl
{
    private const string Line = "--------------------------------------";
    /// <summary>
    /// Printable characters that EscapeURL encodes all the same. Letters, digits and signs such as
    /// '-', '.' and '_' are not among them and pass as they are.
    /// </summary>
    private const string Escaped = "@&;:<>=?\"'/\\!#%+$,{}|^[]`";

    /// <summary>The code comes from the support, and opens the account on this computer.</summary>
    /// <param name="onRefused">After the player has read why.</param>
    public static async void RestroeAccountAsync(string restoreCode, Action? onComplete, Action? onRefused = null)
    {
        // Without an answer the local account stays untouched and onComplete isn't called.
        if (await Servers.Ask(new RequestAccountByRestoreCode(restoreCode), refused => Prompts.TellRefusal("[SetupControl] RestroeAccountAsync() request : ", refused, onRefused)) is not { } answer)
            return;

        // Replaced and saved before onComplete, which may load a scene that needs the new account.
        TakeAccount(answer.AuthInfo, answer.Nickname);
        onComplete?.Invoke();
    }

    /// <summary>
    /// A missing or empty address leads to the support page instead. Both languages write to the
    /// same address; the subject alone differs.
    /// </summary>
    public static void OpenSupport() => _ = Constants.SupportMail is { Length: > 0 } address
        ? TrySendQuestionEmail(address, "보른 문의", address, "Vorn: a question")
        : InitControl.OpenPageAsync("support");

    public static async Task TrySendQuestionEmail(string koreanQuestionEmail, string koreanSubject, string globalQuestionEmail, string globalSubject)
    {
        // The support finds the account by this code, so no mail is opened without it. The handler
        // for a refusal does nothing.
        if (await Servers.Ask(new RequestAccountCode(), static _ => { }) is not { } answer)
            return;

        if (ApplicationManager.Language == LanguageType.Korean)
            SendQuestionEmail(answer.AccountCode, koreanQuestionEmail, koreanSubject);
        else
            SendQuestionEmail(answer.AccountCode, globalQuestionEmail, globalSubject);
    }

    /// <summary>What helps to find the fault stands first, and the player writes below.</summary>
    public static void SendQuestionEmail(string accountCode, string mailTo, string subject)
    {
        var version = WebServerClientModule.MakeAppVersion();
        // The two empty strings at the end leave a blank line under the details, where the player
        // can start to write.
        var body = string.Join("\r\n",
            Line, "Please Do Not Modify This", $"Server: {User.UserResourceData.Region}", $"ID: {accountCode}", $"Name: {Account.NickName}",
            $"Version: {version.Big}.{version.Middle}.{version.Small}", $"Language: {ApplicationManager.Language}", $"Device: {Device.Current.Model}",
            $"OS: {Device.Current.OperatingSystem}", $"TimeZone: {Device.Current.TimeZoneName}", Line, "", "");
        // If no mail program opens, the player is told the address and the code, to write from
        // elsewhere.
        if (!Device.Current.OpenUrl($"mailto:{mailTo}?subject={EscapeURL(subject)}&body={EscapeURL(body)}"))
            Prompts.Tell(StringsHelper.GetMessage(StringsHelper.Message.SupportWithoutMail, mailTo, accountCode));
    }

    /// <summary>Mail programs take a plus for a plus, so a blank must not become one.</summary>
    public static string EscapeURL(string text)
    {
        var escaped = new StringBuilder();
        // Works on UTF-8 bytes, so one letter can become several codes: "é" gives %c3%a9.
        foreach (var letter in Encoding.UTF8.GetBytes(text))
        {
            // The range starts above 32, so a blank is encoded: "a b" becomes "a%20b".
            if (letter is > 32 and <= 126 && !Escaped.Contains((char)letter))
                escaped.Append((char)letter);
            else
                escaped.Append('%').Append(letter.ToString("x2"));
        }

        return escaped.ToString();
    }
}
