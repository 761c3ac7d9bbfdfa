/*
 * Builds a message and an SMTP client for one mail, sends it on the calling thread and disposes of
 * both.
 */
using System.Net;
using System.Net.Mail;
using System.Text;

namespace MorvelUtils.Mailing;

public static class MailSender
{
    /// <summary>Sends one plain-text mail over an encrypted connection. A mail that cannot be sent is only logged.</summary>
    public static void SendMail(
        string hostname, int port, string account, string password, string senderAddress, string senderName,
        IEnumerable<string> receiverList, string subject, string body)
    {
        using var message = new MailMessage
        {
            From = new MailAddress(senderAddress, senderName, Encoding.UTF8),
            Subject = subject,
            SubjectEncoding = Encoding.UTF8,
            Body = body,
            BodyEncoding = Encoding.UTF8,
        };
        // The receivers share the To line, so each one sees the others' addresses.
        foreach (var receiver in receiverList)
            message.To.Add(receiver);

        // Credentials are assigned after UseDefaultCredentials, because setting that property
        // replaces them.
        using var client = new SmtpClient(hostname, port)
        {
            UseDefaultCredentials = false,
            EnableSsl = true,
            DeliveryMethod = SmtpDeliveryMethod.Network,
            Credentials = new NetworkCredential(account, password),
        };
        try
        {
            // Blocks the caller until the server has taken the mail or the attempt has failed.
            client.Send(message);
        }
        catch (Exception error)
        {
            Log.Log.Fatal(error.ToString());
        }
    }
}
