/*
 * Boils a unit's stats, skills and item sets down to one number, for the items it has or for a set
 * being tried. GetTotalPower picks the weights by role, joins attack and defence power, and the
 * overload with a number then applies speed and the last set bonuses. GetPrecalculatedTotalPower
 * runs the same sum with one more item, on a view or a copy, so that purchases can be compared.
 * Results are cut to whole numbers between the stages, so changing where that happens changes the
 * outcome.
 */
using ClientDataContainer;
using GameContents.Battle.Items;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Units;

// One number for how strong the unit is with a given set of items. Computer players shop by it inside the simulation, so it
// has to come out the same everywhere.
public partial class Unit
{
    public int GetCurrentTotalPower() => GetTotalPower(ItemInfo);

    public int GetTotalPower(ItemInfoForBattle itemInfo)
    {
        // Some parts count the unit's own items, also when others are tried.
        var keepsOwn = ItemInfo.TryKeepCount();
        // Each flag tells whether this call started the keeping. Only what was started here is
        // ended in the finally block, so an outer call that is still keeping counts isn't cut
        // short, nor is one left running after an exception.
        var keepsTried = itemInfo.TryKeepCount();
        try
        {
            return GetTotalPowerOfRole(itemInfo);
        }
        finally
        {
            if (keepsTried)
                itemInfo.EndKeepingCount();
            if (keepsOwn)
                ItemInfo.EndKeepingCount();
        }
    }

    private int GetTotalPowerOfRole(ItemInfoForBattle itemInfo)
    {
        switch (template.DefaultRole)
        {
            case RoleType.Attacker:
                return GetTotalAttackerPower(itemInfo);
            case RoleType.Defender:
                return GetTotalDefenderPower(itemInfo);
            case RoleType.Balancer:
                return GetTotalBalancerPower(itemInfo);
            default:
                // An unknown role is logged and then weighed as a balancer, so there is still a
                // number to compare.
                Log.AssertAndError($"cannot check default role.. {template.DefaultRole}");
                return GetTotalBalancerPower(itemInfo);
        }
    }

    /// <summary>
    /// The weights add up to 4 in each role, which keeps roles comparable. Attack 200 and defence
    /// 100 give 700 for an attacker, 500 for a defender and 600 for a balancer.
    /// </summary>
    public int GetTotalAttackerPower(ItemInfoForBattle itemInfo) =>
        GetTotalPower(3 * GetTotalAttackPower(itemInfo) + GetTotalDefencePower(itemInfo), itemInfo);

    public int GetTotalDefenderPower(ItemInfoForBattle itemInfo) =>
        GetTotalPower(GetTotalAttackPower(itemInfo) + 3 * GetTotalDefencePower(itemInfo), itemInfo);

    public int GetTotalBalancerPower(ItemInfoForBattle itemInfo) =>
        GetTotalPower(2 * (GetTotalAttackPower(itemInfo) + GetTotalDefencePower(itemInfo)), itemInfo);

    public int GetTotalAttackPower(ItemInfoForBattle itemInfo)
    {
        var (physicalCount, magicalCount) = GetAttackTypeRate();
        var count = physicalCount + magicalCount;
        // No damaging effects means no attack power, and the shares below would divide by zero.
        if (count == 0)
            return 0;

        // Attack counts by its share of the effects: with three physical and one magical, three
        // quarters of the physical value and one quarter of the magical.
        var physical = (double)physicalCount / count * (GetPhysicalAttack(itemInfo) + 50);
        physical = Multiply(physical, itemInfo.GetRaceSetInfo(RaceType.Human), 1.2, 1.5);
        var magical = (double)magicalCount / count * (GetMagicalAttack(itemInfo) + 50);
        magical = Multiply(magical, itemInfo.GetRaceSetInfo(RaceType.Elf), 1.2, 1.5);

        var orcs = itemInfo.GetRaceSetInfo(RaceType.Orc);
        // Added after the Human bonus, so that doesn't raise it. With 2000 health it is 100, or
        // 240 at level 2. The health is that with the unit's own items.
        if (orcs.Level >= 1)
            physical += orcs.Level == 2 ? GetMaxHp() / 20.0 * 2.4 : GetMaxHp() / 20.0;

        var magicalFactor = GetFactorOf(GetMagicalDefenceIgnorance(itemInfo));
        var physicalFactor = GetFactorOf(GetPhysicalDefenceIgnorance(itemInfo));
        // Beyond 100 the share of normal hits below would turn negative.
        var criticalRate = Math.Clamp(GetCriticalRate(itemInfo), 0, 100);
        // The average hit: a rate of 20 with critical damage 150 gives (3000 + 8000) / 10000 =
        // 1.1.
        var criticalFactor = (criticalRate * GetCriticalDamage(itemInfo) + (100 - criticalRate) * 100) / 10000.0;

        // The factor is 50 without any ignorance and 100 when all defence is ignored, so the sums
        // run from 100 to 150: full ignorance is worth half as much again.
        var power = (physical * (physicalFactor + 50) + magical * (magicalFactor + 50)) * criticalFactor / 10;
        var dragons = itemInfo.GetRaceSetInfo(RaceType.Dragon);
        if (dragons.Level >= 1)
            power *= (dragons.Value1 + 100.0) / 100.0;
        return (int)power;
    }

