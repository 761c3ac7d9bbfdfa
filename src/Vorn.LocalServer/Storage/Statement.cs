using System.Globalization;
using Microsoft.Data.Sqlite;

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
        while (command.Parameters.Count < values.Length)
            command.Parameters.Add(new SqliteParameter { ParameterName = "$" + (command.Parameters.Count + 1).ToString(CultureInfo.InvariantCulture) });
        for (var i = 0; i < values.Length; i++)
            command.Parameters[i].Value = values[i];
        return command;
    }
}
