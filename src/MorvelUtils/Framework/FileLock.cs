namespace MorvelUtils.Framework;

/// <summary>A file that one holder at a time can have. The system lets go of it even for a killed process.</summary>
public sealed class FileLock : IDisposable
{
    private static readonly int[] SharingViolations = [unchecked((int)0x80070020), 11, 35]; // of Windows, Linux and macOS

    private readonly FileStream held;

    private FileLock(FileStream held) => this.held = held;

    /// <summary>Null while somebody else has it.</summary>
    public static FileLock? TryTake(string file)
    {
        try
        {
            return new FileLock(new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
        }
        catch (IOException error) when (SharingViolations.Contains(error.HResult))
        {
            return null;
        }
    }

    public void Dispose() => held.Dispose();
}
