using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Items;

// What the worn items add to the unit's stats. Stored items and offers count for nothing.
public sealed partial class ItemInfoForBattle
{
    private WornItems? wornItems;
    private bool isCountKept;

    private WornItems Worn => isCountKept ? wornItems! : Count();

    private WornItems Count() => (wornItems ??= new WornItems()).Count(GetItemDatasInInventory());

    /// <summary>
    /// For calculations that ask for dozens of stats in a row: until <see cref="EndKeepingCount"/> nobody looks again whether
    /// the worn items have changed.
    /// </summary>
    /// <returns>False when a calculation around this one does so already; it will also end it.</returns>
    internal bool TryKeepCount()
    {
        if (isCountKept)
            return false;

        Count();
        return isCountKept = true;
    }

    /// <summary>For one look at the unit's stats with one more item. The items themselves stay as they are.</summary>
    internal ItemInfoForBattle LookWith(ItemData item) =>
        new(itemInfo, check: false) { master = master, wornItems = Worn.With(item), isCountKept = true };

    internal void EndKeepingCount() => isCountKept = false;

    /// <summary>The records that an item consists of: its own first, then what it gained by combining.</summary>
    public static List<ItemsTemplate> GetTemplates(ItemData item)
    {
        var template = TemplateContainer<ItemsTemplate>.Find(item.TID);
        if (template.IsInvalid())
        {
            Log.AssertAndError($"invalid template {item.TID}");
            return [];
        }

        List<ItemsTemplate> templates = [template];
        foreach (var id in (ReadOnlySpan<int>)[item.TID2, item.TID3, item.TID32])
        {
            if (id == TemplateBase.InvalidDataId || TemplateContainer<ItemsTemplate>.Find(id) is not { } gained || gained.IsInvalid())
                break;
            templates.Add(gained);
        }

        return templates;
    }

    public int GetHp(int unitStat) => unitStat + Worn.Stats.Hp;

    public int GetPhysicalAttack(int unitStat) => unitStat + Worn.Stats.PhysicalAttack;

    public int GetMagicalAttack(int unitStat) => unitStat + Worn.Stats.MagicalAttack;

    public int GetPhysicalDefence(int unitStat) => unitStat + Worn.Stats.PhysicalDefence;

    public int GetMagicalDefence(int unitStat) => unitStat + Worn.Stats.MagicalDefence;

    public int GetSpeed(int unitStat) => unitStat + Worn.Stats.Speed;

    public int GetCriticalRate(int unitStat) => Math.Min(unitStat + Worn.Stats.CriticalRate, MaxCriticalRateIncreasable);

    public int GetCriticalDamage(int unitStat) => unitStat + Math.Min(Worn.Stats.CriticalDamage, MaxCriticalDamageIncreasableByItem);

    public int GetEffectAccuracy(int unitStat) => unitStat + Worn.Stats.EffectAccuracy;

    public int GetEffectResistance(int unitStat) => unitStat + Worn.Stats.EffectResistance;

    public int GetPhysicalDefenceIgnorance(int unitStat) => unitStat + Worn.Stats.PhysicalDefenceIgnorance;

    public int GetMagicalDefenceIgnorance(int unitStat) => unitStat + Worn.Stats.MagicalDefenceIgnorance;
}
