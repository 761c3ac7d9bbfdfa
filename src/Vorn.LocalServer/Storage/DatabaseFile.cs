using System.Globalization;
using Microsoft.Data.Sqlite;
using MorvelUtils.Log;
using SQLitePCL;

namespace Vorn.LocalServer.Storage;

/// <summary>
/// The file that holds all players, and beside it the copy that takes its place when it is lost or damaged. A damaged
/// file is kept: somebody may still get something out of it.
/// </summary>
internal sealed class DatabaseFile(LocalServerSettings settings)
{
    private static readonly string[] Companions = ["-wal", "-shm"]; // belong to the file of the same name and to no other

    private static readonly (string Table, string Column)[] Records =
        [("Players", "State"), ("Identities", "Token"), ("Clans", "State"), ("Chats", "Line"), ("Documents", "State")];

    private readonly string path = Path.Combine(settings.DataFolder, "players.db");
    private readonly string copyPath = Path.Combine(settings.DataFolder, "players.copy.db");

    private enum Condition { Lost, Flawed, Sound }

    /// <summary>Set when the file was damaged.</summary>
    public ProgressDamage? Damage { get; private set; }

    public DateTimeOffset LastCopy => File.Exists(copyPath) ? File.GetLastWriteTimeUtc(copyPath) : DateTimeOffset.MinValue;

    public SqliteConnection Open()
    {
        var hasCopy = File.Exists(copyPath);
        if (!hasCopy && new FileInfo(path) is not { Exists: true, Length: > 0 })
            return OpenForWork(); // the first start

        var condition = Examine(path);
        if (condition == Condition.Sound)
            return OpenForWork();

        if (hasCopy && Examine(copyPath) > condition)
            RestoreCopy();
        else if (condition == Condition.Flawed)
            Damage = new ProgressDamage(path, null); // better than nothing: most of it can be read
        else
            BeginAnew(hasCopy);
        return OpenForWork();
    }

    /// <summary>The last copy stays until the new one is complete, and when it is the better one.</summary>
    public void Copy()
    {
        var draft = copyPath + ".new";
        try
        {
            File.Delete(draft);
            using (var source = Connect(path))
            using (var target = Connect(draft))
                source.BackupDatabase(target);
            if (Examine(draft) is var condition and not Condition.Sound && Examine(copyPath) > condition)
                throw new IOException("there is damage in their file");

            File.Move(draft, copyPath, overwrite: true);
            File.SetLastWriteTimeUtc(copyPath, settings.Clock.GetUtcNow().UtcDateTime);
        }
        finally
        {
            File.Delete(draft); // what a full disk let through takes the room of something else
        }
    }

    private SqliteConnection OpenForWork()
    {
        var connection = Connect(path);
        try
        {
            // With a write-ahead log that is flushed at each commit, neither a killed process nor a power cut loses or breaks anything.
            using var command = connection.CreateCommand();
            command.CommandText = "PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL";
            command.ExecuteNonQuery();
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    private void RestoreCopy()
    {
        var time = LastCopy;
        var draft = path + ".new";
        File.Copy(copyPath, draft, overwrite: true); // first, as the disk may have no room for it
        Damage = new ProgressDamage(PutAside(path), time);
        File.Move(draft, path);
        Log.Warn($"the players come from the copy of {time:u}");
    }

    private void BeginAnew(bool hasCopy)
    {
        var copy = hasCopy ? PutAside(copyPath) : null;
        Damage = new ProgressDamage(File.Exists(path) ? PutAside(path) : copy!, null);
    }

    private static Condition Examine(string file)
    {
        if (new FileInfo(file) is not { Exists: true, Length: > 0 })
            return Condition.Lost;

        using var connection = Connect(file);
        using var command = connection.CreateCommand();
        try
        {
            command.CommandText = "PRAGMA quick_check(1)";
            if (command.ExecuteScalar() is not "ok")
                return Condition.Lost;

            foreach (var (table, column) in Records)
            {
                command.CommandText = $"SELECT COUNT(*) FROM sqlite_master WHERE name = '{table}'"; // made when first needed
                if (command.ExecuteScalar() is 0L)
                    continue;

                command.CommandText = $"SELECT {column} FROM {table}";
                using var rows = command.ExecuteReader();
                while (rows.Read())
                {
                    if (!StoredRecord.IsSound((byte[])rows[0]))
                        return Condition.Flawed;
                }
            }

            return Condition.Sound;
        }
        catch (SqliteException error) when (error.SqliteErrorCode is raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB)
        {
            return Condition.Lost;
        }
    }

    private static SqliteConnection Connect(string file)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        connection.Open();
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(file, UnixFileMode.UserRead | UnixFileMode.UserWrite);
        return connection;
    }

    private string PutAside(string file)
    {
        var time = settings.Clock.GetLocalNow().ToString("yyyyMMdd-HHmmss", CultureInfo.InvariantCulture);
        var aside = Path.ChangeExtension(file, $"damaged-{time}.db");
        foreach (var companion in (string[])["", .. Companions])
        {
            if (File.Exists(file + companion))
                File.Move(file + companion, aside + companion);
        }

        Log.Error($"the file with all players is damaged or gone; what is left of it: {aside}");
        return aside;
    }
}
