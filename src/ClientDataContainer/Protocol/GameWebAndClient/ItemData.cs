using System.Text.Json.Serialization;

namespace Protocol.GameWebAndClient;

/// <summary>One item of a battle. Its templates are <see cref="TID"/>, <see cref="TID2"/>, <see cref="TID3"/> and <see cref="TID32"/>, as far as it has been combined; -1 means none.</summary>
[method: JsonConstructor]
public sealed class ItemData(int id, int tid)
{
    /// <summary>Unique within one game; -1 for a wish or a trial copy.</summary>
    public int Id { get; set; } = id;

    public int TID { get; set; } = tid;
    public string Owner { get; set; } = "";
    public bool Removed { get; private set; }
    public int TID2 { get; set; } = -1;
    public int TID3 { get; set; } = -1;
    public int TID32 { get; set; } = -1;

    public void Set(int tid2, int tid3, int tid32)
    {
        TID2 = tid2;
        TID3 = tid3;
        TID32 = tid32;
    }

    public int GetLevel() => TID2 == -1 ? 1 : TID3 == -1 ? 2 : 3;

    /// <summary>A trial copy: it has no id.</summary>
    public ItemData Copy() => CopyWithId(-1);

    public ItemData DeepCopy() => CopyWithId(Id);

    /// <summary>Called on the item that a combination consumes. The mark stays off, as all peers expect it.</summary>
    public void RemoveByCombination() => Removed = false;

    private ItemData CopyWithId(int id) => new(id, TID) { Owner = Owner, TID2 = TID2, TID3 = TID3, TID32 = TID32 };
}
