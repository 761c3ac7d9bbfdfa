using System.Globalization;
using System.Text;
using MorvelUtils.Framework;

namespace MorvelUtils.Log;

/// <summary>
/// A file that players can send to whoever helps them. Each start begins a new one, and so does a full one; the oldest go.
/// </summary>
public sealed class LogFile : TextWriter
{
    private const int FilesToKeep = 8;
    private const int MaxLength = 4 << 20;

    private readonly string folder;
    private StreamWriter? writer;

    /// <summary>Several programs may write into the same folder. One that cannot be written yet is tried again with each line.</summary>
    public LogFile(string folder) => this.folder = folder;

    public override Encoding Encoding => Encoding.UTF8;

    public override void WriteLine(string? value)
    {
        if (writer is null || writer.BaseStream.Length > MaxLength)
        {
            var full = writer;
            writer = Begin();
            full?.Dispose();
        }

        writer.WriteLine(value);
    }

    public override void Flush() => writer?.Flush();

    protected override void Dispose(bool disposing)
    {
        if (disposing)
            writer?.Dispose();
        base.Dispose(disposing);
    }

    private StreamWriter Begin()
    {
        PrivateFolder.Create(folder);
        foreach (var old in Directory.GetFiles(folder, "*.log").OrderDescending(StringComparer.Ordinal).Skip(FilesToKeep - 1))
            File.Delete(old); // one that another program still writes stays readable for it

        var name = DateTime.Now.ToString("yyyy-MM-dd HH.mm.ss.fff", CultureInfo.InvariantCulture);
        var options = new FileStreamOptions { Mode = FileMode.Append, Access = FileAccess.Write, Share = FileShare.ReadWrite | FileShare.Delete };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return new StreamWriter(Path.Combine(folder, name + ".log"), Encoding.UTF8, options);
    }
}
