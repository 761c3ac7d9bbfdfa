/*
 * Checks how a unit's stats are put together from level, items, item sets, buffs, states and gold.
 * Most tests read a plain value, change one source and compare with a value worked out by hand,
 * where whole-number division is part of the rule. Wear and some tests write straight into the
 * inventory list, which works because stats follow the list without being told of a change.
 */
using ClientDataContainer;
using ClientDataContainer.Interfaces;
using GameContents.Battle.ContinuousStates;
using GameContents.Battle.Items;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Tests.Battle;

public class UnitStatTests
{
    [Fact]
    public void Sets_and_buffs_are_applied_in_their_order_and_cut_to_whole_numbers()
    {
        var unit = new TestBattle(new TestBattle.Settings()).Ally();
        var plain = unit.GetSpeed();
        Wear(unit, MaterialType.Gold, 2);
        var worn = plain + unit.ItemInfo.GetItemDatasInInventory().Sum(static item => TemplateContainer<ItemsTemplate>.Find(item.TID).Speed);
        unit.AddBuff(new Buff(0, new SkillsTemplate(), BuffStatType.Speed, SumType.PercentageMultiplied, 33, 3));

        // Each step cuts its own fraction. A worn speed of 110 gives 110 + 36 = 146, and the set
        // then gives 146 + 21 = 167; cutting once at the end would give 168.
        var buffed = worn + worn * 33 / 100;

        Assert.Equal(buffed, unit.GetSpeedWithoutItemSetinfo());
        Assert.Equal(buffed + buffed * 15 / 100, unit.GetSpeed());
    }

    [Fact]
    public void Each_layer_of_a_stat_can_be_asked_for()
    {
        var unit = new TestBattle(new TestBattle.Settings { Exp = Consts.ExpPerLevel[1] }).Ally(); // on the third level
        var growth = TemplateContainer<CharactersTemplate>.Find(TestBattle.Fighter).LevelUp;

        foreach (var stat in typeof(IUnitBaseStats).GetProperties())
        {
            // The methods are found by name for each property of the interface. Renaming or
            // overloading one compiles but fails here at run time.
            var external = (int)typeof(Unit).GetMethod($"GetModified{stat.Name}ByExternalLevels")!.Invoke(unit, [])!;
            // The third level is two steps above the first, hence twice the growth.
            Assert.Equal(external + 2 * (int)stat.GetValue(growth)!, typeof(Unit).GetMethod($"GetModified{stat.Name}ByLevel")!.Invoke(unit, [unit.ItemInfo]));
        }
    }

    [Fact]
    public void An_item_consists_of_its_records_up_to_the_first_that_is_missing()
    {
        var (own, gained) = (TemplateContainer<ItemsTemplate>.Values[0], TemplateContainer<ItemsTemplate>.Values[1]);
        using var log = LogCapture.Start();

        // The gap after TID2 ends the list quietly, so TID32 is not reached.
        Assert.Equal([own, gained], ItemInfoForBattle.GetTemplates(new ItemData(1, own.Id) { TID2 = gained.Id, TID32 = own.Id }));
        Assert.Empty(log.Lines);
        // An unknown first record yields nothing, although TID2 is valid, and is logged.
        Assert.Empty(ItemInfoForBattle.GetTemplates(new ItemData(1, 5) { TID2 = gained.Id }));
        Assert.StartsWith("invalid template 5", Assert.Single(log.Lines).Line);
    }

    [Fact]
    public void The_critical_rate_is_capped_before_its_set()
    {
        var unit = new TestBattle(new TestBattle.Settings()).Ally();
        Wear(unit, MaterialType.Iron, 2);

        // The item part stops at 100 even when 500 goes in.
        Assert.Equal(100, unit.ItemInfo.GetCriticalRate(500));
        unit.AddBuff(new Buff(0, new SkillsTemplate(), BuffStatType.CriticalRate, SumType.Normal, 200, 3));

        // The buff's 200 and the set's 15 come on top of the capped part, so the total may pass
        // 100.
        Assert.True(unit.GetCriticalRate() > 200 + 15);
    }

