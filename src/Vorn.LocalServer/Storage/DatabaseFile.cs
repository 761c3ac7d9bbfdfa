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
            Replace(path, Mend);

        var connection = Connect(path);
        try
        {
            // With a write-ahead log that is flushed at each commit, neither a killed process nor a power cut loses or breaks anything. It is a short one:
            // when there is damage in it, SQLite leaves out all that follows.
            Ask(connection, "PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL; PRAGMA wal_autocheckpoint = 100");
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    /// <summary>When the file was damaged since the start, its new copy keeps what the last one has of the damaged records.</summary>
    public void Copy()
    {
        var isSound = IsSound(path);
        Replace(copyPath, target =>
        {
            using var source = Connect(path);
            if (isSound)
                source.BackupDatabase(target);
            else
                Gather(target);
            return null;
        });
        File.SetLastWriteTimeUtc(copyPath, settings.Clock.GetUtcNow().UtcDateTime);
    }

    /// <summary>The old file stays until the new one is complete and sound.</summary>
    /// <param name="fill">Returns the name under which the old file is kept, or null.</param>
    private static void Replace(string file, Func<SqliteConnection, string?> fill)
    {
        var draft = file + ".new";
        try
        {
            Remove(draft, "", "-wal", "-shm", "-journal");
            string? aside;
            using (var connection = Connect(draft))
                aside = fill(connection);
            if (!IsSound(draft))
                throw new IOException("there is damage in their file");

            Remove(file, "-wal", "-shm"); // nothing is in them any more, but SQLite would take them for those of the new file
            if (aside is null)
                File.Move(draft, file, overwrite: true);
            else
                File.Replace(draft, file, aside, ignoreMetadataErrors: true); // no copy: on a full disk, each try would take more room
        }
        finally
        {
            Remove(draft, "", "-wal", "-shm", "-journal"); // also what a full disk let through of it: that takes the room of something else
        }
    }

    /// <returns>The name under which the damaged file is kept. Null when there is none.</returns>
    private string? Mend(SqliteConnection target)
    {
        var (isDamaged, isPartial, hasCopy) = Gather(target);
        if (!isDamaged || (IsEmpty(path) && IsEmpty(copyPath)))
            return null;

        var aside = IsEmpty(path) ? null : AsideOf(path);
        var asideOfCopy = hasCopy || !File.Exists(copyPath) ? null : AsideOf(copyPath);
        if (asideOfCopy is not null)
            File.Move(copyPath, asideOfCopy, overwrite: true);

        Damage = new ProgressDamage(aside ?? asideOfCopy ?? "", hasCopy ? LastCopy : null, isPartial);
        Log.Error($"the file with all players was damaged or gone; what is left of it: {Damage.File}; {(hasCopy ? $"what it lacks comes from the copy of {LastCopy:u}" : "there is no copy")}");
        return aside;
    }

    /// <summary>All records that are sound. Of tables without damage, the copy only has what was deleted since.</summary>
    /// <returns>Without damage, another version of the game has made the file.</returns>
    private (bool IsDamaged, bool IsPartial, bool HasCopy) Gather(SqliteConnection target)
    {
        Ask(target, "BEGIN;" + Schema.Sql);
        var isPartial = TryTake(path, target, [.. Schema.Tables.Select(static table => table.Table)]);
        var damaged = Schema.Tables.Select(static table => table.Table).Where(table => !IsSound(path, table)).ToList();
        var hasCopy = damaged.Count > 0 && TryTake(copyPath, target, damaged);
        if (damaged.Count > 0)
            TryTake(path, target, damaged, evenFlawed: true); // better than nothing
        Ask(target, "COMMIT");
        return (damaged.Count > 0, isPartial, hasCopy);
    }

    /// <summary>Adds the records that the target lacks in these tables.</summary>
    /// <param name="evenFlawed">Also those that are not as they were stored, but can be read.</param>
    /// <returns>Whether the file has any records, in whichever table.</returns>
    private static bool TryTake(string file, SqliteConnection target, List<string> tables, bool evenFlawed = false)
    {
        if (IsEmpty(file))
            return false;

        var hasAny = false;
        using var source = Connect(file);
        Ask(source, "PRAGMA writable_schema = ON"); // or it reads nothing of a file whose end is missing
        foreach (var (from, table, columns, type) in Schema.Sources)
        {
            using var insert = target.CreateCommand();
            var names = columns[..^1].Select(column => type is null ? "$" + column : $"coalesce(CAST(${columns[^1]} AS TEXT) ->> '$.{column}', ${column})"); // the record knows best
            insert.CommandText = $"INSERT OR IGNORE INTO {table} ({string.Join(", ", columns)}) VALUES ({string.Join(", ", names)}, ${columns[^1]})";
            Read(source, from, columns, row =>
            {
                if (row[^1] is not byte[] record)
                    return;
                if (!StoredRecord.IsSound(record))
                {
                    if (!evenFlawed || type is null || !StoredRecord.IsReadable(record, type))
                        return;
                    row[^1] = StoredRecord.Seal(record);
                }

                hasAny = true;
                if (!tables.Contains(table))
                    return;

                insert.Parameters.Clear();
                foreach (var (column, value) in columns.Zip(row))
                    insert.Parameters.AddWithValue("$" + column, value);
                insert.ExecuteNonQuery();
            });
        }

        return hasAny;
    }

    /// <summary>SQLite stops at the first damage, so a table with a gap is read from both ends.</summary>
    private static void Read(SqliteConnection source, string from, string[] columns, Action<object[]> take)
    {
        foreach (var isReverse in (int[])[0, 1])
        {
            Ask(source, $"PRAGMA reverse_unordered_selects = {isReverse}");
            using var select = source.CreateCommand();
            select.CommandText = $"SELECT {string.Join(", ", columns[..^1])}, CAST({columns[^1]} AS BLOB) FROM {from}"; // whoever changes a record by hand may leave it as text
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

    /// <param name="only">The table that matters. Without it, all has to be as this version of the game makes it.</param>
    private static bool IsSound(string file, string? only = null)
    {
        if (IsEmpty(file))
            return false;

        using var connection = Connect(file);
        try
        {
            if (only is null && (Ask(connection, "SELECT group_concat(sql, ';\n') FROM sqlite_master WHERE name NOT LIKE 'sqlite%'") as string != Schema.Sql
                || raw.sqlite3_db_readonly(connection.Handle, "main") != 0)) // a wrong letter in its head can do that
                return false;

            foreach (var (table, columns, _) in Schema.Tables.Where(table => table.Table == (only ?? table.Table))) // first: SQLite cannot check indexes over records that are no JSON
            {
                using var select = connection.CreateCommand();
                select.CommandText = $"SELECT {string.Join(", ", columns)} FROM {table}";
                using var rows = select.ExecuteReader();
                while (rows.Read())
                {
                    if (rows[columns.Length - 1] is not byte[] record || !StoredRecord.IsSound(record))
                        return false;
                }
            }

            return Ask(connection, $"PRAGMA integrity_check({only ?? "1"})") is "ok";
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

    private string AsideOf(string file) =>
        Path.ChangeExtension(file, $"damaged-{settings.Clock.GetLocalNow().ToString("yyyyMMdd-HHmmss", CultureInfo.InvariantCulture)}.db");
}
