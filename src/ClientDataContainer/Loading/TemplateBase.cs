using System.Runtime.CompilerServices;
using MorvelUtils.Log;

/// <summary>
/// Base of every record of the game data. A record made by its constructor alone is the invalid record of its table:
/// lookups and references give it instead of null, and callers ask <see cref="IsInvalid"/>.
/// </summary>
public abstract class TemplateBase : ITemplate
{
    public const int InvalidDataId = -1;

    public int Id { get; set; } = InvalidDataId;

    public string StringId { get; set; } = "";

    /// <summary>The record class of a table is named like the table with "Template" after it.</summary>
    public string TableName => GetType().Name.Replace("Template", "");

    public virtual void MakeReference()
    {
    }

    public virtual void Join()
    {
    }

    public bool IsInvalid() => Id == InvalidDataId;

    protected static T Invalid<T>() where T : TemplateBase, new() => TemplateContainer<T>.InvalidData;

    /// <summary>The named record, which must be there: a miss is logged, an empty name as well.</summary>
    protected T Required<T>(string key, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
        where T : TemplateBase, new()
    {
        var record = TemplateContainer<T>.FindWhileLoading(key);
        if (record.IsInvalid())
            Log.ErrorAndExit($"{TableName} Reference not found!. Id : {key}", file, line);
        return record;
    }

    /// <summary>The named record, or the invalid one when nothing is named; only a wrong name is logged.</summary>
    protected T Optional<T>(string key, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
        where T : TemplateBase, new() =>
        string.IsNullOrEmpty(key) ? Invalid<T>() : Required<T>(key, file, line);

    /// <summary>One record for each name, in their order; each miss is logged and leaves the invalid record in its place.</summary>
    protected List<T> RequiredList<T>(List<string> keys, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
        where T : TemplateBase, new()
    {
        var records = new List<T>(keys.Count);
        foreach (var key in keys)
            records.Add(Required<T>(key, file, line));
        return records;
    }
}
