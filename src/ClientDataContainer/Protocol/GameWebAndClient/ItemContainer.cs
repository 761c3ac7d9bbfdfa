using System.Text.Json.Serialization;

namespace Protocol.GameWebAndClient;

/// <summary>Items in slot order, with a capacity that ordinary additions respect.</summary>
[method: JsonConstructor]
public sealed class ItemContainer(List<ItemData> items, int capacity)
{
    // Both are written in lower case because that is how they travel.
    public List<ItemData> items { get; set; } = items;

    public int capacity { get; set; } = capacity;

    public ItemContainer(int capacity)
        : this([], capacity)
    {
    }

    /// <summary>The live list itself.</summary>
    public List<ItemData> GetValues() => items;

    public int Count() => items.Count;

    public ItemData? Find(int id)
    {
        foreach (var item in items)
        {
            if (item.Id == id)
                return item;
        }

        return null;
    }

    public bool Contains(int id) => Find(id) is not null;

    /// <summary>Slot of this very object, not of one with the same id; -1 when it is not here.</summary>
    public int GetIndex(ItemData itemData) => items.IndexOf(itemData);

    public bool TryAdd(ItemData itemData, bool canExceedMax)
    {
        if (!canExceedMax && items.Count >= capacity)
            return false;

        items.Add(itemData);
        return true;
    }

    public bool TryAddAtIndex(ItemData itemData, int indexOfInserting)
    {
        if (items.Count >= capacity || indexOfInserting < 0 || indexOfInserting > items.Count)
            return false;

        items.Insert(indexOfInserting, itemData);
        return true;
    }

    public void Remove(ItemData itemData) => items.Remove(itemData);

    public ItemData GetFirstElement() => items[0];

    public void RemoveFirstElement() => items.RemoveAt(0);

    public void Clear() => items.Clear();

    /// <summary>Trial copies of all items: they have no ids.</summary>
    public ItemContainer Copy() => new(items.ConvertAll(item => item.Copy()), capacity);

    public ItemContainer DeepCopy() => new(items.ConvertAll(item => item.DeepCopy()), capacity);
}
