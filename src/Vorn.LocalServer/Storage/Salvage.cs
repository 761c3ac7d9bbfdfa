using System.Buffers.Binary;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Vorn.LocalServer.Storage;

/// <summary>Gets out of a damaged file what can still be read.</summary>
internal static class Salvage
{
    public static bool IsDamage(SqliteException error) =>
        error.SqliteErrorCode is raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB || error.SqliteExtendedErrorCode == raw.SQLITE_IOERR_SHORT_READ;

    /// <summary>When the end of a file is missing, SQLite reads nothing of it. With an empty end it reads the rest.</summary>
    public static void FillUp(string file)
    {
        var head = new byte[32];
        using var stream = File.Open(file, FileMode.Open);
        if (stream.ReadAtLeast(head, head.Length, throwOnEndOfStream: false) < head.Length || !head.AsSpan().StartsWith("SQLite format 3"u8))
            return;

        var (sizeOfPage, pages) = (BinaryPrimitives.ReadUInt16BigEndian(head.AsSpan(16)), BinaryPrimitives.ReadUInt32BigEndian(head.AsSpan(28)));
        if (stream.Length >= sizeOfPage * (long)pages)
            return;

        var written = File.GetLastWriteTimeUtc(file);
        stream.SetLength(sizeOfPage * (long)pages);
        File.SetLastWriteTimeUtc(stream.SafeFileHandle, written); // the player reads how old a copy is
    }

    /// <summary>All tables without their indexes. SQLite stops at the first damage, so a table with a gap is read from both ends.</summary>
    /// <returns>The tables with a gap.</returns>
    public static List<string> Copy(SqliteConnection source, SqliteConnection target)
    {
        var tables = new List<(string Name, string Sql)>();
        TryRead(source, "SELECT name, sql FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite%'", row => tables.Add((row.GetString(0), row.GetString(1))));

        using var transaction = target.BeginTransaction();
        var torn = new List<string>();
        foreach (var (table, sql) in tables)
        {
            using var create = target.CreateCommand();
            create.CommandText = sql;
            create.ExecuteNonQuery();
            var order = sql.EndsWith("WITHOUT ROWID", StringComparison.Ordinal) ? "1" : "rowid";
            if (TryCopy(source, target, table, order))
                continue;

            TryCopy(source, target, table, order + " DESC");
            torn.Add(table);
        }

        transaction.Commit();
        return torn;
    }

    private static bool TryCopy(SqliteConnection source, SqliteConnection target, string table, string order)
    {
        using var insert = target.CreateCommand();
        return TryRead(source, $"SELECT * FROM {table} ORDER BY {order}", row =>
        {
            insert.Parameters.Clear();
            for (var i = 0; i < row.FieldCount; i++)
                insert.Parameters.AddWithValue("$" + i, row[i]);
            insert.CommandText = $"INSERT OR IGNORE INTO {table} VALUES ({string.Join(", ", Enumerable.Range(0, row.FieldCount).Select(static i => "$" + i))})";
            insert.ExecuteNonQuery();
        });
    }

    /// <returns>Whether there was no damage on the way.</returns>
    private static bool TryRead(SqliteConnection connection, string query, Action<SqliteDataReader> read)
    {
        using var command = connection.CreateCommand();
        command.CommandText = query;
        try
        {
            using var rows = command.ExecuteReader();
            while (rows.Read())
                read(rows);
            return true;
        }
        catch (SqliteException error) when (IsDamage(error))
        {
            return false;
        }
    }
}
