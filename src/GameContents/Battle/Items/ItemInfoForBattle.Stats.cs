using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Items;

// What the worn items add to the unit's stats. Stored items and offers count for nothing.
public sealed partial class ItemInfoForBattle
{
    /// <summary>The templates of an item: its own and those it gained by combining, up to the first that is missing.</summary>
    public static List<ItemsTemplate> GetTemplates(ItemData item)
    {
        var templates = new List<ItemsTemplate>(4);
        foreach (var id in (ReadOnlySpan<int>)[item.TID, item.TID2, item.TID3, item.TID32])
        {
            var template = TemplateContainer<ItemsTemplate>.Find(id);
            if (template.IsInvalid())
                break;
            templates.Add(template);
        }

        if (templates.Count == 0)
            Log.AssertAndError($"invalid template {item.TID}");
        return templates;
    }

    private int Sum(Func<ItemsTemplate, int> stat)
    {
        var sum = 0;
        foreach (var item in GetItemDatasInInventory())
        {
            foreach (var template in GetTemplates(item))
                sum += stat(template);
        }

        return sum;
    }

    public int GetHp(int unitStat) => unitStat + Sum(static item => item.Hp);

    public int GetPhysicalAttack(int unitStat) => unitStat + Sum(static item => item.PhysicalAttack);

    public int GetMagicalAttack(int unitStat) => unitStat + Sum(static item => item.MagicalAttack);

    public int GetPhysicalDefence(int unitStat) => unitStat + Sum(static item => item.PhysicalDefence);

    public int GetMagicalDefence(int unitStat) => unitStat + Sum(static item => item.MagicalDefence);

    public int GetSpeed(int unitStat) => unitStat + Sum(static item => item.Speed);

    public int GetCriticalRate(int unitStat) =>
        Math.Min(unitStat + Sum(static item => item.CriticalRate), MaxCriticalRateIncreasable);

    public int GetCriticalDamage(int unitStat) =>
        unitStat + Math.Min(Sum(static item => item.CriticalDamage), MaxCriticalDamageIncreasableByItem);

    public int GetEffectAccuracy(int unitStat) => unitStat + Sum(static item => item.EffectAccuracy);

    public int GetEffectResistance(int unitStat) => unitStat + Sum(static item => item.EffectResistance);

    public int GetPhysicalDefenceIgnorance(int unitStat) => unitStat + Sum(static item => item.PhysicalDefenceIgnorance);

    public int GetMagicalDefenceIgnorance(int unitStat) => unitStat + Sum(static item => item.MagicalDefenceIgnorance);
}
