using System.Text;
using ClientDataContainer;
using MorvelUtils.Log;

/// <summary>
/// The table of one record type, for the whole process. Lookups never give null: a miss gives the invalid record.
/// Once loaded, everything is read-only and may be read from any thread.
/// </summary>
public static class TemplateContainer<T> where T : TemplateBase, new()
{
    private static volatile TemplateTable<T> table = new();
    private static volatile TemplateTable<T>? next;

    public static T InvalidData { get; } = new();

    /// <summary>The records in the order of their file.</summary>
    public static IReadOnlyList<T> Values => table.Records;

    private static TemplateTable<T> TableToFill => next ?? table;

    /// <summary>Adds the records of a JSON array. Records that are there already keep their keys.</summary>
    public static void Load(string content) => TableToFill.Add(TableReader.Read<T>(Encoding.UTF8.GetBytes(content)));

    public static void Load(string path, string fileName)
    {
        var content = File.ReadAllBytes(Path.Combine(path, fileName));
        if (content.Length == 0)
            Log.ErrorAndExit($"not found file. {fileName}");
        TableToFill.Add(TableReader.Read<T>(content));
    }

    public static void Clear() => table = new TemplateTable<T>();

    public static void MakeReference() => TableToFill.Resolve();

    public static T Find(int key) => table.Find(key) ?? InvalidData;

    public static T Find(string? key) => table.Find(key) ?? InvalidData;

    public static T[] Find(Func<T, bool> whereFunc) =>
        table.Records.Count > 0 ? FindInDataMap(whereFunc) : FindInSKeyDataMap(whereFunc);

    public static T[] FindInDataMap(Func<T, bool> whereFunc) => [.. table.Records.Where(whereFunc)];

    public static T[] FindInSKeyDataMap(Func<T, bool> whereFunc) => [.. table.RecordsByName.Where(whereFunc)];

    /// <summary>
    /// From here to <see cref="Publish"/> the loading operations fill a new table, while lookups still answer from
    /// the old one: a server or battle in the same process never meets half a table.
    /// </summary>
    internal static void Prepare() => next = new TemplateTable<T>();

    internal static void Publish()
    {
        table = TableToFill;
        next = null;
    }

    internal static void Abandon() => next = null;

    /// <summary>As <see cref="Find(string)"/>, for records that look for each other while they are loaded.</summary>
    internal static T FindWhileLoading(string? key) => TableToFill.Find(key) ?? InvalidData;

    internal static T FindWhileLoading(int key) => TableToFill.Find(key) ?? InvalidData;
}
