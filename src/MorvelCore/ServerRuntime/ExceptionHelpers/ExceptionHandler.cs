/*
 * Turns an error in a server process into one crash report and an exit. Initialize stores the
 * settings and then subscribes three event handlers, which pass errors on to HandleException;
 * Crash leads there too. The first thread through the guard writes the log, the dump and the mail
 * and then exits, while other threads that fail sleep until the process is gone. Connection
 * timeouts are only logged, and the settings decide whether an unobserved task error is fatal. The
 * settings are static, so no mail can go out before Initialize has run.
 */
using System.Diagnostics;
using System.Globalization;
using System.Net;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;
using System.Text;
using MorvelCore.Config;
using MorvelUtils.Log;
using MorvelUtils.Mailing;

namespace MorvelCore.ExceptionHelpers;

/// <summary>
/// An unexpected error leaves a server in a state that nobody has thought of, so the first one ends it: logged in
/// full, with a memory dump and a mail to the operators. <see cref="Initialize"/> belongs into server programs only;
/// it also watches for errors that nobody hands over.
/// </summary>
public static class ExceptionHandler
{
    public const int ExitCode = -2;

    private const int MaxInnerErrors = 20;
    private const string ConnectionTimedOut =
        "A connection attempt failed because the connected party did not properly respond after a period of time";
    private const string RequestAborted = "The request was aborted";
    private const string MailPasswordVariable = "CRASH_MAIL_PASSWORD";

    private static readonly string EOL = Environment.NewLine;

    private static int handled;
    /// <summary>
    /// Stays 0, which is no managed thread's id, until one thread has passed the guard.
    /// </summary>
    private static int handlingThread;
    private static bool crashUnobservedTaskException = true;
    private static string hostname = "hostname";
    private static MailConfig? mail;
    private static List<string> receiverList = [];

    /// <summary>
    /// Call it once, since a second call would subscribe the handlers again. Null receivers become
    /// an empty list, which turns the mail off but not the log or the dump.
    /// </summary>
    public static void Initialize(List<string>? receiverList, bool crashUnobservedTaskException, MailConfig? mail = null)
    {
        ExceptionHandler.receiverList = receiverList ?? [];
        ExceptionHandler.mail = mail;
        try
        {
            hostname = Dns.GetHostName();
        }
        catch (Exception)
        {
            // The name only helps whoever reads the mail.
        }

        ExceptionHandler.crashUnobservedTaskException = crashUnobservedTaskException;
        AppDomain.CurrentDomain.FirstChanceException += FirstChanceExceptionHandler;
        AppDomain.CurrentDomain.UnhandledException += UnhandledExceptionHandler;
        TaskScheduler.UnobservedTaskException += UnobserveredTaskExceptionHandler;
    }

    /// <summary>Comes back, with false, only when a lost network peer was the cause. Otherwise the process ends.</summary>
    public static bool HandleException(Exception e)
    {
        // Looks at the outermost message only, and comes before the guard, so that a timeout does
        // not use up the single report.
        if (e.Message.Contains(ConnectionTimedOut, StringComparison.Ordinal))
        {
            Log.Error("Known UnobservedTaskException : " + e.Message);
            return false;
        }

        if (handlingThread == Environment.CurrentManagedThreadId)
            return false; // the report itself failed, and waiting for it would keep the process for ever

        // A later thread stops here for good: it must neither write a second report nor run on
        // with its error before the first thread exits.
        if (!GuardExceptionHandling())
            Thread.Sleep(Timeout.Infinite);

        handlingThread = Environment.CurrentManagedThreadId;
        try
        {
            Log.Error(e.Message);
            Log.Error(e.StackTrace ?? "");
            foreach (var (number, inner) in InnerErrorsOf(e).Index())
            {
                Log.Error($"InnerException Info : {number}");
                Log.Error(inner.Message);
                Log.Error(inner.StackTrace ?? "");
            }

            // The error is in the log by now, so a dump or a mail that fails cannot lose it.
            MakeDump();
            SendCrashMail(e);
        }
        catch (Exception error)
        {
            Log.Fatal(error.Message);
        }
        finally
        {
            // Stands in the finally block so that the process ends even when the report fails.
            Environment.Exit(ExitCode);
        }

        return false;
    }

    /// <summary>
    /// Drops the result of HandleException, so a caller gets true even for a timeout that was only
    /// logged.
    /// </summary>
    public static bool Crash(Exception e)
    {
        HandleException(e);
        return true;
    }

    /// <summary>True for the first caller only.</summary>
    private static bool GuardExceptionHandling() => Interlocked.CompareExchange(ref handled, 1, 0) == 0;

    private static void MakeDump() =>
        MiniDumper.Write($"minidump{DateTime.Now.ToString("yyyyMMddHHmm", CultureInfo.InvariantCulture)}.dmp");

