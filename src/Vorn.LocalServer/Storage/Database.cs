using Microsoft.Data.Sqlite;
using MorvelUtils.Log;
using SQLitePCL;

namespace Vorn.LocalServer.Storage;

/// <summary>
/// Everything the servers remember. Work on it happens inside <see cref="Transact{T}"/>, one piece at a time: when it
/// returns, what it stored is on the disk. When it throws, nothing of it happened.
/// </summary>
internal sealed class Database : IDisposable
{
    private static readonly TimeSpan CopyInterval = TimeSpan.FromDays(1);
    private static readonly TimeSpan CopyCheckInterval = TimeSpan.FromMinutes(1);

    private readonly Lock gate = new();
    private readonly DatabaseFile file;
    private readonly TimeProvider clock;
    private readonly ITimer copying;
    private readonly SqliteConnection connection;
    private readonly List<Statement> statements = [];
    private readonly List<string> newTables = []; // of the running transaction, or of one that came to nothing: whoever uses them makes them only once
    private readonly SqliteCommand begin;
    private readonly SqliteCommand commit;
    private readonly SqliteCommand rollback;
    private readonly Statement countChanges;

    public Database(DatabaseFile file, TimeProvider clock)
    {
        this.file = file;
        this.clock = clock;
        connection = file.Open();
        begin = MakeCommand("BEGIN IMMEDIATE");
        commit = MakeCommand("COMMIT");
        rollback = MakeCommand("ROLLBACK");
        countChanges = Prepare("SELECT total_changes()");
        copying = clock.CreateTimer(_ => CopyWhenDue(), null, CopyCheckInterval, CopyCheckInterval);
    }

    /// <summary>Whether it is the disk that refuses, and not a fault of ours: it is full, read-only, broken or somebody else's.</summary>
    public static bool IsOfDisk(SqliteException error) => error.SqliteErrorCode is raw.SQLITE_FULL or raw.SQLITE_IOERR or raw.SQLITE_READONLY or raw.SQLITE_CANTOPEN;

    /// <summary>Set when something was stored that no copy has and that would be missed sorely.</summary>
    public bool NeedsCopy { get; set; }

    /// <summary>Told before each piece of work, so that it finds what is stored up to date.</summary>
    public Action? Beginning { get; set; }

    /// <summary>Grows with every row that is written.</summary>
    public long Changes => (long)countChanges.Ask()!;

    public T Transact<T>(Func<T> work)
    {
        lock (gate)
        {
            Beginning?.Invoke();
            begin.ExecuteNonQuery();
            try
            {
                newTables.ForEach(Execute);
                var result = work();
                commit.ExecuteNonQuery();
                newTables.Clear();
                return result;
            }
            catch
            {
                RollBack();
                throw;
            }
        }
    }

    public void Transact(Action work) => Transact(() =>
    {
        work();
        return true;
    });

    /// <summary>A statement for many uses. Its parameters are named $1, $2 and so on.</summary>
    public Statement Prepare(string sql)
    {
        lock (gate) // the connection serves one at a time
        {
            var statement = new Statement(MakeCommand(sql));
            statements.Add(statement);
            return statement;
        }
    }

    /// <summary>Makes tables and indexes that are not there yet.</summary>
    public void Create(string sql)
    {
        lock (gate)
        {
            Execute(sql);
            if (raw.sqlite3_get_autocommit(connection.Handle) == 0)
                newTables.Add(sql);
        }
    }

    public void Dispose()
    {
        copying.Dispose();
        CopyWhenDue();
        lock (gate)
        {
            statements.ForEach(static statement => statement.Dispose());
            begin.Dispose();
            commit.Dispose();
            rollback.Dispose();
            connection.Dispose();
        }
    }

    private SqliteCommand MakeCommand(string sql)
    {
        var command = connection.CreateCommand();
        command.CommandText = sql;
        return command;
    }

    private void Execute(string sql)
    {
        using var command = MakeCommand(sql);
        command.ExecuteNonQuery();
    }

    private void RollBack()
    {
        try
        {
            rollback.ExecuteNonQuery();
        }
        catch (SqliteException)
        {
            // On a full disk the transaction has ended by itself. The error before this one says why.
        }
    }

    private void CopyWhenDue()
    {
        lock (gate)
        {
            if (!NeedsCopy && (clock.GetUtcNow() - file.LastCopy).Duration() < CopyInterval)
                return;

            try
            {
                file.Copy();
                NeedsCopy = false;
            }
            catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
            {
                Log.Error($"the players cannot be copied: {error.Message}"); // the last copy is still there
            }
        }
    }
}
