using Microsoft.Data.Sqlite;
using Vorn.LocalServer.Storage;

namespace Vorn.LocalServer.Players;

/// <summary>All players. Whoever works with them does so inside <see cref="Transact{T}"/>: the players that were read before may have changed.</summary>
internal sealed class PlayerStore
{
    private readonly Database database;
    private readonly Statement insert;
    private readonly Statement update;
    private readonly Statement findByAccount;
    private readonly Statement findByNickname;
    private readonly Statement findNickname;
    private readonly Statement findByCode;
    private readonly Statement findByClan;
    private readonly Statement countByClan;
    private readonly Statement findClanBuyers;
    private readonly Statement findLatestPeople;

    public PlayerStore(Database database)
    {
        this.database = database;
        insert = database.Prepare("INSERT INTO Players VALUES ($1, $2, $3, $4)");
        update = database.Prepare("UPDATE Players SET Nickname = $2, State = $3 WHERE AccountName = $1");
        findByAccount = database.Prepare("SELECT State FROM Players WHERE AccountName = $1");
        findByNickname = database.Prepare("SELECT State FROM Players WHERE Nickname = $1");
        findNickname = database.Prepare("SELECT Nickname FROM Players WHERE AccountName = $1");
        findByCode = database.Prepare("SELECT State FROM Players WHERE AccountCode = $1");
        findByClan = database.Prepare("SELECT State FROM Players WHERE ClanName = $1");
        countByClan = database.Prepare("SELECT COUNT(*) FROM Players WHERE ClanName = $1");
        findClanBuyers = database.Prepare("SELECT State FROM Players WHERE Text ->> '$.ClanPurchases[0]' IS NOT NULL");
        findLatestPeople = database.Prepare("SELECT State FROM Players WHERE Text ->> '$.IsComputer' IS NOT 1 AND Text ->> '$.LastLogin' > 0 ORDER BY Text ->> '$.LastLogin' DESC LIMIT $1");
    }

    /// <inheritdoc cref="Database.Transact{T}"/>
    public T Transact<T>(Func<T> work) => database.Transact(work);

    /// <inheritdoc cref="Database.Transact{T}"/>
    public void Transact(Action work) => database.Transact(work);

    public Player? Find(string accountName) => Read(findByAccount.Ask(accountName));

    /// <summary>Letter case does not tell players apart.</summary>
    public Player? FindByNickname(string nickname) => Read(findByNickname.Ask(nickname));

    /// <summary>What the player is called now. Null when there is no such account.</summary>
    public string? NicknameOf(string accountName) => findNickname.Ask(accountName) as string;

    public Player? FindByAccountCode(string accountCode) => Read(findByCode.Ask(accountCode));

    /// <param name="clanName">Empty for all who have no clan.</param>
    public List<Player> FindByClan(string clanName) => findByClan.Read(Read, clanName);

    public int CountByClan(string clanName) => (int)(long)countByClan.Ask(clanName)!;

    /// <summary>Whoever has bought something in the clan shop that is sold in small numbers.</summary>
    public List<Player> FindClanBuyers() => findClanBuyers.Read(Read);

    /// <summary>Whoever has logged in last comes first. Computer players are left out.</summary>
    public List<Player> FindLatestPeople(int count) => findLatestPeople.Read(Read, count);

    public void Add(Player player)
    {
        player.Stored = StoredRecord.Write(player);
        insert.Run(player.AccountName, player.AccountCode, player.Nickname, player.Stored);
        database.NeedsCopy = true; // who is in no copy would lose all with the file, not only a day
    }

    public void Save(Player player)
    {
        var state = StoredRecord.Write(player);
        if (state.AsSpan().SequenceEqual(player.Stored))
            return;

        update.Run(player.AccountName, player.Nickname, state);
        player.Stored = state;
    }

    public static Player Read(SqliteDataReader row) => Read(row[0])!;

    private static Player? Read(object? state)
    {
        if (state is not byte[] bytes)
            return null;

        var player = StoredRecord.Read<Player>(bytes);
        player.Stored = bytes;
        return player;
    }
}
