using System.Text.Json;
using Microsoft.Data.Sqlite;
using MorvelCore.Network;
using MorvelUtils.Log;

namespace Vorn.LocalServer.Players;

/// <summary>
/// All players, in one file. Work on them happens inside <see cref="Transact{T}"/>, one piece at a time: it reads the
/// players it needs, and when it returns, what it saved is on the disk. When it throws, nothing of it happened.
/// </summary>
internal sealed class PlayerStore : IDisposable
{
    private static readonly TimeSpan CopyInterval = TimeSpan.FromDays(1);
    private static readonly TimeSpan CopyCheckInterval = TimeSpan.FromMinutes(1);

    private readonly Lock gate = new();
    private readonly PlayerFile file;
    private readonly TimeProvider clock;
    private readonly ITimer copying;
    private readonly SqliteConnection connection;
    private readonly SqliteCommand begin;
    private readonly SqliteCommand commit;
    private readonly SqliteCommand rollback;
    private readonly SqliteCommand insert;
    private readonly SqliteCommand update;
    private readonly SqliteCommand findIdentity;
    private readonly SqliteCommand addIdentity;
    private readonly Dictionary<string, SqliteCommand> find = [];
    private bool hasNewPlayers;

    public PlayerStore(PlayerFile file, TimeProvider clock)
    {
        this.file = file;
        this.clock = clock;
        connection = file.Open();

        // With a write-ahead log that is flushed at each commit, neither a killed process nor a power cut loses or breaks anything.
        Make("""
            PRAGMA journal_mode = WAL;
            PRAGMA synchronous = FULL;
            CREATE TABLE IF NOT EXISTS Players (
                AccountName TEXT NOT NULL PRIMARY KEY,
                AccountCode TEXT NOT NULL UNIQUE,
                Nickname TEXT NOT NULL UNIQUE COLLATE NOCASE,
                State BLOB NOT NULL);
            CREATE TABLE IF NOT EXISTS Identities (
                Kind TEXT NOT NULL,
                Id TEXT NOT NULL,
                Token BLOB NOT NULL,
                AccountName TEXT NOT NULL REFERENCES Players,
                PRIMARY KEY (Kind, Id)) WITHOUT ROWID;
            """).ExecuteNonQuery();
        begin = Make("BEGIN IMMEDIATE");
        commit = Make("COMMIT");
        rollback = Make("ROLLBACK");
        insert = Make("INSERT INTO Players VALUES ($account, $code, $nickname, $state)", "$account", "$code", "$nickname", "$state");
        findIdentity = Make("SELECT Token, AccountName FROM Identities WHERE Kind = $kind AND Id = $id", "$kind", "$id");
        addIdentity = Make("INSERT INTO Identities VALUES ($kind, $id, $token, $account)", "$kind", "$id", "$token", "$account");
        update = Make("UPDATE Players SET Nickname = $nickname, State = $state WHERE AccountName = $account", "$account", "$nickname", "$state");
        copying = clock.CreateTimer(_ => CopyWhenDue(), null, CopyCheckInterval, CopyCheckInterval);
    }

    public T Transact<T>(Func<T> work)
    {
        lock (gate)
        {
            begin.ExecuteNonQuery();
            try
            {
                var result = work();
                commit.ExecuteNonQuery();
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

    public Player? Find(string accountName) => FindBy("AccountName", accountName);

    /// <summary>Letter case does not tell players apart.</summary>
    public Player? FindByNickname(string nickname) => FindBy("Nickname", nickname);

    public Player? FindByAccountCode(string accountCode) => FindBy("AccountCode", accountCode);

    public void Add(Player player)
    {
        player.Stored = JsonSerializer.SerializeToUtf8Bytes(player, WireJson.Messages);
        Run(insert, player.AccountName, player.AccountCode, player.Nickname, player.Stored);
        hasNewPlayers = true;
    }

    public void Save(Player player)
    {
        var state = JsonSerializer.SerializeToUtf8Bytes(player, WireJson.Messages);
        if (state.AsSpan().SequenceEqual(player.Stored))
            return;

        Run(update, player.AccountName, player.Nickname, state);
        player.Stored = state;
    }

    /// <summary>The account behind a sign-in identity, and the token that proves the identity.</summary>
    public (Secret Token, string AccountName)? FindIdentity(IdentityKind kind, string id)
    {
        Set(findIdentity, kind.ToString(), id);
        using var reader = findIdentity.ExecuteReader();
        return reader.Read()
            ? (JsonSerializer.Deserialize<Secret>((byte[])reader[0], WireJson.Messages)!, reader.GetString(1))
            : null;
    }

    public void AddIdentity(IdentityKind kind, string id, Secret token, string accountName) =>
        Run(addIdentity, kind.ToString(), id, JsonSerializer.SerializeToUtf8Bytes(token, WireJson.Messages), accountName);

    public void Dispose()
    {
        copying.Dispose();
        CopyWhenDue();
        lock (gate)
        {
            foreach (var command in (SqliteCommand[])[begin, commit, rollback, insert, update, findIdentity, addIdentity, .. find.Values])
                command.Dispose();
            connection.Dispose();
        }
    }

    // Once a day, and for every new player: who is in no copy would lose all with the file, not only a day.
    private void CopyWhenDue()
    {
        lock (gate)
        {
            if (!hasNewPlayers && (clock.GetUtcNow() - file.LastCopy).Duration() < CopyInterval)
                return;

            try
            {
                file.Copy();
                hasNewPlayers = false;
            }
            catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
            {
                Log.Error($"the players cannot be copied: {error.Message}"); // the last copy is still there
            }
        }
    }

    private Player? FindBy(string column, string value)
    {
        if (!find.TryGetValue(column, out var command))
            find.Add(column, command = Make($"SELECT State FROM Players WHERE {column} = $value", "$value"));
        Set(command, value);
        if (command.ExecuteScalar() is not byte[] state)
            return null;

        var player = JsonSerializer.Deserialize<Player>(state, WireJson.Messages)!;
        player.Stored = state;
        return player;
    }

    private SqliteCommand Make(string sql, params ReadOnlySpan<string> parameters)
    {
        var command = connection.CreateCommand();
        command.CommandText = sql;
        foreach (var parameter in parameters)
            command.Parameters.Add(new SqliteParameter { ParameterName = parameter });
        return command;
    }

    private static void Run(SqliteCommand command, params ReadOnlySpan<object> values)
    {
        Set(command, values);
        command.ExecuteNonQuery();
    }

    private static void Set(SqliteCommand command, params ReadOnlySpan<object> values)
    {
        for (var i = 0; i < values.Length; i++)
            command.Parameters[i].Value = values[i];
    }
}
