using System.Globalization;
using Microsoft.Data.Sqlite;
using MorvelUtils.Log;

namespace Vorn.LocalServer.Storage;

/// <summary>
/// The file that holds all players, and beside it the copy that takes its place when it is lost or damaged. A damaged
/// file is kept: somebody may still get something out of it.
/// </summary>
internal sealed class DatabaseFile(LocalServerSettings settings)
{
    private const int Corrupt = 11;
    private const int NoDatabase = 26;

    private static readonly string[] Companions = ["-wal", "-shm"]; // belong to the file of the same name and to no other

    private readonly string path = Path.Combine(settings.DataFolder, "players.db");
    private readonly string copyPath = Path.Combine(settings.DataFolder, "players.copy.db");

    /// <summary>Set when the file was damaged.</summary>
    public ProgressDamage? Damage { get; private set; }

    public DateTimeOffset LastCopy => File.Exists(copyPath) ? File.GetLastWriteTimeUtc(copyPath) : DateTimeOffset.MinValue;

    public SqliteConnection Open()
    {
        if (TryOpen() is { } sound)
            return sound;

        var damaged = PutAside();
        if (File.Exists(copyPath))
        {
            Damage = new ProgressDamage(damaged, LastCopy);
            File.Copy(copyPath, path);
            if (TryOpen() is { } restored)
            {
                Log.Warn($"the players come from the copy of {LastCopy:u}");
                return restored;
            }

            PutAside();
        }

        Damage = new ProgressDamage(damaged, null);
        return Connect(path);
    }

    /// <summary>The last copy stays until the new one is complete.</summary>
    public void Copy()
    {
        var draft = copyPath + ".new";
        File.Delete(draft);
        using (var source = Connect(path))
        using (var target = Connect(draft))
            source.BackupDatabase(target);
        File.Move(draft, copyPath, overwrite: true);
        File.SetLastWriteTimeUtc(copyPath, settings.Clock.GetUtcNow().UtcDateTime);
    }

    /// <summary>Null when the file is damaged, or gone although there is a copy of it.</summary>
    private SqliteConnection? TryOpen()
    {
        if (File.Exists(copyPath) && new FileInfo(path) is not { Exists: true, Length: > 0 })
            return null;

        var connection = Connect(path);
        try
        {
            using var check = connection.CreateCommand();
            check.CommandText = "PRAGMA quick_check(1)";
            if (check.ExecuteScalar() is "ok")
                return connection;
        }
        catch (SqliteException error) when (error.SqliteErrorCode is Corrupt or NoDatabase)
        {
            // As if the check had found something.
        }

        connection.Dispose();
        return null;
    }

    private static SqliteConnection Connect(string file)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        connection.Open();
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(file, UnixFileMode.UserRead | UnixFileMode.UserWrite);
        return connection;
    }

    private string PutAside()
    {
        var name = $"players.damaged-{settings.Clock.GetLocalNow().ToString("yyyyMMdd-HHmmss", CultureInfo.InvariantCulture)}.db";
        var aside = Path.Combine(settings.DataFolder, name);
        foreach (var companion in (string[])["", .. Companions])
        {
            if (File.Exists(path + companion))
                File.Move(path + companion, aside + companion, overwrite: true);
        }

        Log.Error($"the file with all players is damaged or gone; what is left of it: {aside}");
        return aside;
    }
}
