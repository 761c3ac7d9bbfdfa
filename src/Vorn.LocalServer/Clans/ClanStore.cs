/*
 * Keeps each clan as one serialized record in the database, under its exact name. Lookups
 * deserialize what they find, so a change to a clan lasts only once Save is called. Save writes
 * the whole record: of two copies of the same clan, the one saved last overwrites the other's
 * changes.
 */
using MorvelUtils.Math;
using Vorn.LocalServer.Storage;

namespace Vorn.LocalServer.Clans;

internal sealed class ClanStore
{
    private readonly Statement find;
    private readonly Statement findNameLike;
    private readonly Statement save;
    private readonly Statement remove;
    private readonly Statement search;
    private readonly Statement all;
    private readonly Statement findByApplicant;
    private readonly IRandomGenerator random;

    public ClanStore(Database database, IRandomGenerator random)
    {
        this.random = random;
        find = database.Prepare("SELECT State FROM Clans WHERE Name = $1");
        // NOCASE folds only the letters A to Z, so names that differ in the case of other letters
        // count as different.
        findNameLike = database.Prepare("SELECT Name FROM Clans WHERE Name = $1 COLLATE NOCASE");
        save = database.Prepare("INSERT INTO Clans VALUES ($1, $2) ON CONFLICT DO UPDATE SET State = excluded.State");
        remove = database.Prepare("DELETE FROM Clans WHERE Name = $1");
        // Shorter names hold less besides the text and so come first: "ar" finds "Arc" before
        // "Bears".
        search = database.Prepare("SELECT State FROM Clans WHERE instr(lower(Name), lower($1)) > 0 ORDER BY length(Name), Name LIMIT $2");
        all = database.Prepare("SELECT State FROM Clans ORDER BY Name");
        // Applications exist only inside the serialized state, so this looks through the JSON of
        // the stored clans. Renaming Applications or AccountName in Clan would make it find
        // nobody.
        findByApplicant = database.Prepare("""
            SELECT State FROM Clans WHERE EXISTS (
                SELECT 1 FROM json_each(CAST(State AS TEXT), '$.Applications') WHERE value ->> '$.AccountName' = $1)
            """);
    }

    /// <summary>For a new clan. Letter case makes no other name of it.</summary>
    public bool IsTaken(string name) => findNameLike.Ask(name) is not null;

    /// <summary>Two old clans may have names that differ only in letter case.</summary>
    public Clan? Find(string name) => find.Ask(name) is byte[] state ? Read(state) : null;

    public void Save(Clan clan) => save.Run(clan.Name, StoredRecord.Write(clan));

    public void Remove(Clan clan) => remove.Run(clan.Name);

    /// <summary>Clans whose name holds the text, the closest first.</summary>
    public List<Clan> Search(string text, int most) => search.Read(static row => Read((byte[])row[0]), text, most);

    public List<Clan> All() => all.Read(static row => Read((byte[])row[0]));

    /// <summary>In any order.</summary>
    public List<Clan> Pick(int most) => [.. All().OrderBy(_ => random.GetRandom(int.MaxValue)).Take(most)];

    public List<Clan> FindByApplicant(string accountName) => findByApplicant.Read(static row => Read((byte[])row[0]), accountName);

    private static Clan Read(byte[] state) => StoredRecord.Read<Clan>(state);
}
