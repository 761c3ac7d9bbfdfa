using System.Runtime.InteropServices;

namespace Vorn.Engine.Platform;

/// <summary>How the C library deals with the memory of pictures, which the garbage collector doesn't know.</summary>
internal static class SystemMemory
{
    /// <summary>Else that library keeps more for itself with each large picture that is freed, and that for each thread: 160 MB after some games.</summary>
    public static void ReturnFreedPictures()
    {
        if (!OperatingSystem.IsLinux())
            return;

        const int largeFrom = -3; // M_MMAP_THRESHOLD: what is larger goes back to the system as soon as it is freed
        try
        {
            _ = SetOption(largeFrom, 128 << 10);
        }
        catch (TypeLoadException)
        {
            // not every C library does that
        }
    }

    [DllImport("libc", EntryPoint = "mallopt")]
    private static extern int SetOption(int option, int value);
}
