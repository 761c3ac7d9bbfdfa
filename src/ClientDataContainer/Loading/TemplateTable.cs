/// <summary>The records of one table under their two keys. For each key on its own the first record wins.</summary>
internal sealed class TemplateTable<T> where T : TemplateBase
{
    private readonly List<T> records = [];
    private readonly Dictionary<int, T> dataMap = [];
    private readonly Dictionary<string, T> sKeyDataMap = [];

    /// <summary>The records that can be found by number, in the order of the file.</summary>
    public IReadOnlyList<T> Records => records;

    public IReadOnlyCollection<T> RecordsByName => sKeyDataMap.Values;

    public void Add(List<T> loaded)
    {
        dataMap.EnsureCapacity(dataMap.Count + loaded.Count);
        sKeyDataMap.EnsureCapacity(sKeyDataMap.Count + loaded.Count);
        foreach (var record in loaded)
        {
            sKeyDataMap.TryAdd(record.StringId, record);
            if (dataMap.TryAdd(record.Id, record))
                records.Add(record);
        }
    }

    public T? Find(int key) => dataMap.GetValueOrDefault(key);

    public T? Find(string? key) => string.IsNullOrEmpty(key) ? null : sKeyDataMap.GetValueOrDefault(key);

    public void Resolve()
    {
        foreach (var record in records)
        {
            record.MakeReference();
            record.Join();
        }
    }
}
