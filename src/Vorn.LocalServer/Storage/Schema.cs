using Vorn.LocalServer.Chats;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Storage;

/// <summary>
/// The tables of the players' file. Each name has an index: when a letter of either becomes another one, they don't fit together any more, and the record
/// tells the right name.
/// </summary>
internal static class Schema
{
    /// <summary>
    /// All that is worth to be saved from a damaged file. The record comes last. Documents are of many types, so a flawed one is given up: most are made anew,
    /// and a sign-in can be connected again.
    /// </summary>
    public static readonly (string Table, string[] Columns, Type? Record)[] Tables =
    [
        ("Players", ["AccountName", "AccountCode", "Nickname", "State"], typeof(Player)),
        ("Clans", ["Name", "State"], typeof(Clan)),
        ("Chats", ["Id", "Room", "Line"], typeof(ChatLine)),
        ("Documents", ["Name", "State"], null),
    ];

    /// <summary>Where the records are found, also in files of earlier versions, which had a table for sign-ins.</summary>
    public static readonly (string From, string Table, string[] Columns, Type? Record)[] Sources =
    [
        .. Tables.Select(static table => (table.Table, table.Table, table.Columns, table.Record)),
        ("""
        (SELECT 'identity/' || Kind || '/' || Id AS Name,
            CAST(json_object('Token', json_remove(CAST(Token AS TEXT), '$.Checksum'), 'AccountName', AccountName) AS BLOB) AS State FROM Identities)
        """, "Documents", ["Name", "State"], null),
    ];

    /// <summary>As SQLite keeps it, too.</summary>
    public static readonly string Sql = string.Join(";\n",
    [
        """
        CREATE TABLE Players (
            AccountName TEXT NOT NULL PRIMARY KEY,
            AccountCode TEXT NOT NULL UNIQUE,
            Nickname TEXT NOT NULL UNIQUE COLLATE NOCASE,
            State BLOB NOT NULL,
            Text AS (CAST(State AS TEXT)),
            ClanName TEXT AS (Text ->> '$.ClanName'),
            Trophies INTEGER AS (Text ->> '$.Resources.TrophyPoint'),
            HighestTrophies INTEGER AS (Text ->> '$.Resources.HighestTrophyPoint'),
            Labyrinth INTEGER AS (Text ->> '$.Resources.HighestPveRecord'),
            Scarecrow INTEGER AS (Text ->> '$.Resources.HighestPveScarecrowRecord'),
            Golem INTEGER AS (Text ->> '$.Resources.HighestPveGolemRecord'),
            Dragon INTEGER AS (Text ->> '$.Resources.HighestPveDragonRecord'),
            SoloArena INTEGER AS (Text ->> '$.SoloArenaPoint'),
            Tournament INTEGER AS (Text ->> '$.Tournament.Point'),
            ClanDungeon INTEGER AS (Text ->> '$.ClanDungeonScore'),
            ArenaWins INTEGER AS (Text ->> '$.ArenaWins'))
        """,
        "CREATE TABLE Clans (Name TEXT NOT NULL PRIMARY KEY, State BLOB NOT NULL)",
        "CREATE TABLE Chats (Id INTEGER PRIMARY KEY AUTOINCREMENT, Room TEXT NOT NULL, Line BLOB NOT NULL)",
        "CREATE TABLE Documents (Name TEXT NOT NULL PRIMARY KEY, State BLOB NOT NULL)",
        "CREATE TABLE GivenAnswers (Number INTEGER PRIMARY KEY, Name BLOB NOT NULL UNIQUE, Answer BLOB NOT NULL)",
        "CREATE INDEX ChatsByRoom ON Chats (Room, Id)",
        "CREATE INDEX PlayersByClan ON Players (ClanName)",
        .. Enum.GetNames<Board>().Select(static board => $"CREATE INDEX PlayersBy{board} ON Players ({board})"),
    ]);
}
