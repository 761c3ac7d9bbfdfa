/*
 * Checks what happens to a unit in a fight: damage and shields, death and revival, spoils,
 * summoning, states, levels and wishes. The tests act on the units of a fresh TestBattle and judge
 * by the unit's values and by the events in the log. Taking the log empties it, so a Take without
 * a result marks the point from which events count. Several tests call a single step of a turn
 * directly and set CurrentTurn themselves instead of playing.
 */
using ClientDataContainer;
using GameContents.Battle.Events.BattleEvents;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Items;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Tests.Battle;

public class UnitTests
{
    /// <summary>
    /// The shield is 30. A hit of 20 leaves 10; a hit of 30 breaks it without loss of health; a hit
    /// of 100 breaks it and costs 70.
    /// </summary>
    [Theory]
    [InlineData(20, 0, UnitStats.ShieldDamagedResult.DamageReduced, 10)] // of a shield of 30
    [InlineData(30, 0, UnitStats.ShieldDamagedResult.DamageReducedAndBroken, 0)]
    [InlineData(100, 70, UnitStats.ShieldDamagedResult.DamageReducedAndBroken, 0)]
    public void A_shield_takes_the_damage_first(int damage, int lost, UnitStats.ShieldDamagedResult result, int left)
    {
        var test = new TestBattle(new TestBattle.Settings());
        var unit = test.Enemy();
        unit.Put(AbnormalStateType.Shield, 30);
        // The new shield may be larger than the value given, so it is worn down to exactly 30 in
        // hits of at most 100. At 250 that takes hits of 100, 100 and 20.
        while (unit.GetShield() > 30)
            unit.Hit(test.Ally(), Math.Min(unit.GetShield() - 30, 100));
        // Health and log are taken after the wearing down, so those hits do not count.
        var before = unit.GetCurrentHp();
        test.Log.Take();

        // The reduced damage of 9 is not subtracted from the hit; the expected numbers come from
        // the damage alone.
        unit.Hit(test.Ally(), damage, reducedDamage: 9);

        var hit = Assert.Single(test.Log.Take().OfType<DamageEvent>());
        Assert.Equal((result, damage - lost), (hit.ShieldDamagedResult, hit.DamageReducedByShield));
        // The text carries the health that was lost, not the full damage, and writes it with a
        // decimal.
        Assert.Equal($"{{\"Damage\":{lost}.0,\"DamageType\":0}}", hit.GetSerializedString());
        Assert.Equal((before - lost, left), (unit.GetCurrentHp(), unit.GetShield()));
        // An empty shield also has to remove its state.
        Assert.Equal(left > 0, unit.IsOnAbnormalState(AbnormalStateType.Shield));
    }

    [Fact]
    public void A_hit_wakes_the_living_and_nothing_reaches_the_dead()
    {
        var test = new TestBattle(new TestBattle.Settings { Enemies = [TestBattle.Fighter, TestBattle.Fighter] });
        var (killer, unit, dead) = (test.Ally(), test.Enemy(0), test.Enemy(1));
        unit.Put(AbnormalStateType.Sleep);
        unit.Hit(killer, 1);
        // Sleep was put on for three turns, so it is the hit of 1 that ended it.
        Assert.False(unit.IsActionDisabled());

        dead.Hit(killer, 100_000);
        // Health stops at 0, however large the hit.
        Assert.Equal(0, dead.GetCurrentHp());
        test.Log.Take();
        dead.Hit(killer, 5);
        dead.Heal(killer, 5);
        dead.Put(AbnormalStateType.Shield, 10);
        // Hit, heal and shield on a dead unit must not even log an event.
        Assert.Empty(test.Log.Take());

        dead.Revive(killer, 7);
        Assert.Equal(7, dead.GetCurrentHp());
    }

    /// <summary>
    /// The log shows gold of 200 and then 100 for the party of two. Online there is no gold event,
    /// but the experience is still given.
    /// </summary>
    [Theory]
    [InlineData(false, new[] { 200, 100 })]
    [InlineData(true, new int[0])] // the server pays
    public void A_fallen_hero_gives_experience_and_gold_to_its_killer_s_party(bool isOnline, int[] gold)
    {
        var test = new TestBattle(new TestBattle.Settings { Allies = [TestBattle.Fighter, TestBattle.Priest], Exp = 50, IsOnline = isOnline });

        test.Enemy().Hit(test.Ally(), 100_000);

        // The fallen hero was at level 2 because Exp = 50 applies to both sides. Both allies gain
        // the full 200; it is not shared out.
        Assert.Equal([50 + 200, 50 + 200], test.Battle.GetAllAllyUnits().Select(static unit => unit.GetCurrentExp())); // it was at level 2
        Assert.Equal(gold, test.Log.Take().OfType<DropGoldEvent>().Select(static e => e.Diff));
    }

