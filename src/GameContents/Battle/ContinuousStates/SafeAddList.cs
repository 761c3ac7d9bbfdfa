using MorvelUtils.Log;

namespace GameContents.Battle.ContinuousStates;

/// <summary>A fixed number of slots, each an ordered list, with a cap on what the owner holds in all.</summary>
/// <param name="getTotalCount">Counts what the owner holds.</param>
public sealed class SafeAddList<T>(int max, int maxTotalCount, Func<int> getTotalCount)
{
    // A unit has sixty slots and fills a handful, so a slot's list is made when something asks for it.
    private readonly List<T>?[] elements = new List<T>?[max];

    public int Max => elements.Length;

    public bool CheckIndex(int index)
    {
        if (index >= 0 && index < elements.Length)
            return true;

        Log.AssertAndError($"Invalid index {index}");
        return false;
    }

    public bool Add(int index, T item)
    {
        if (!CheckIndex(index) || getTotalCount() >= maxTotalCount)
            return false;

        (elements[index] ??= []).Add(item);
        return true;
    }

    public void Remove(int index, T item)
    {
        if (CheckIndex(index))
            elements[index]?.Remove(item);
    }

    public void RemoveAll(int index)
    {
        if (CheckIndex(index))
            elements[index]?.Clear();
    }

    /// <summary>The slot's own list, in the order of addition.</summary>
    public List<T>? GetListAt(int index) => CheckIndex(index) ? elements[index] ??= [] : null;

    public bool IsEmptyAt(int index) => !CheckIndex(index) || elements[index] is not { Count: > 0 };

    public int Count()
    {
        var count = 0;
        foreach (var slot in elements)
            count += slot?.Count ?? 0;
        return count;
    }

    public void Clear()
    {
        foreach (var slot in elements)
            slot?.Clear();
    }
}
