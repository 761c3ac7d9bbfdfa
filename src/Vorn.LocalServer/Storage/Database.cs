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
    private static readonly TimeSpan CopyInterval = TimeSpan.FromHours(1);
    private static readonly TimeSpan CopyCheckInterval = TimeSpan.FromMinutes(1);

    private readonly Lock gate = new();
    private readonly DatabaseFile file;
    private readonly TimeProvider clock;
    private readonly ITimer copying;
    private readonly SqliteConnection connection;
    private readonly List<Statement> statements = [];
    private readonly Statement countChanges;
    private readonly LastingTrouble copyTrouble = new();

    public Database(DatabaseFile file, TimeProvider clock)
    {
        this.file = file;
        this.clock = clock;
        connection = file.Open();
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
            Execute("BEGIN IMMEDIATE");
            try
            {
                var result = work();
                Execute("COMMIT");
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

    public void Execute(string sql)
    {
        lock (gate)
        {
            using var command = MakeCommand(sql);
            command.ExecuteNonQuery();
        }
    }

    public void Dispose()
    {
        copying.Dispose();
        if (NeedsCopy)
            CopyWhenDue();
        lock (gate)
        {
            statements.ForEach(static statement => statement.Dispose());
            connection.Dispose();
        }
    }

    private SqliteCommand MakeCommand(string sql)
    {
        var command = connection.CreateCommand();
        command.CommandText = sql;
        return command;
    }

    private void RollBack()
    {
        try
        {
            Execute("ROLLBACK");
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
            if (file.IsShared || (!NeedsCopy && (clock.GetUtcNow() - file.LastCopy).Duration() < CopyInterval))
                return;

            try
            {
                file.Copy();
                NeedsCopy = false;
                copyTrouble.End();
            }
            catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
            {
                copyTrouble.Tell($"the players cannot be copied: {error.Message}"); // the last copy is still there
            }
        }
    }
}
