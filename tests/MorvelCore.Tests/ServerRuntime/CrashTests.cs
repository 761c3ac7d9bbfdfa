/*
 * Starts CrashProgram through dotnet and judges the crash by the exit code, the standard error,
 * the dumps and the mail. Both tests go through Crash, which gives the child the temporary folder
 * as its working directory, so that its dumps can be found there and go with the folder in
 * Dispose. For the mail, ReceiveMail plays the server inside the test process and must be
 * listening before the child starts, because the child is told its port.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using PoolTask = System.Threading.Tasks.Task;

namespace MorvelCore.Tests.ServerRuntime;

/// <summary>A crash ends its process, so each runs in a process of its own: see <see cref="CrashProgram"/>.</summary>
public sealed class CrashTests : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("crash");

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public async PoolTask The_first_of_many_crashes_is_logged_dumped_and_mailed_and_ends_the_server()
    {
        // Port 0 lets the system pick a free port, which is read back from LocalEndpoint below.
        using var mailServer = new TcpListener(IPAddress.Loopback, 0);
        mailServer.Start();
        // Not awaited yet: the server has to answer while the child is still running.
        var mail = ReceiveMail(mailServer);

        var (exitCode, log) = await Crash("together", ((IPEndPoint)mailServer.LocalEndpoint).Port);

        // Some systems keep just eight bits of an exit code, so both sides are cut to a byte: -2
        // becomes 254.
        Assert.Equal(unchecked((byte)-2), (byte)exitCode);
        // The log goes two inner errors deep and leaves out the third, while the mail below has
        // all three.
        Assert.Contains("InnerException Info : 2", log);
        Assert.DoesNotContain("InnerException Info : 3", log);
        Assert.DoesNotContain(CrashProgram.MailPassword, log);
        // Four threads crash together, yet exactly one dump of more than a million bytes may be
        // there.
        Assert.Single(folder.GetFiles("minidump*.dmp"), dump => dump.Length > 1_000_000);

        var text = await mail;
        Assert.Contains("RCPT TO:<operator@example.org>", text);
        Assert.Contains("Exception Occured : outer", text);
        // Split gives one piece more than there are separators: three inner errors make four
        // pieces.
        Assert.Equal(3, text.Split("Inner Exception : ").Length - 1);
    }

    [Theory]
    [InlineData("unobserved")]
    [InlineData("first chance")]
    public async PoolTask An_error_that_nobody_hands_over_ends_the_server_too(string way)
    {
        var (exitCode, log) = await Crash(way, mailPort: 0);
        Assert.Equal(unchecked((byte)-2), (byte)exitCode);
        Assert.Contains("no crash mail", log);
    }

    /// <summary>
    /// Standard error is read to its end before the wait for the exit, as a child with a full pipe
    /// would block and never end. The limit of 60 seconds covers both and outlasts the 30 seconds
    /// that CrashProgram waits when nothing ends it.
    /// </summary>
    private async Task<(int ExitCode, string Log)> Crash(string way, int mailPort)
    {
        using var process = Process.Start(new ProcessStartInfo("dotnet")
        {
            ArgumentList = { typeof(CrashProgram).Assembly.Location, way, mailPort.ToString() },
            WorkingDirectory = folder.FullName,
            RedirectStandardError = true,
            Environment = { ["CRASH_MAIL_PASSWORD"] = CrashProgram.MailPassword },
        })!;
        using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(60));
        try
        {
            var log = await process.StandardError.ReadToEndAsync(limit.Token);
            await process.WaitForExitAsync(limit.Token);
            return (process.ExitCode, log);
        }
        finally
        {
            // Matters when the limit has run out or reading failed; a process that has already
            // ended is left as it is.
            process.Kill();
        }
    }

    /// <summary>As much of a mail server as one mail needs. Answers with the conversation, the body decoded.</summary>
    private static async Task<string> ReceiveMail(TcpListener server)
    {
        using var client = await server.AcceptTcpClientAsync();
        // Say and ReadLine capture this variable, not its first value, so the assignment under
        // STARTTLS moves them both to the encrypted stream.
        Stream stream = client.GetStream();
        var mail = new StringBuilder();
        await Say("220 ready");
        while (await ReadLine() is { } line)
        {
            mail.AppendLine(line);
            switch (line.Split(' ')[0].ToUpperInvariant())
            {
                case "EHLO":
                    // The hyphen in 250- announces a further line. STARTTLS is offered on the
                    // plain stream alone; the client greets again once it is encrypted.
                    await Say(stream is SslStream ? "250 AUTH LOGIN" : "250-AUTH LOGIN\r\n250 STARTTLS");
                    break;
                case "STARTTLS":
                    // This answer must leave unencrypted, before the handshake takes over the
                    // connection.
                    await Say("220 go ahead");
                    var secure = new SslStream(stream);
                    await secure.AuthenticateAsServerAsync(MakeCertificate());
                    stream = secure;
                    break;
                case "AUTH":
                    await Say("334 UGFzc3dvcmQ6");
                    // A wrong password fails inside the mail task, so the test sees it when it
                    // awaits the mail.
                    Assert.Equal(CrashProgram.MailPassword, Encoding.UTF8.GetString(Convert.FromBase64String((await ReadLine())!)));
                    await Say("235 welcome");
                    break;
                case "DATA":
                    await Say("354 go on");
                    while (await ReadLine() is { Length: > 0 })
                    {
                        // The headers end with an empty line.
                    }

                    var body = new StringBuilder();
                    // Base64 is broken into lines, so the pieces are joined without breaks and
                    // decoded as a whole. A single dot, or the end of the stream, closes the body.
                    while (await ReadLine() is { } part and not ".")
                        body.Append(part);
                    mail.Append(Encoding.UTF8.GetString(Convert.FromBase64String(body.ToString())));
                    await Say("250 taken");
                    return mail.ToString();
                default:
                    await Say("250 fine");
                    break;
            }
        }

        return mail.ToString();

        PoolTask Say(string answer) => stream.WriteAsync(Encoding.ASCII.GetBytes(answer + "\r\n")).AsTask();

        // Reads one byte at a time so that nothing behind the line is swallowed: after STARTTLS
        // the next bytes belong to the handshake. At the end of the stream it answers null and
        // drops an unfinished line.
        async Task<string?> ReadLine()
        {
            var line = new StringBuilder();
            var one = new byte[1];
            while (await stream.ReadAsync(one) == 1)
            {
                if (one[0] == '\n')
                    return line.ToString().TrimEnd('\r');
                line.Append((char)one[0]);
            }

            return null;
        }
    }

    /// <summary>
    /// Makes a fresh self-signed certificate, valid from a day ago until tomorrow, which leaves
    /// room for clocks that differ a little. The child takes it because its validation callback
    /// always says yes.
    /// </summary>
    private static X509Certificate2 MakeCertificate()
    {
        using var key = RSA.Create(2048);
        var request = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1);
        return request.CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddDays(1));
    }
}
