using Microsoft.Data.Sqlite;
using MorvelUtils.Log;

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
    private readonly Statement begin;
    private readonly Statement commit;
    private readonly Statement rollback;
    private readonly Statement countChanges;

    public Database(DatabaseFile file, TimeProvider clock)
    {
        this.file = file;
        this.clock = clock;
        connection = file.Open();

        // With a write-ahead log that is flushed at each commit, neither a killed process nor a power cut loses or breaks anything.
        Create("PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL");
        begin = Prepare("BEGIN IMMEDIATE");
        commit = Prepare("COMMIT");
        rollback = Prepare("ROLLBACK");
        countChanges = Prepare("SELECT total_changes()");
        copying = clock.CreateTimer(_ => CopyWhenDue(), null, CopyCheckInterval, CopyCheckInterval);
    }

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
            begin.Run();
            try
            {
                var result = work();
                commit.Run();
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
            var command = connection.CreateCommand();
            command.CommandText = sql;
            var statement = new Statement(command);
            statements.Add(statement);
            return statement;
        }
    }

    /// <summary>Makes tables and indexes that are not there yet.</summary>
    public void Create(string sql)
    {
        lock (gate)
        {
            using var command = connection.CreateCommand();
            command.CommandText = sql;
            command.ExecuteNonQuery();
        }
    }

    public void Dispose()
    {
        copying.Dispose();
        CopyWhenDue();
        lock (gate)
        {
            statements.ForEach(static statement => statement.Dispose());
            connection.Dispose();
        }
    }

    private void RollBack()
    {
        try
        {
            rollback.Run();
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
