using ClientDataContainer;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Items;

/// <summary>
/// What worn items add up to. A battle asks for it hundreds of times in every turn while the items hardly ever change, so
/// the sums stay until a slot holds something else.
/// </summary>
internal sealed class WornItems
{
    private readonly List<(int Tid, int Tid2, int Tid3, int Tid32)> counted = [];
    private readonly int[] races = new int[(int)RaceType.Max];
    private readonly int[] materials = new int[(int)MaterialType.Max];

    /// <summary>Of all templates that the items carry.</summary>
    public BaseStats Stats { get; private set; } = new();

    /// <summary>Copies of one template count once, and what an item gained by combining does not count.</summary>
    public int CountOf(RaceType race) => races[(int)race];

    /// <inheritdoc cref="CountOf(RaceType)"/>
    public int CountOf(MaterialType material) => materials[(int)material];

    /// <summary>A count of its own with one more item.</summary>
    public WornItems With(ItemData item)
    {
        var more = new WornItems { Stats = new BaseStats() };
        more.Stats.Add(Stats);
        more.counted.AddRange(counted);
        races.CopyTo(more.races, 0);
        materials.CopyTo(more.materials, 0);
        more.Add(item);
        return more;
    }

    public WornItems Count(List<ItemData> items)
    {
        if (IsCounted(items))
            return this;

        if (counted.Count > 0)
        {
            counted.Clear();
            Array.Clear(races);
            Array.Clear(materials);
            Stats = new BaseStats();
        }

        counted.EnsureCapacity(items.Count);
        foreach (var item in items)
            Add(item);
        return this;
    }

    private void Add(ItemData item)
    {
        var template = TemplateContainer<ItemsTemplate>.Find(item.TID);
        if (template.IsInvalid())
            Log.AssertAndError($"invalid template {item.TID}");
        else
            Add(item, template);
        counted.Add(KeyOf(item));
    }

    private bool IsCounted(List<ItemData> items)
    {
        if (counted.Count != items.Count)
            return false;

        for (var slot = 0; slot < items.Count; slot++)
        {
            if (counted[slot] != KeyOf(items[slot]))
                return false;
        }

        return true;
    }

    private static (int Tid, int Tid2, int Tid3, int Tid32) KeyOf(ItemData item) => (item.TID, item.TID2, item.TID3, item.TID32);

    private void Add(ItemData item, ItemsTemplate template)
    {
        if (!IsWornBefore(item.TID))
        {
            races[(int)template.Race]++;
            materials[(int)template.Material]++;
        }

        // As ItemInfoForBattle.GetTemplates has it, but without a list: computer players try on thousands of items in a game.
        Stats.Add(template);
        foreach (var id in (ReadOnlySpan<int>)[item.TID2, item.TID3, item.TID32])
        {
            if (id == TemplateBase.InvalidDataId)
                return;

            var gained = TemplateContainer<ItemsTemplate>.Find(id);
            if (gained.IsInvalid())
                return;
            Stats.Add(gained);
        }
    }

    private bool IsWornBefore(int templateId)
    {
        foreach (var earlier in counted)
        {
            if (earlier.Tid == templateId)
                return true;
        }

        return false;
    }
}
