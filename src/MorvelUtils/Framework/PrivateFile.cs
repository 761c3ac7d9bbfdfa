namespace MorvelUtils.Framework;

/// <summary>Files that only the player may read. At any moment there is a whole one on the disk.</summary>
public static class PrivateFile
{
    /// <summary>The old file stays until the new one is complete on the disk, and longer when it has a place to go.</summary>
    public static void Replace(string path, ReadOnlySpan<byte> content, string? previousPath = null)
    {
        var newPath = path + ".new";
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) // there, the folder belongs to the player alone
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;

        File.Delete(newPath); // the mode is that of new files only
        using (var file = new FileStream(newPath, options))
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
        }

        if (previousPath is not null && File.Exists(path))
            File.Replace(newPath, path, previousPath);
        else
            File.Move(newPath, path, overwrite: true);
    }
}
