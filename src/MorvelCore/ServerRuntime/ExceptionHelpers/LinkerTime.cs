using System.Reflection;
using System.Reflection.PortableExecutable;
using MorvelUtils.Time;

namespace MorvelCore.ExceptionHelpers;

public static class LinkerTime
{
    /// <summary>When the program file was built, in local time unless another zone is given.</summary>
    public static DateTime GetLinkerTime(Assembly assembly, TimeZoneInfo? target = null)
    {
        var file = assembly.Location is { Length: > 0 } location ? location : Environment.ProcessPath!; // one-file programs have no other
        return TimeZoneInfo.ConvertTimeFromUtc(LinkTimeOf(file) ?? File.GetLastWriteTimeUtc(file), target ?? TimeZoneInfo.Local);
    }

    // A reproducible build keeps a hash where the time stamp was, and says so in its debug directory.
    private static DateTime? LinkTimeOf(string file)
    {
        using var stream = File.OpenRead(file);
        using var program = new PEReader(stream);
        try
        {
            return program.ReadDebugDirectory().Any(entry => entry.Type == DebugDirectoryEntryType.Reproducible)
                ? null
                : TimeHelper.UnixTimeToDateTime(program.PEHeaders.CoffHeader.TimeDateStamp, DateTimeKind.Utc);
        }
        catch (BadImageFormatException)
        {
            return null; // a program file of another platform
        }
    }
}