    [Fact]
    public void Every_change_of_the_items_shows_at_once()
    {
        var unit = new TestBattle(new TestBattle.Settings()).Ally();
        var plain = Stats(unit);
        var strong = TemplateContainer<ItemsTemplate>.Values.First(static item => item is { Hp: > 0, Tier: ItemTier.One });
        var item = new ItemData(1, strong.Id);

        // Added behind the unit's back on purpose: a value cached without watching the list would
        // fail the next line.
        unit.ItemInfo.GetItemDatasInInventory().Add(item);
        Assert.Equal(plain.Hp + strong.Hp, unit.GetMaxHp());
        item.TID2 = strong.Id; // as when two items merge
        Assert.Equal(plain.Hp + 2 * strong.Hp, unit.GetMaxHp());

        var power = unit.GetCurrentTotalPower();
        // Tries an extra item and returns the power it would give; the inventory and the real
        // power stay as they were.
        var (isCombined, tried) = unit.GetPrecalculatedTotalPower(new ItemData(-1, TemplateContainer<ItemsTemplate>.Values[^1].Id), clearWarehouse: true);
        Assert.False(isCombined);
        Assert.True(tried > power);
        Assert.Equal(power, unit.GetCurrentTotalPower()); // a trial leaves no trace

        // Takes the item's Id, not its template or its index.
        unit.ItemInfo.RemoveItem(1);
        Assert.Equal(plain, Stats(unit));

        static (int Hp, int Attack, int Speed, int Power) Stats(Unit unit) =>
            (unit.GetMaxHp(), unit.GetPhysicalAttack(), unit.GetSpeed(), unit.GetCurrentTotalPower());
    }

    /// <summary>
    /// The state's value of 10 counts for each enemy below three on the unit's cell: none gives 100
    /// + 3 * 10 = 130, and four give 100 - 10 = 90.
    /// </summary>
    [Theory]
    [InlineData(0, 130)]
    [InlineData(2, 110)]
    [InlineData(4, 90)] // summoned units may crowd a cell
    public void Fewer_enemies_around_strengthen_the_magic(int enemies, int percentage)
    {
        var test = new TestBattle(new TestBattle.Settings { Enemies = [.. Enumerable.Repeat(TestBattle.Goblin, 4)] });
        var unit = test.Ally();
        for (var i = 0; i < enemies; i++)
            test.Enemy(i).SetPosition(0);
        // Read after the enemies are placed but before the state, so the state alone makes the
        // difference.
        var plain = unit.GetMagicalAttack();

        unit.Put(AbnormalStateType.IncreaseMagicAttackForLessEnemies, 10);

        Assert.Equal(plain * percentage / 100, unit.GetMagicalAttack());
    }

    [Fact]
    public void Gold_hardens_who_has_learned_it()
    {
        var unit = new TestBattle(new TestBattle.Settings { Gold = 155 }).Ally();
        var (physical, magical) = (unit.GetPhysicalDefence(), unit.GetMagicalDefence());

        unit.SetDefenceBonusPercentageFromGold(10);

        // 10 percent of 155 gold is 15.5, cut to 15 and added to both defences as a flat amount.
        Assert.Equal((physical + 15, magical + 15), (unit.GetPhysicalDefence(), unit.GetMagicalDefence()));
    }

    [Fact]
    public void Monsters_of_higher_floors_are_rounded_up()
    {
        var stats = new BaseStats(new BaseStats { Hp = 101, Speed = 7 }, 1.5);

        // 151.5 becomes 152 and 10.5 becomes 11. Cutting would give 151 and 10, and rounding
        // halves to even would give 10 for the speed.
        Assert.Equal((152, 11), (stats.Hp, stats.Speed));
    }

    /// <summary>
    /// Puts on items of one material, as many as a set bonus needs. Ids count from 0 in each call,
    /// so a second call for the same unit would repeat them.
    /// </summary>
    private static void Wear(Unit unit, MaterialType material, int count)
    {
        var templates = TemplateContainer<ItemsTemplate>.Values.Where(item => item.Material == material).Take(count).ToList();
        // Take returns fewer items without complaint, so a table with too few would otherwise go
        // unnoticed.
        Assert.Equal(count, templates.Count);
        unit.ItemInfo.GetItemDatasInInventory().AddRange(templates.Select(static (template, index) => new ItemData(index, template.Id)));
    }
}
