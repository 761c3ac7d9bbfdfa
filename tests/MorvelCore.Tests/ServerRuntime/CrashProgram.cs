/*
 * Runs as the child process of CrashTests: it accepts any certificate, arms ExceptionHandler, then
 * fails in the way that the first argument picks. Behind the switch it waits and returns 0, so an
 * exit code of 0 tells the tests that no crash ended it.
 */
using System.Net;
using MorvelCore.Config;
using MorvelCore.ExceptionHelpers;
using PoolTask = System.Threading.Tasks.Task;

namespace MorvelCore.Tests.ServerRuntime;

/// <summary>A server that crashes in the way its first argument names. The second is the port of its mail server.</summary>
internal static class CrashProgram
{
    public const string MailPassword = "correct horse";

    private static async Task<int> Main(string[] args)
    {
#pragma warning disable SYSLIB0014, CA5359 // the mail client asks no other place whether it may trust a certificate
        ServicePointManager.ServerCertificateValidationCallback = static (_, _, _, _) => true;
#pragma warning restore SYSLIB0014, CA5359
        var port = int.Parse(args[1]);
        // Port 0 stands for having no mail server: the handler then gets null instead of a mail
        // configuration.
        ExceptionHandler.Initialize(
            ["operator@example.org"], crashUnobservedTaskException: true,
            port == 0 ? null : new MailConfig { Host = "127.0.0.1", Port = port, AccountName = "server", SenderAddress = "server@example.org" });

        switch (args[0])
        {
            case "together":
                // Four pool threads crash at about the same time with the same chain of one outer
                // and three inner errors.
                var failures = Enumerable.Range(0, 4).Select(_ => PoolTask.Run(() => ExceptionHandler.Crash(
                    new FormatException("outer", new FormatException("1", new FormatException("2", new FormatException("3")))))));
                await PoolTask.WhenAll(failures);
                break;
            case "unobserved":
                DropFailure();
                // An unobserved failure is reported by the finalizer of its task, so a collection
                // is forced here and waited for.
                GC.Collect();
                GC.WaitForPendingFinalizers();
                break;
            case "first chance":
                try
                {
                    Fail();
                }
                catch (FormatException)
                {
                    return 0; // hidden by a handler further out, which the crash must forestall
                }

                break;
        }

        await PoolTask.Delay(TimeSpan.FromSeconds(30));
        return 0;
    }

    /// <summary>
    /// The continuation waits for the failure without reading it, so Wait does not throw and the
    /// error stays unobserved. A method of its own leaves no local in Main that could keep the task
    /// alive.
    /// </summary>
    private static void DropFailure() => PoolTask.Run(() => throw new FormatException("nobody looks")).ContinueWith(_ => { }).Wait();

    private static void Fail() => throw new FormatException("raised in a method without a handler");
}
