/*
 * Calls MailSender.SendMail with an empty host, which must end in one fatal line in the log and no
 * exception, and with a receiver that is no address, which must throw at the caller.
 */
using MorvelUtils.Log;
using MorvelUtils.Mailing;

namespace MorvelUtils.Tests;

public class MailSenderTests
{
    [Fact]
    public void A_mail_that_cannot_be_sent_is_only_logged_but_its_receivers_must_be_addresses()
    {
        using var log = LogCapture.Start();

        Send(hostname: "", "operator@example.org");
        Assert.Equal(LogLevel.Fatal, Assert.Single(log.Lines).Level);
        Assert.Throws<FormatException>(() => Send("mail.example.org", "nobody"));

        static void Send(string hostname, string receiver) =>
            MailSender.SendMail(hostname, 587, "account", "password", "server@example.org", "Server", [receiver], "subject", "body");
    }
}
