using System.Globalization;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Vorn.LocalServer.Storage;

internal sealed class Statement(SqliteCommand command) : IDisposable
{
    public void Run(params ReadOnlySpan<object> values) => With(values).ExecuteNonQuery();

    /// <summary>The first value of the first row, or null.</summary>
    public object? Ask(params ReadOnlySpan<object> values) => With(values).ExecuteScalar();

    /// <summary>What <paramref name="read"/> makes of each row.</summary>
    public List<T> Read<T>(Func<SqliteDataReader, T> read, params ReadOnlySpan<object> values)
    {
        using var reader = With(values).ExecuteReader();
        var rows = new List<T>();
        while (reader.Read())
            rows.Add(read(reader));
        return rows;
    }

    public void Dispose() => command.Dispose();

    private SqliteCommand With(ReadOnlySpan<object> values)
    {
        // On a full disk a transaction can end by itself. What comes after that would be stored without what came before.
        if (raw.sqlite3_get_autocommit(command.Connection!.Handle) != 0)
            throw new InvalidOperationException($"outside of a transaction: {command.CommandText}");

        while (command.Parameters.Count < values.Length)
            command.Parameters.Add(new SqliteParameter { ParameterName = "$" + (command.Parameters.Count + 1).ToString(CultureInfo.InvariantCulture) });
        for (var i = 0; i < values.Length; i++)
            command.Parameters[i].Value = values[i];
        return command;
    }
}