    [Fact]
    public void A_fallen_monster_drops_at_the_end_of_the_turn_and_its_own_kills_earn_nothing()
    {
        var test = new TestBattle(new TestBattle.Settings { Allies = [TestBattle.Fighter, TestBattle.Priest], Enemies = [TestBattle.Goblin, TestBattle.Goblin] });
        // The goblin kills the priest, which must bring neither gold nor experience.
        test.Ally(1).Hit(test.Enemy(), 100_000);
        Assert.DoesNotContain(test.Log.Take(), static e => e is DropGoldEvent or ExpIncreasedEvent);

        test.Enemy().Hit(test.Ally(), 100_000);

        var gold = test.Log.Take().OfType<DropGoldEvent>().Select(static e => e.Diff).ToList();
        // The amount is random, but Distinct followed by Single demands the same one in both
        // events.
        Assert.InRange(Assert.Single(gold.Distinct()), 50, 99);
        Assert.Equal(2, gold.Count);

        var item = test.Battle.ItemPool.CreateNewItem("B0", TemplateContainer<ItemsTemplate>.Values[0].Id);
        // The second argument is the turn at which the item falls due. At turn 0 processing leaves
        // it waiting, and at turn 1 it is handed over.
        test.Ally().ReserveDroppedItem(item, 1);
        test.Ally().ProcessDroppedItems();
        Assert.DoesNotContain(item, test.Ally().ItemInfo.GetItemDatasInInventory());
        test.Battle.CurrentTurn = 1;
        test.Ally().ProcessDroppedItems();
        Assert.Contains(item, test.Ally().ItemInfo.GetItemDatasInInventory());
    }

    /// <summary>Machines that play another fight repeat it from the list alone, and who has no room passes an item on to the team's shop.</summary>
    [Fact]
    public void Spoils_are_told_in_the_order_in_which_the_heroes_get_them()
    {
        var test = new TestBattle(new TestBattle.Settings { Allies = [TestBattle.Fighter, TestBattle.Priest] });
        // Set before the items are handed out, since the winners are read from here afterwards.
        test.Battle.Spoils = new Spoils();
        // Reserved in reverse, so the expected order can only come from the party's own order.
        foreach (var winner in new[] { test.Ally(1), test.Ally(0) })
            winner.ReserveDroppedItem(test.Battle.ItemPool.CreateNewItem(winner.Nickname, TemplateContainer<ItemsTemplate>.Values[0].Id), test.Battle.CurrentTurn);

        test.Ally().GetParty().OnTurnEnded(test.Battle.CurrentTurn);

        Assert.Equal([test.Ally(0), test.Ally(1)], test.Battle.Spoils.Items.Select(static spoil => spoil.Winner));
    }

    [Fact]
    public void A_summoned_helper_leaves_when_it_dies_and_a_copy_stays()
    {
        var test = new TestBattle(new TestBattle.Settings { Allies = [TestBattle.Fighter, TestBattle.Priest], SkillLevel = 1 });

        test.Ally().SummonUnit(TestBattle.Goblin);
        test.Ally(1).SummonUnitFromSelf();

        // New units join at the end of the list, in the order of summoning.
        var (helper, copy) = (test.Ally(2), test.Ally(3));
        Assert.Equal([helper, copy], test.Log.Take().OfType<CreateNewUnitEvent>().Select(static e => e.NewUnit));
        Assert.Equal(test.Ally(1).GetAllPreselectedSkills().Count, copy.GetAllPreselectedSkills().Count);
        Assert.Equal(test.Ally(1).Position, copy.Position);

        helper.Hit(test.Enemy(), 100_000);
        copy.Hit(test.Enemy(), 100_000);

        // Both were killed, yet only the helper has left the list; the copy stays in it dead, as a
        // hero does.
        Assert.Equal([test.Ally(0), test.Ally(1), copy], test.Battle.GetAllAllyUnits());
    }

    [Fact]
    public void Each_dispelled_state_is_announced_twice()
    {
        var test = new TestBattle(new TestBattle.Settings());
        test.Enemy().Put(AbnormalStateType.Poison, 1);
        test.Enemy().Put(AbnormalStateType.Bleed, 1);
        test.Log.Take();

        test.Enemy().DispelBuffOrAbnormalState(isGood: false, 1);

        var removed = test.Log.Take().OfType<RemoveAbnormalStateEvent>().ToList();
        // Only one state was asked for: the two events name the same object, and one of the two
        // bad states is still on the unit.
        Assert.Equal(2, removed.Count);
        Assert.Same(removed[0].AbnormalState, removed[1].AbnormalState);
        Assert.Single(test.Enemy().GetAbnormalStates());
    }

