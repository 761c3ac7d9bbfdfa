using Vorn.LocalServer.Storage;

namespace Vorn.LocalServer.Chats;

/// <summary>The latest lines of every room. Their ids go on growing through restarts, because clients ask for what is newer than the last one they know.</summary>
internal sealed class ChatStore
{
    public const int MostKept = 100;

    private readonly Statement add;
    private readonly Statement forget;
    private readonly Statement read;
    private readonly Statement newest;

    public ChatStore(Database database)
    {
        add = database.Prepare("INSERT INTO Chats (Room, Line) VALUES ($1, $2) RETURNING Id");
        forget = database.Prepare("DELETE FROM Chats WHERE Room = $1 AND Id <= (SELECT Id FROM Chats WHERE Room = $1 ORDER BY Id DESC LIMIT 1 OFFSET $2)");
        read = database.Prepare("SELECT Id, Line FROM Chats WHERE Room = $1 AND Id > $2 ORDER BY Id DESC LIMIT $3");
        newest = database.Prepare("SELECT MAX(Id) FROM Chats WHERE Room = $1");
    }

    public long Add(string room, ChatLine line)
    {
        var id = (long)add.Ask(room, StoredRecord.Write(line))!;
        forget.Run(room, MostKept);
        return id;
    }

    /// <summary>Whoever has a room of the same name one day begins anew.</summary>
    public void Clear(string room) => forget.Run(room, 0);

    /// <summary>The newest first.</summary>
    public List<(long Id, ChatLine Line)> Newer(string room, long id, int most = MostKept) =>
        read.Read(static row => (row.GetInt64(0), StoredRecord.Read<ChatLine>((byte[])row[1])), room, id, most);

    /// <summary>-1 in an empty room.</summary>
    public long Newest(string room) => newest.Ask(room) is long id ? id : -1;
}
