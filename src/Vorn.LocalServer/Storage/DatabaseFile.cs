using System.Globalization;
using System.Text;
using System.Text.Json;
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
    private const int BadPlace = raw.SQLITE_IOERR | (33 << 8); // SQLITE_IOERR_CORRUPTFS, which the library doesn't name

    private readonly string path = Path.Combine(settings.DataFolder, "players.db");
    private readonly string copyPath = Path.Combine(settings.DataFolder, "players.copy.db");

    /// <summary>Other servers have the file open, and look after it and the copy.</summary>
    public bool IsShared { get; init; }

    /// <summary>Whoever mends the file has to tell the players. The others leave it to the next servers.</summary>
    public bool CanMend { get; init; } = true;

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
        if (!CanMend)
            throw new IOException("their file is damaged, and the next start of the servers mends it");

        var aside = IsEmpty(path) ? null : AsideOf(path);
        var asideOfCopy = hasCopy || !File.Exists(copyPath) ? null : AsideOf(copyPath);
        if (asideOfCopy is not null)
            File.Move(copyPath, asideOfCopy, overwrite: true);

        Damage = new ProgressDamage(aside ?? asideOfCopy ?? "", hasCopy ? LastCopy : null, isPartial);
        Log.Error($"the file with all players was damaged or gone; what is left of it: {Damage.File}; {(hasCopy ? $"what it lacks comes from the copy of {LastCopy:u}" : "there is no copy")}");
        return aside;
    }

    /// <summary>Whatever is in the target stays there, so the best records come first. Of tables without damage, the copy only has what was deleted since.</summary>
    /// <returns>Without damage, another version of the game has made the file.</returns>
    private (bool IsDamaged, bool IsPartial, bool HasCopy) Gather(SqliteConnection target)
    {
        Ask(target, "BEGIN;" + Schema.Sql);
        var isPartial = TakeSound(path, target, [.. Schema.Tables.Select(static table => table.Table)]);
        string[] damaged = [.. Schema.Tables.Where(table => !IsWhole(path, table.Table, table.Columns)).Select(static table => table.Table)];
        var hasCopy = damaged.Length > 0 && TakeSound(copyPath, target, damaged);
        if (damaged.Length > 0)
            TakeFlawed(path, target, damaged);
        Ask(target, "COMMIT");
        return (damaged.Length > 0, isPartial, hasCopy);
    }

    /// <returns>Whether the file has any sound records, in whichever table.</returns>
    private static bool TakeSound(string file, SqliteConnection target, string[] tables)
    {
        var hasAny = false;
        Read(file, row =>
        {
            if (!StoredRecord.IsSound(row.Record))
                return;

            hasAny = true;
            if (!tables.Contains(row.Table))
                return;

            foreach (var (i, name) in row.Names.Index()) // the record knows best
                row.Values[i] = Ask(target, "SELECT CAST($1 AS TEXT) ->> $2", row.Record, name) as string ?? row.Values[i];
            Insert(target, row);
        });
        return hasAny;
    }

    /// <summary>Records that are not as they were stored, but can be read: better than nothing.</summary>
    private static void TakeFlawed(string file, SqliteConnection target, string[] tables) => Read(file, row =>
    {
        if (row.Type is null || !tables.Contains(row.Table) || StoredRecord.IsSound(row.Record) || !StoredRecord.IsReadable(row.Record, typeof(JsonElement)))
            return;

        var text = Encoding.UTF8.GetString(row.Record);
        foreach (var (i, name) in row.Names.Index()) // they may be what is wrong in the record
            text = (string)Ask(target, "SELECT json_set($1, '$.' || $2, $3)", text, name, row.Values[i])!;
        row.Values[^1] = StoredRecord.Seal(Encoding.UTF8.GetBytes(text));
        if (StoredRecord.IsReadable(row.Record, row.Type))
            Insert(target, row);
    });

    private static void Read(string file, Action<Row> take) => TryUse(file, source =>
    {
        Ask(source, "PRAGMA writable_schema = ON"); // or it reads nothing of a file whose end is missing
        foreach (var (from, table, columns, type) in Schema.Sources)
            Read(source, from, columns, values => take(new Row(table, columns, type, values)));
        return true;
    });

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

    private static void Insert(SqliteConnection target, Row row) =>
        Ask(target, $"INSERT OR IGNORE INTO {row.Table} VALUES (${string.Join(", $", Enumerable.Range(1, row.Values.Length))})", row.Values);

    /// <summary>Whether the file is as this version of the game makes it, and without damage.</summary>
    private static bool IsSound(string file) => TryUse(file, static connection =>
        Ask(connection, "SELECT group_concat(sql, ';\n') FROM sqlite_master WHERE name NOT LIKE 'sqlite%'") as string == Schema.Sql
        && raw.sqlite3_db_readonly(connection.Handle, "main") == 0 // a wrong letter in its head can do that
        && Schema.Tables.All(table => HasSoundRecords(connection, table.Table, table.Columns)) // first: SQLite cannot check indexes over records that are no JSON
        && Ask(connection, "PRAGMA integrity_check(1)") is "ok");

    /// <summary>Whether the table has lost nothing, whichever version of the game has made the file.</summary>
    private static bool IsWhole(string file, string table, string[] columns) => TryUse(file, connection =>
        Has(connection, table)
            ? HasSoundRecords(connection, table, columns) && Ask(connection, $"PRAGMA integrity_check({table})") is "ok"
            : Has(connection, "Players") && Ask(connection, "PRAGMA integrity_check(1)") is "ok"); // earlier versions made the others when they were needed

    /// <returns>False, too, when there is nothing in the file, or damage is in the way.</returns>
    private static bool TryUse(string file, Func<SqliteConnection, bool> use)
    {
        if (IsEmpty(file))
            return false;

        try
        {
            using var connection = Connect(file);
            return use(connection);
        }
        catch (SqliteException error) when (IsDamage(error))
        {
            return false;
        }
    }

    private static bool Has(SqliteConnection connection, string table) => Ask(connection, "SELECT 1 FROM sqlite_master WHERE name = $1", table) is not null;

    private static bool HasSoundRecords(SqliteConnection connection, string table, string[] columns)
    {
        using var select = connection.CreateCommand();
        select.CommandText = $"SELECT {string.Join(", ", columns)} FROM {table}";
        using var rows = select.ExecuteReader();
        while (rows.Read())
        {
            if (rows[columns.Length - 1] is not byte[] record || !StoredRecord.IsSound(record))
                return false;
        }

        return true;
    }

    /// <summary>Also when a disk with a bad place doesn't give back what stands there.</summary>
    private static bool IsDamage(SqliteException error) =>
        error.SqliteErrorCode is raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB or raw.SQLITE_ERROR
        || error.SqliteExtendedErrorCode is raw.SQLITE_IOERR_SHORT_READ or raw.SQLITE_IOERR_READ or BadPlace;

    private static bool IsEmpty(string file) => new FileInfo(file) is not { Exists: true, Length: > 0 };

    /// <summary>The first value of the first row, or null.</summary>
    /// <param name="values">For $1, $2 and so on.</param>
    private static object? Ask(SqliteConnection connection, string sql, params ReadOnlySpan<object> values)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        foreach (var value in values)
            command.Parameters.AddWithValue($"${command.Parameters.Count + 1}", value);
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

    /// <param name="Type">Null when the table has records of many types.</param>
    /// <param name="Values">The record comes last.</param>
    private sealed record Row(string Table, string[] Columns, Type? Type, object[] Values)
    {
        /// <summary>What the record is called stands there. Most know it themselves, too.</summary>
        public string[] Names => Type is null ? [] : Columns[..^1];

        public byte[] Record => Values[^1] as byte[] ?? [];
    }
}