    private static void SendCrashMail(Exception ex)
    {
        var program = Assembly.GetEntryAssembly() ?? typeof(ExceptionHandler).Assembly;
        var revision = program.GetName().Version is { Build: > 0 } version
            ? version.Build.ToString(CultureInfo.InvariantCulture)
            : "source build";
        var buildTime = LinkerTime.GetLinkerTime(program);

        Log.Info("Sending crash mail...");
        var subject = $"[{hostname}] Server Crash (build rev.{revision} @ {buildTime})";
        var body = new StringBuilder()
            .Append($"Server : {program.FullName}{EOL}")
            .Append($"Build date : {buildTime}{EOL}")
            .Append($"Build revision : {revision}{EOL}")
            .Append($"Exception Occured : {ex.Message}{EOL}")
            .Append($"Exception Stack Trace : {EOL}{ex.StackTrace}{EOL}{EOL}");

        Log.Info("Writing inner exceptions...");
        foreach (var inner in InnerErrorsOf(ex))
        {
            body.Append($"{EOL}{EOL}{EOL}Inner Exception : {inner.Message}{EOL}{EOL}")
                .Append($"Inner Exception Stack Trace : {EOL}{inner.StackTrace}{EOL}{EOL}");
        }

        Log.Info("Writing stack trace...");
        // This is the stack of the reporting thread. For a first-chance error it shows the
        // callers, which the error's own trace does not hold yet because nothing has been unwound.
        body.Append($"Stack Trace : {EOL}{new StackTrace(fNeedFileInfo: true)}{EOL}");
        // Logged before the mail settings are checked, so the whole report exists without an
        // account too.
        Log.Error(body.ToString());

        if (mail is null || receiverList.Count == 0)
        {
            Log.Warn("no crash mail: its account or its receivers are not configured");
            return;
        }

        MailSender.SendMail(
            mail.Host, mail.Port, mail.AccountName, Environment.GetEnvironmentVariable(MailPasswordVariable) ?? "",
            mail.SenderAddress, mail.SenderName, receiverList, subject, body.ToString());
    }

    /// <summary>
    /// Leaves out the error itself and stops after 20 causes: a chain of 25 yields the outermost
    /// 20. Of an AggregateException it follows the first inner error only.
    /// </summary>
    private static IEnumerable<Exception> InnerErrorsOf(Exception error)
    {
        var inner = error.InnerException;
        for (var i = 0; i < MaxInnerErrors && inner is not null; i++, inner = inner.InnerException)
            yield return inner;
    }

    // An error raised by the runtime's own code, in a method that does not handle errors, ends the process before any
    // outer handler can hide it. Resumable routines always have one clause: the compiler's.
    private static void FirstChanceExceptionHandler(object? sender, FirstChanceExceptionEventArgs args)
    {
        // TargetSite is the method that threw. An error thrown inside a library method called from
        // here therefore fails the name test below and is left to the usual handlers.
        if (args.Exception.TargetSite is not { DeclaringType: { } type } method)
            return;
        if (type.FullName is not { } name
            || !(name.StartsWith("MorvelChatServer", StringComparison.Ordinal) || name.StartsWith("MorvelCore", StringComparison.Ordinal)))
            return;

        // A plain method with one try block has 1 clause against 0 expected, and an async one with
        // its own try has 2 against 1, so both are passed over. The try need not surround the
        // failing line, and a using or lock block counts as well.
        var expected = type.IsAssignableTo(typeof(IAsyncStateMachine)) ? 1 : 0;
        if (method.GetMethodBody()?.ExceptionHandlingClauses.Count == expected)
            HandleException(args.Exception);
    }

    /// <summary>
    /// If HandleException comes back, as for a timeout, the runtime still ends the process after
    /// this event.
    /// </summary>
    private static void UnhandledExceptionHandler(object sender, UnhandledExceptionEventArgs args) =>
        HandleException((Exception)args.ExceptionObject);

    /// <summary>
    /// Raised when a failed task that nobody looked at is collected, so it can come long after the
    /// failure.
    /// </summary>
    private static void UnobserveredTaskExceptionHandler(object? sender, UnobservedTaskExceptionEventArgs args)
    {
        var failure = args.Exception.InnerException;
        var message = failure?.Message ?? "";
        if (args.Exception.Message.Contains(ConnectionTimedOut, StringComparison.Ordinal)
            || message.Contains(ConnectionTimedOut, StringComparison.Ordinal))
        {
            Log.Error("Known UnobservedTaskException : " + args.Exception.Message);
        }
        else if (crashUnobservedTaskException)
        {
            // The aggregate is only a wrapper, so its first inner error is reported, and the
            // aggregate itself only when it holds none.
            HandleException(failure ?? args.Exception);
        }
        else if (message.Contains(RequestAborted, StringComparison.Ordinal))
        {
            Log.Info("Known UnobservedTaskException : " + message);
        }
        else
        {
            Log.Error("UnobservedTaskException Occurred: But Webserver don't need to stop.");
            Log.Error(message);
        }
    }
}
