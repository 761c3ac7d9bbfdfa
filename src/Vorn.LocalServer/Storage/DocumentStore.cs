namespace Vorn.LocalServer.Storage;

/// <summary>Records that are asked for by their name only. Those with the same beginning can be cleared away together.</summary>
internal sealed class DocumentStore
{
    private readonly Statement find;
    private readonly Statement exists;
    private readonly Statement save;
    private readonly Statement remove;
    private readonly Statement forget;

    public DocumentStore(Database database)
    {
        find = database.Prepare("SELECT State FROM Documents WHERE Name = $1");
        exists = database.Prepare("SELECT 1 FROM Documents WHERE Name = $1");
        save = database.Prepare("INSERT INTO Documents VALUES ($1, $2) ON CONFLICT DO UPDATE SET State = excluded.State");
        remove = database.Prepare("DELETE FROM Documents WHERE Name = $1");
        forget = database.Prepare("DELETE FROM Documents WHERE Name > $1 AND Name < $2");
    }

    public T? Find<T>(string name) where T : class =>
        find.Ask(name) is byte[] state ? StoredRecord.Read<T>(state) : null;

    public void Save<T>(string name, T document) where T : class => save.Run(name, StoredRecord.Write(document));

    public bool Exists(string name) => exists.Ask(name) is not null;

    public void Remove(string name) => remove.Run(name);

    /// <summary>Whatever stands between the two names in the order of the alphabet.</summary>
    public void Forget(string after, string before) => forget.Run(after, before);
}