    /// <summary>
    /// Level 2 starts at 50 and level 3 at 150, so 49 and 149 fall just short. Even a million gives
    /// no more than 11.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(49, 1)]
    [InlineData(50, 2)]
    [InlineData(149, 2)]
    [InlineData(1_000_000, 11)]
    public void Experience_makes_the_level(int exp, int level) =>
        Assert.Equal(level, new TestBattle(new TestBattle.Settings()).Ally().CalculateLevelByExp(exp));

    [Fact]
    public void Two_levels_at_once_give_two_skill_points_and_a_pending_one_is_spent_between_the_steps()
    {
        var test = new TestBattle(new TestBattle.Settings());
        var unit = test.Ally();

        unit.IncreaseExp(150);

        Assert.Equal((3, 2), (unit.GetLevel(), unit.GetLevelUpPoint()));
        // One LevelUpEvent covers both levels, and it follows the event for the experience.
        Assert.Equal([typeof(ExpIncreasedEvent), typeof(LevelUpEvent)], test.Log.Take().Select(static e => e.GetType()));
        // Spends both points in one call, with a RefreshSkillEvent for each.
        test.Battle.ProcessUserRequests();
        Assert.Equal(0, unit.GetLevelUpPoint());
        Assert.Equal(2, test.Log.Take().OfType<RefreshSkillEvent>().Count());
    }

    [Fact]
    public void An_unable_unit_ends_its_turn_without_acting_and_a_dead_one_does_nothing()
    {
        var test = new TestBattle(new TestBattle.Settings());
        var unit = test.Ally();
        unit.Put(AbnormalStateType.Stun, turns: 1);
        unit.ChangeActionGauge(120);
        // Asks for another turn, which must stay pending below, since a stunned unit does not use
        // it up.
        unit.SetAdditionalTurns(1);

        unit.DoActionsOnTurn();

        // A turn lost to the stun still costs the whole gauge and counts down the state.
        Assert.Equal(0, unit.GetCurrentActionGauge());
        Assert.False(unit.IsActionDisabled()); // the state ran out
        Assert.True(unit.GetAchieveNextTurnImmediate());
        Assert.False(test.Battle.AdditionalTurnTaken()); // only who acted goes on
        Assert.DoesNotContain(test.Log.Take(), static e => e is StartSkillEvent);

        unit.ChangeActionGauge(120);
        unit.Assassinate(test.Enemy());
        test.Log.Take();
        unit.DoActionsOnTurn();
        // A dead unit keeps its gauge, unlike the stunned one above.
        Assert.Equal(120, unit.GetCurrentActionGauge());
        Assert.Empty(test.Log.Take());
    }

    [Fact]
    public void Deadly_poison_is_credited_to_who_caused_it()
    {
        var test = new TestBattle(new TestBattle.Settings());
        test.Enemy().Put(AbnormalStateType.Poison, 100);
        test.Enemy().Put(AbnormalStateType.Bleed, 100);
        test.Log.Take();

        test.Enemy().OnMyTurnEnded();

        var events = test.Log.Take();
        // The poison is deadly by itself and comes first, so the bleeding adds no damage event and
        // no second death.
        Assert.Equal(GameContents.Battle.Effects.SkillDamageType.Poison, Assert.Single(events.OfType<DamageEvent>()).DamageSet.SkillDamageType);
        Assert.Single(events.OfType<DieEvent>());
    }

    [Fact]
    public void Too_few_skill_levels_leave_the_rest_to_be_learned()
    {
        // Capturing starts before the battle is built, because the message is logged during the
        // setup.
        using var log = LogCapture.Start();
        var hero = new TestBattle(new TestBattle.Settings { KnownSkills = 2 }).Ally();

        // The two known skills are at level 0 and the other four at -1. Sorting keeps the test
        // free of the order of the skills.
        Assert.Equal([0, 0, -1, -1, -1, -1], hero.GetSkillLevelsForNextBattle().OrderDescending());
        Assert.Contains(log.Lines, static line => line.Line.StartsWith("invalid skill level count 2", StringComparison.Ordinal));
    }

    [Fact]
    public void A_wish_is_granted_once_and_numbered_apart_where_the_server_numbers_the_items()
    {
        var test = new TestBattle(new TestBattle.Settings { IsOnline = true });
        var unit = test.Ally();
        var wished = TemplateContainer<ItemsTemplate>.Values[3].Id;
        unit.SetFirstWishGivableCount(2);

        unit.DesiredItem(wished);
        unit.DesiredItem(wished);
        // Setting the count again after the wish must bring nothing more: all four calls together
        // yield two items.
        unit.SetFirstWishGivableCount(2);

        var ids = test.Log.Take().OfType<AcquireItemEvent>().Select(static e => e.ItemData.Id).ToList();
        Assert.Equal([1_000_000, 1_000_001], ids);
        // This statistic does not count item by item: it stands at 10 after two items.
        Assert.Equal(10, unit.GetStatEventCount(StatEventType.WishItemGiven));
    }
}
