using System.Globalization;
using Microsoft.Data.Sqlite;
using MorvelUtils.Log;
using SQLitePCL;

namespace Vorn.LocalServer.Storage;

/// <summary>
/// The file that holds all players, and a copy beside it. When there is damage in the file, a new one takes its place, made of all records that are
/// still sound; the others come from the copy. The damaged one is kept: somebody may still get something out of it.
/// </summary>
internal sealed class DatabaseFile(LocalServerSettings settings)
{
    private readonly string path = Path.Combine(settings.DataFolder, "players.db");
    private readonly string copyPath = Path.Combine(settings.DataFolder, "players.copy.db");

    /// <summary>Other servers have the file open, and look after it and the copy.</summary>
    public bool IsShared { get; init; }

    /// <summary>Set when the file was damaged.</summary>
    public ProgressDamage? Damage { get; private set; }

    public DateTimeOffset LastCopy => File.Exists(copyPath) ? File.GetLastWriteTimeUtc(copyPath) : DateTimeOffset.MinValue;

    public SqliteConnection Open()
    {
        if (!IsShared && !IsSound(path))
            Replace(path, Gather);

        var connection = Connect(path);
        try
        {
            // With a write-ahead log that is flushed at each commit, neither a killed process nor a power cut loses or breaks anything.
            Ask(connection, "PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL");
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    public void Copy()
    {
        using var source = Connect(path);
        Replace(copyPath, source.BackupDatabase);
        File.SetLastWriteTimeUtc(copyPath, settings.Clock.GetUtcNow().UtcDateTime);
    }

    /// <summary>The old file stays until the new one is complete and sound.</summary>
    private static void Replace(string file, Action<SqliteConnection> fill)
    {
        var draft = file + ".new";
        try
        {
            Remove(draft, "", "-wal", "-shm", "-journal");
            using (var connection = Connect(draft))
                fill(connection);
            if (!IsSound(draft))
                throw new IOException("there is damage in their file");

            Remove(file, "-wal", "-shm"); // nothing is in them any more, but SQLite would take them for those of the new file
            File.Move(draft, file, overwrite: true);
        }
        finally
        {
            Remove(draft, "", "-wal", "-shm", "-journal"); // also what a full disk let through of it: that takes the room of something else
        }
    }

    private void Gather(SqliteConnection target)
    {
        Ask(target, "BEGIN;" + Schema.Sql);
        var isPartial = TryTake(path, target);
        if (!IsSound(path, withAnyTables: true)) // else another version of the game has made it
            Mend(target, isPartial);
        Ask(target, "COMMIT");
    }

    private void Mend(SqliteConnection target, bool isPartial)
    {
        var hasCopy = TryTake(copyPath, target);
        TryTake(path, target, evenFlawed: true); // better than nothing
        var kept = ((string[])[path, .. hasCopy ? (string[])[] : [copyPath]]).Where(File.Exists).Select(PutAside).ToList();
        if (kept.Count == 0 && !hasCopy)
            return; // the first start

        Damage = new ProgressDamage(kept.FirstOrDefault(path), hasCopy ? LastCopy : null, isPartial);
        Log.Error($"the file with all players was damaged or gone; what is left of it: {Damage.File}; {(hasCopy ? $"what it lacks comes from the copy of {LastCopy:u}" : "there is no copy")}");
    }

    /// <summary>Adds the records that the target lacks.</summary>
    /// <param name="evenFlawed">Also those that are not as they were stored, but can be read.</param>
    /// <returns>Whether the file has any.</returns>
    private static bool TryTake(string file, SqliteConnection target, bool evenFlawed = false)
    {
        if (IsEmpty(file))
            return false;

        var hasAny = false;
        using var source = Connect(file);
        Ask(source, "PRAGMA writable_schema = ON"); // or it reads nothing of a file whose end is missing
        foreach (var (table, columns, type) in Schema.Tables)
        {
            using var insert = target.CreateCommand();
            var names = columns[..^1].Select(column => type is null ? "$" + column : $"coalesce(CAST(${columns[^1]} AS TEXT) ->> '$.{column}', ${column})"); // the record knows best
            insert.CommandText = $"INSERT OR IGNORE INTO {table} ({string.Join(", ", columns)}) VALUES ({string.Join(", ", names)}, ${columns[^1]})";
            Read(source, table, columns, row =>
            {
                if (row[^1] is not byte[] record)
                    return;
                if (!StoredRecord.IsSound(record))
                {
                    if (!evenFlawed || type is null || !StoredRecord.IsReadable(record, type))
                        return;
                    row[^1] = StoredRecord.Seal(record);
                }

                insert.Parameters.Clear();
                foreach (var (column, value) in columns.Zip(row))
                    insert.Parameters.AddWithValue("$" + column, value);
                insert.ExecuteNonQuery();
                hasAny = true;
            });
        }

        return hasAny;
    }

    /// <summary>SQLite stops at the first damage, so a table with a gap is read from both ends.</summary>
    private static void Read(SqliteConnection source, string table, string[] columns, Action<object[]> take)
    {
        foreach (var order in (string[])["", "DESC"])
        {
            using var select = source.CreateCommand();
            select.CommandText = $"SELECT {string.Join(", ", columns)} FROM {table} ORDER BY rowid {order}";
            try
            {
                using var rows = select.ExecuteReader();
                var row = new object[columns.Length];
                while (rows.Read())
                {
                    rows.GetValues(row);
                    take(row);
                }

                return;
            }
            catch (SqliteException error) when (IsDamage(error))
            {
            }
        }
    }

    private static bool IsSound(string file, bool withAnyTables = false)
    {
        if (IsEmpty(file))
            return false;

        using var connection = Connect(file);
        try
        {
            if (!withAnyTables && Ask(connection, "SELECT group_concat(sql, ';\n') FROM sqlite_master WHERE name NOT LIKE 'sqlite%'") as string != Schema.Sql)
                return false;

            foreach (var (table, columns, _) in Schema.Tables) // first: SQLite cannot check indexes over records that are no JSON
            {
                using var select = connection.CreateCommand();
                select.CommandText = $"SELECT {columns[^1]} FROM {table}";
                using var rows = select.ExecuteReader();
                while (rows.Read())
                {
                    if (rows[0] is not byte[] record || !StoredRecord.IsSound(record))
                        return false;
                }
            }

            return Ask(connection, "PRAGMA integrity_check(1)") is "ok" && raw.sqlite3_db_readonly(connection.Handle, "main") == 0;
        }
        catch (SqliteException error) when (IsDamage(error))
        {
            return false;
        }
    }

    private static bool IsDamage(SqliteException error) =>
        error.SqliteErrorCode is raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB or raw.SQLITE_ERROR || error.SqliteExtendedErrorCode == raw.SQLITE_IOERR_SHORT_READ;

    private static bool IsEmpty(string file) => new FileInfo(file) is not { Exists: true, Length: > 0 };

    private static object? Ask(SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        return command.ExecuteScalar();
    }

    private static void Remove(string file, params ReadOnlySpan<string> endings)
    {
        foreach (var ending in endings)
            File.Delete(file + ending);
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
        File.Copy(file, aside, overwrite: true);
        return aside;
    }
}
