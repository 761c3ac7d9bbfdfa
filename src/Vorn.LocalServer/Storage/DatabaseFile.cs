using System.Globalization;
using Microsoft.Data.Sqlite;
using MorvelUtils.Log;
using Vorn.LocalServer.Chats;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Storage;

/// <summary>
/// The file that holds all players, and beside it the copy that takes its place when it is lost or damaged. A damaged
/// file is kept: somebody may still get something out of it.
/// </summary>
internal sealed class DatabaseFile(LocalServerSettings settings)
{
    private static readonly string[] Companions = ["-wal", "-shm"]; // belong to the file of the same name and to no other

    // Documents are of many types, and whoever asks for one can do without it.
    private static readonly (string Table, string Key, string Column, Type? Type)[] Records =
    [
        ("Players", "AccountName", "State", typeof(Player)),
        ("Identities", "Kind, Id", "Token", typeof(Secret)),
        ("Clans", "Name", "State", typeof(Clan)),
        ("Chats", "Id", "Line", typeof(ChatLine)),
        ("Documents", "Name", "State", null),
    ];

    private readonly string path = Path.Combine(settings.DataFolder, "players.db");
    private readonly string copyPath = Path.Combine(settings.DataFolder, "players.copy.db");

    private enum Condition { Lost, Flawed, Sound }

    /// <summary>Set when the file was damaged.</summary>
    public ProgressDamage? Damage { get; private set; }

    public DateTimeOffset LastCopy => File.Exists(copyPath) ? File.GetLastWriteTimeUtc(copyPath) : DateTimeOffset.MinValue;

    public SqliteConnection Open()
    {
        var hasCopy = File.Exists(copyPath);
        if (!hasCopy && IsEmpty(path))
            return OpenForWork(); // the first start

        if (Examine(path) == Condition.Sound)
            return OpenForWork();

        var isCopyUsable = hasCopy && Examine(copyPath) != Condition.Lost;
        if (!IsEmpty(path) && TryMend(isCopyUsable))
            return OpenForWork();

        if (isCopyUsable)
            RestoreCopy();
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
            Duplicate(draft);
            if (Examine(draft) is var condition and not Condition.Sound && Examine(copyPath) > condition)
                throw new IOException("there is damage in their file");

            File.Move(draft, copyPath, overwrite: true);
            File.SetLastWriteTimeUtc(copyPath, settings.Clock.GetUtcNow().UtcDateTime);
        }
        finally
        {
            Remove(draft);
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

    /// <summary>What can still be read stays as it is. Only the rest comes from the copy, so nobody else loses the day.</summary>
    private bool TryMend(bool hasCopy)
    {
        var draft = path + ".new";
        Remove(draft);
        try
        {
            using (SqliteConnection damaged = Connect(path), mended = Connect(draft))
            {
                Mend(mended, hasCopy, torn: Salvage.Copy(damaged, mended));
                if (!HasPlayers(mended))
                    return false;
            }

            Damage = new ProgressDamage(PutAside(path), hasCopy ? LastCopy : null, IsPartial: true);
            File.Move(draft, path);
            Log.Warn(hasCopy ? $"what was damaged comes from the copy of {LastCopy:u}" : "what was damaged is gone, as there is no copy");
            return true;
        }
        finally
        {
            Remove(draft);
        }
    }

    /// <param name="torn">Tables of which any record can be missing.</param>
    private void Mend(SqliteConnection connection, bool hasCopy, List<string> torn)
    {
        connection.CreateFunction("is_sound", static (byte[] record) => StoredRecord.IsSound(record));
        connection.CreateFunction("seal", static (byte[] record) => StoredRecord.Seal(record));
        using var command = connection.CreateCommand();
        command.Parameters.AddWithValue("$copy", hasCopy ? copyPath : "");
        command.CommandText = "PRAGMA foreign_keys = OFF; ATTACH $copy AS Copy";
        command.ExecuteNonQuery();
        command.Parameters.Clear();

        foreach (var (table, key, column, type) in Records)
        {
            if (!HasTable(command, "main", table))
                continue;

            // What the copy doesn't have counts as it is, unless the servers cannot read it: each list with it would fail for everybody.
            connection.CreateFunction("is_readable", (byte[] record) => type is not null && StoredRecord.IsReadable(record, type));
            command.CommandText = $"""
                CREATE TEMP TABLE Damaged AS SELECT * FROM main.{table} WHERE NOT is_sound(CAST({column} AS BLOB));
                DELETE FROM main.{table} WHERE NOT is_sound(CAST({column} AS BLOB));
                INSERT OR IGNORE INTO main.{table}
                    SELECT * FROM {(HasTable(command, "Copy", table) ? "Copy" : "main")}.{table}
                    WHERE {(torn.Contains(table) ? "" : $"({key}) IN (SELECT {key} FROM Damaged) AND")} is_sound({column});
                INSERT OR IGNORE INTO main.{table} SELECT * FROM Damaged WHERE is_readable(CAST({column} AS BLOB));
                UPDATE main.{table} SET {column} = seal({column}) WHERE NOT is_sound({column});
                DROP TABLE Damaged;
                """;
            command.ExecuteNonQuery();
        }
    }

    private static bool HasPlayers(SqliteConnection connection)
    {
        using var command = connection.CreateCommand();
        if (!HasTable(command, "main", "Players"))
            return false;

        command.CommandText = "SELECT EXISTS (SELECT 1 FROM Players)";
        return command.ExecuteScalar() is 1L;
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

    private static bool IsEmpty(string file) => new FileInfo(file) is not { Exists: true, Length: > 0 };

    private static Condition Examine(string file)
    {
        if (IsEmpty(file))
            return Condition.Lost;

        Salvage.FillUp(file);
        using var connection = Connect(file);
        using var command = connection.CreateCommand();
        try
        {
            command.CommandText = "PRAGMA quick_check(1)";
            if (command.ExecuteScalar() is not "ok")
                return Condition.Lost;

            foreach (var (table, _, column, _) in Records)
            {
                if (!HasTable(command, "main", table))
                    continue;

                command.CommandText = $"SELECT {column} FROM {table}";
                using var rows = command.ExecuteReader();
                while (rows.Read())
                {
                    if (rows[0] is not byte[] record || !StoredRecord.IsSound(record))
                        return Condition.Flawed;
                }
            }

            return Condition.Sound;
        }
        catch (SqliteException error) when (Salvage.IsDamage(error))
        {
            return Condition.Lost;
        }
    }

    /// <summary>Tables are made when they are first needed.</summary>
    private static bool HasTable(SqliteCommand command, string database, string table)
    {
        command.CommandText = $"SELECT COUNT(*) FROM {database}.sqlite_master WHERE name = '{table}'";
        return command.ExecuteScalar() is not 0L;
    }

    private void Duplicate(string draft)
    {
        Remove(draft);
        using var source = Connect(path);
        using var target = Connect(draft);
        source.BackupDatabase(target);
    }

    /// <summary>Also what a full disk let through of it: that takes the room of something else.</summary>
    private static void Remove(string draft)
    {
        foreach (var companion in (string[])["", .. Companions])
            File.Delete(draft + companion);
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
