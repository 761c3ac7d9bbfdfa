/*
 * Tests a condition and returns whether it held; if not, Report logs a warning that names the
 * calling method, file and line. Nothing is thrown for a failed check, so the caller must act on
 * the result. The compiler fills in the last three parameters at the call, which should leave them
 * out.
 */
using System.Diagnostics;
using System.Runtime.CompilerServices;
using MorvelUtils.Log;

namespace Vorn.Client.Framework;

/// <summary>Reports what should have held, and lets the caller decide.</summary>
public static class JinterAssert
{
    public static bool Assert(
        Func<bool> assertion, string assertString, bool isPause, [CallerMemberName] string member = "", [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        assertion() || Report(assertString, isPause, member, file, line);

    /// <summary>
    /// The exception only lends its message to the log; it is not thrown.
    /// </summary>
    public static bool Assert(
        Func<bool> assertion, Exception exception, bool isPause, [CallerMemberName] string member = "", [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        assertion() || Report(exception.Message, isPause, member, file, line);

    public static bool AssertNotNull(
        object? obj, string assertString, bool isPause, [CallerMemberName] string member = "", [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        obj is not null || Report(assertString, isPause, member, file, line);

    private static bool Report(string text, bool isPause, string member, string file, int line)
    {
        // Where only a slash separates folders, a path built on Windows would stay whole; with the
        // backslashes replaced, "C:\a\Foo.cs" gives "Foo.cs".
        var name = Path.GetFileName(file.Replace('\\', '/'));
        Log.Warn($"[{Path.GetFileNameWithoutExtension(name)}] {member}() : {text}\nFile -> {name} ({line})");
        if (isPause && Debugger.IsAttached)
            Debugger.Break();
        return false;
    }
}