    private static double GetFactorOf(DefenceIgnorance ignorance)
    {
        // Stops at 0, so ignoring more than everything brings nothing. 30 and 20 leave 50, and the
        // factor is 100 - 50 / 150 * 100, about 66.7.
        var remainder = Math.Max(0, 100 - ignorance.Dec - ignorance.Percentage);
        return 100 - (double)remainder / (remainder + 100) * 100;
    }

    /// <summary>
    /// Below level 1 the value stays as it is, level 2 takes the second factor, and any other level
    /// the first.
    /// </summary>
    private static double Multiply(double value, ItemSetInfo set, double first, double second) =>
        set.Level < 1 ? value : value * (set.Level == 2 ? second : first);

    /// <summary>
    /// A product, so a zero in any part makes the whole zero. Resistance 0, defences of 50 and 50
    /// and 1000 health give 1000. Unlike the Orc bonus, health here counts the items being tried.
    /// </summary>
    public int GetTotalDefencePower(ItemInfoForBattle itemInfo) =>
        (int)((double)(GetEffectResistance(itemInfo) + 100) * (double)(GetPhysicalDefence(itemInfo) + GetMagicalDefence(itemInfo)) * GetMaxHp(itemInfo)
            / 10000.0);

    public int GetTotalPower(int powerExceptSpeed, ItemInfoForBattle itemInfo)
    {
        // Speed 0 leaves a tenth of the power, speed 100 a fifth. The set bonuses after it
        // multiply each other, and only the end result is cut.
        var power = ((double)GetSpeed(itemInfo) + 100.0) * powerExceptSpeed / 1000.0;
        power = Multiply(power, itemInfo.GetRaceSetInfo(RaceType.Demon), 1.18, 1.45);
        power = Multiply(power, itemInfo.GetRaceSetInfo(RaceType.Angel), 1.2, 1.4);
        power = Multiply(power, itemInfo.GetMaterialSetInfo(MaterialType.Wood), 1.18, 1.4);
        return (int)power;
    }

    /// <summary>How many of the unit's damaging effects are of either kind.</summary>
    public (int Physical, int Magical) GetAttackTypeRate()
    {
        var physical = 0;
        var magical = 0;
        foreach (var skill in characterSkillSet.AllActiveSkills)
        {
            foreach (var type in skill.GetSkillAttackTypes())
            {
                // Whatever isn't physical counts as magical. A skill with several effects counts
                // once for each.
                if (type == DamageType.Physical)
                    physical++;
                else
                    magical++;
            }
        }

        return (physical, magical);
    }

    public int CalculateTotalTier(IEnumerable<ItemData> items)
    {
        var sum = 0;
        foreach (var item in items)
            sum += GetTierWeight(item);
        return sum;
    }

    /// <summary>
    /// Level times tier value plus one, so a tier with value 0 still has weight. Level 2 with tier
    /// value 1 weighs 4.
    /// </summary>
    private static int GetTierWeight(ItemData item) => item.GetLevel() * ((int)TemplateContainer<ItemsTemplate>.Find(item.TID).Tier + 1);

    public (bool Combined, int Power) GetPrecalculatedTotalPower(ItemData itemToAdd, bool clearWarehouse) =>
        GetPrecalculatedTotalPower(ItemInfo, itemToAdd, clearWarehouse);

    /// <summary>How strong the unit would be with one more item. Nothing of it changes.</summary>
    public (bool Combined, int Power) GetPrecalculatedTotalPower(ItemInfoForBattle itemInfo, ItemData itemToAdd, bool clearWarehouse)
    {
        if (itemInfo.CanCombine(itemToAdd, checkJustInventory: true))
        {
            // What the merged item will be is drawn later; until then it counts by its weight.
            var power = GetTotalPower(itemInfo);
            var total = CalculateTotalTier(itemInfo.GetItemDatasInInventory());
            // An estimate: the power grows by the new item's weight against that of the inventory.
            // Power 1000, weight 2 and a total of 10 give 1200.
            return (true, power + (int)((double)GetTierWeight(itemToAdd) / total * power));
        }

        // Only a stored item can merge with it now, and only then is there anything to try out on a copy.
        if (clearWarehouse || !itemInfo.CanCombine(itemToAdd, checkJustInventory: false))
            return (false, GetTotalPower(itemInfo.LookWith(itemToAdd)));

        // Adding changes the set, so it is done on a copy.
        var trial = itemInfo.Copy();
        trial.AddItem(itemToAdd, forPrecalculation: true);
        // Combined speaks only of merging with an item in the inventory, so it is false here
        // although the item merges with a stored one.
        return (false, GetTotalPower(trial));
    }
}
