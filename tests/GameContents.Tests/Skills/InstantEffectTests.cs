/*
 * Checks what each InstantType does to a target on a row of five cells. Use builds the effect
 * through MakeEffect, invokes it and returns the events as Duel tells them. The theories Moves,
 * Dispels and Acts compare that text, while Marks_its_target reads the unit through a getter from
 * Marks, for types whose result is a changed value. The constructor lays out the same units for
 * each test and empties the log at its end. A test that adds states of its own calls Tell again
 * before Use, or their events would be part of the answer.
 */
using ClientDataContainer;
using GameContents.Battle.Skills;
using GameContents.Battle.Units;
using GameContents.Tests.Battle;
using Protocol.GameWebAndClient;

namespace GameContents.Tests.Skills;

public class InstantEffectTests
{
    private readonly Duel duel = new();
    private readonly Unit caster;
    private readonly Dictionary<string, Unit> units;

    /// <summary>Cells 0 to 4: A2 laden with states (and fallen A3), A0 who acts, A1, E0, E1 laden with states.</summary>
    public InstantEffectTests()
    {
        caster = duel.AddAlly(1);
        // Duel names units by the order in which they join a side, so the caster has to be added
        // before these, and these in the order of their keys. A1 is the only one that is no NPC
        // and the only one with gold, which the gold and wish rows rely on.
        units = new Dictionary<string, Unit>
        {
            ["A0"] = caster,
            ["A1"] = duel.Add(isAlly: true, 2, isNpc: false, gold: 100),
            ["A2"] = duel.AddAlly(0),
            ["A3"] = duel.AddAlly(0),
            ["E0"] = duel.AddEnemy(3),
            ["E1"] = duel.AddEnemy(4),
        };
        // 1000 is all that A3 has, so Revive finds somebody to raise.
        units["A3"].Hit(caster, 1000);
        // One good and one bad of each kind: the dispel rows treat Speed and Provoke as good,
        // PhysicalAttack and Poison as bad.
        foreach (var laden in new[] { units["A2"], units["E1"] })
        {
            laden.Put(BuffStatType.Speed, 10);
            laden.Put(BuffStatType.PhysicalAttack, -10);
            laden.Put(AbnormalStateType.Poison, 5);
            laden.Put(AbnormalStateType.Provoke);
        }

        duel.Tell();
    }

    /// <summary>
    /// A side walks toward the other, so A1 counts up and E0 down. Move by 3 from cell 2 would end
    /// at 5 and is cut to 4. Push is stricter: 3 + 2 lies outside, so E0 stays where it is, though
    /// the roll has been made. Pull brings the target to the caster's cell 1, with a roll for an
    /// enemy and none for a friend.
    /// </summary>
    [Theory]
    [InlineData(InstantType.Move, 3, "A1", "2>4 Moved")] // the row ends there
    [InlineData(InstantType.Move, 2, "E0", "3>1 Moved")]
    [InlineData(InstantType.MoveLeft, 0, "A1", "2>1 Moved")]
    [InlineData(InstantType.MoveRight, 0, "A1", "2>3 Moved")]
    [InlineData(InstantType.MoveBack, 1, "A1", "2>1 Moved")]
    [InlineData(InstantType.MoveIfPossible, 3, "A1", "2>3 Moved")] // the next enemy is one cell away
    [InlineData(InstantType.Flash, 2, "A1", "2>4 Flash by A1")]
    [InlineData(InstantType.Flash, 2, "E1", "4>2 Flash by E1")]
    [InlineData(InstantType.Teleport, 5, "A1", "?Teleport, 2>1 Teleport by A1")]
    [InlineData(InstantType.Teleport, 0, "A1", "")]
    [InlineData(InstantType.Pull, 0, "E1", "?CanHitStateEffect, 4>1 Pulled by A0")]
    [InlineData(InstantType.Pull, 0, "A1", "2>1 Pulled by A0")]
    [InlineData(InstantType.Push, 1, "E0", "?CanHitStateEffect, 3>4 Pushed by A0")]
    [InlineData(InstantType.Push, 2, "E0", "?CanHitStateEffect")]
    [InlineData(InstantType.MoveAllAlliesToMe, 0, "A2", "0>1 Flash by A2")]
    [InlineData(InstantType.MoveToNearestAlly, 0, "A1", "?MoveToNearestAlly, 2>1 Flash by A1")]
    [InlineData(InstantType.MoveToNearestEnemy, 0, "A2", "?MoveToNearestEnemy, 0>3 Flash by A2")]
    [InlineData(InstantType.ChangePositionWithFastestAlly, 0, "A2", "?ChangePositionWithFastestAlly, 0>2 Flash by A2, 2>0 Flash by A1")]
    [InlineData(InstantType.ChangePositionWithFastestAlly, 0, "E0", "")] // nobody stands ahead
    public void Moves(InstantType type, int value, string target, string events) => Assert.Equal(events, Use(type, value, target));

    /// <summary>
    /// A dispelled state is expected twice in the log, so two -Poison stand for one poison.
    /// DispelAllGood and DispelOneGood roll against resistance, the former even on a friend, while
    /// the other types do not. The types that dispel one take the buff and leave the abnormal
    /// state, and DispelAll goes through the good ones before the bad.
    /// </summary>
    [Theory]
    [InlineData(InstantType.DispelAllBad, "A2", "?DispelBuffOrAbnormalState, -PhysicalAttack, -PhysicalAttack, -Poison, -Poison")]
    [InlineData(InstantType.DispelOneBad, "A2", "?DispelBuffOrAbnormalState, -PhysicalAttack, -PhysicalAttack")]
    [InlineData(InstantType.DispelOneBad, "A1", "")]
    [InlineData(InstantType.DispelAllGood, "E1", "?CanHitStateEffect, ?DispelBuffOrAbnormalState, -Speed, -Speed, -Provoke, -Provoke")]
    [InlineData(InstantType.DispelAllGood, "A2", "?CanHitStateEffect, ?DispelBuffOrAbnormalState, -Speed, -Speed, -Provoke, -Provoke")]
    [InlineData(InstantType.DispelOneGood, "E1", "?CanHitStateEffect, ?DispelBuffOrAbnormalState, -Speed, -Speed")]
    [InlineData(
        InstantType.DispelAll, "A2", "?DispelBuffOrAbnormalState, -Speed, -Speed, -Provoke, -Provoke, ?DispelBuffOrAbnormalState, -PhysicalAttack, -PhysicalAttack, -Poison, -Poison")]
    public void Dispels(InstantType type, string target, string events) => Assert.Equal(events, Use(type, 0, target));

    /// <summary>
    /// Heal and Revive give a percentage of the full 1000 hit points, and Heal is told even for the
    /// unhurt A1. Assassinate succeeds when the draw is below its value: 11 is below 12, but not
    /// below 11. IncreaseStartGold reaches the whole side of its target, and the four events
    /// include the fallen A3.
    /// </summary>
    [Theory]
    [InlineData(InstantType.Heal, 30, "A1", "A1 gains 300")]
    [InlineData(InstantType.Heal, 0, "A1", "")]
    [InlineData(InstantType.Revive, 25, "A3", "revived with 250")]
    [InlineData(InstantType.Revive, 25, "A1", "")]
    [InlineData(InstantType.SetHpTo1, 0, "E0", "E0 loses 999")]
    [InlineData(InstantType.Assassinate, 12, "E0", "?CanHitStateEffect, ?Assassinate, Assassinate, Die")] // the second draw is 11
    [InlineData(InstantType.Assassinate, 11, "E0", "?CanHitStateEffect, ?Assassinate")]
    [InlineData(InstantType.ReduceCooltime, 1, "A1", "ReduceAllSkillsCooltime")]
    [InlineData(InstantType.IncreaseStartGold, 20, "A0", "gold 20, gold 20, gold 20, gold 20")]
    [InlineData(InstantType.Summon, 0, "A1", "CreateNewUnit")]
    [InlineData(InstantType.CreateTrap, 0, "A1", "TrapCreated")]
    [InlineData(InstantType.RemoveTrap, 0, "A1", "")]
    public void Acts(InstantType type, int value, string target, string events) => Assert.Equal(events, Use(type, value, target));

    /// <summary>
    /// Tells how to read the trace that a type leaves on its target. Some entries first act on the
    /// unit, because their effect shows only after an event, so reading them twice could give
    /// another answer.
    /// </summary>
    private static readonly Dictionary<InstantType, Func<Unit, object>> Marks = new()
    {
        [InstantType.IncreaseActionGauge] = static unit => unit.GetCurrentActionGauge(),
        [InstantType.IncreaseNextAttackRange] = static unit => unit.GetNextAttackIncreasedRange(),
        [InstantType.GiveAdditionalTurn] = static unit => unit.GetAchieveNextTurnImmediate(),
        [InstantType.Blocking] = static unit => unit.IsBlocking(),
        [InstantType.DecreaseGold] = static unit => unit.ItemInfo.GetGold(),
        [InstantType.IncreaseDefenceByGold] = static unit => unit.GetMagicalDefence(),
        [InstantType.SaveGoldByAttack] = static unit => unit.GetSavingRateFromGoldAttack(),
        [InstantType.ReduceRefreshCost] = static unit => unit.GetRefreshDiscount(),
        [InstantType.IncreaseMonsterDropGold] = static unit => unit.GetMonsterDropGoldIncreasedPercentage(),
        [InstantType.ReduceSpecialTradeCost] = static unit => unit.GetSpecialTradeReducedPercentage(),
        [InstantType.GiveWishItem] = static unit => unit.GetStatEventCount(StatEventType.WishItemGiven),
        [InstantType.RemoveTrapByStep] = static unit => unit.CanRemoveTrapByStep(),
        [InstantType.TakeAdditionalTurns] = static unit =>
        {
            // The additional turn is read only after a turn has ended, which is when it is
            // granted.
            unit.OnMyTurnEnded();
            return unit.GetAchieveNextTurnImmediate();
        },
        [InstantType.LongCoolFirst] = static unit => unit.IsHighCoolSkillFirst(),
        [InstantType.IncreaseMAttackByEffectHit] = static unit =>
        {
            // Each effect that hits adds the value again: two at 15 raise the attack from 100 to
            // 130.
            unit.IncreaseStatEvent(StatEventType.EffectHit);
            unit.IncreaseStatEvent(StatEventType.EffectHit);
            return unit.GetMagicalAttack();
        },
        [InstantType.IncreaseHpByEffectResistance] = static unit =>
        {
            // One resisted effect adds the value of 50 to the 1000 hit points.
            unit.IncreaseStatEvent(StatEventType.EffectResistance);
            return unit.GetMaxHp();
        },
    };

    /// <summary>
    /// For some types the getter gives a result worked out from the value: 30 percent of 100 gold
    /// raises the defence to 130, and a discount of 25 leaves a factor of 0.75. Marks are compared
    /// as objects, and a boxed int does not equal a boxed double, hence 40.0 for the gauge.
    /// </summary>
    [Theory]
    [InlineData(InstantType.IncreaseActionGauge, 40, "A1", 40.0)]
    [InlineData(InstantType.IncreaseNextAttackRange, 2, "A1", 2)]
    [InlineData(InstantType.GiveAdditionalTurn, 0, "A1", true)]
    [InlineData(InstantType.Blocking, 0, "A1", true)]
    [InlineData(InstantType.DecreaseGold, 30, "A1", 70)]
    [InlineData(InstantType.IncreaseDefenceByGold, 30, "A1", 130)] // of 100 gold
    [InlineData(InstantType.SaveGoldByAttack, 40, "A1", 40)]
    [InlineData(InstantType.ReduceRefreshCost, 25, "A1", 0.75)]
    [InlineData(InstantType.IncreaseMonsterDropGold, 20, "A1", 20)]
    [InlineData(InstantType.ReduceSpecialTradeCost, 10, "A1", 10)]
    [InlineData(InstantType.GiveWishItem, 3, "A1", 3)]
    [InlineData(InstantType.GiveWishItem, 3, "A0", 0)] // a monster wishes for nothing
    [InlineData(InstantType.RemoveTrapByStep, 0, "A0", true)]
    [InlineData(InstantType.TakeAdditionalTurns, 1, "A0", true)]
    [InlineData(InstantType.LongCoolFirst, 0, "A1", true)]
    [InlineData(InstantType.IncreaseMAttackByEffectHit, 15, "A1", 130)]
    [InlineData(InstantType.IncreaseHpByEffectResistance, 50, "A1", 1050)]
    public void Marks_its_target(InstantType type, int value, string target, object mark)
    {
        Use(type, value, target);
        Assert.Equal(mark, Marks[type](units[target]));
    }

    [Theory]
    [InlineData(InstantType.DispelAllGoodAndAdd3Bad, "E1", false)]
    [InlineData(InstantType.DispelAllBadAndAdd3Good, "A2", true)]
    public void Turns_states_around(InstantType type, string target, bool areGood)
    {
        var events = Use(type, 0, target);

        // Splitting at the reason gives one piece more than there are draws, so this expects three
        // added states.
        Assert.Equal(3, events.Split("?AddInquisitorGoodOrBad").Length - 1);
        // Abnormal states are judged only if the caster brought them, but buffs whoever brought
        // them, so the old buff of the unwanted kind must be gone as well.
        Assert.DoesNotContain(units[target].GetAbnormalStates(), state => state.IsGood() != areGood && state.Invoker == caster);
        Assert.DoesNotContain(units[target].GetBuffs(), buff => buff.IsGood() != areGood);

        // Far more than the target can survive. With equal draws for the living and the dead, the
        // random numbers that follow do not depend on who has fallen.
        units[target].Hit(caster, 10_000);
        duel.Tell();
        Assert.Equal(3, Use(type, 0, target).Split("?AddInquisitorGoodOrBad").Length - 1); // the dead cost the same draws
    }

    [Fact]
    public void The_rooted_stay_and_the_charmed_walk_the_other_way()
    {
        units["A1"].Put(AbnormalStateType.Fascinated);
        duel.Tell();
        // Charmed, A1 walks away from the enemies. Three cells from 2 would end at -1, so the move
        // is cut to 0.
        Assert.Equal("2>0 Moved", Use(InstantType.Move, 3, "A1"));

        units["A1"].Put(AbnormalStateType.Restrict);
        duel.Tell();
        // Restrict stops each of these types without an event, even the draw that Teleport
        // announces otherwise.
        foreach (var type in new[] { InstantType.Move, InstantType.Flash, InstantType.Teleport, InstantType.MoveLeft, InstantType.MoveRight, InstantType.MoveBack })
            Assert.Equal("", Use(type, 1, "A1"));
    }

    [Fact]
    public void The_immune_resist_without_a_roll()
    {
        units["E1"].Put(AbnormalStateType.Immunity);
        duel.Tell();

        // Push announces the resistance, while DispelAllGood and Assassinate do nothing in
        // silence, even at a value of 100. None of the three rolls, so no random number is used
        // up.
        Assert.Equal("EffectResistance", Use(InstantType.Push, 1, "E1"));
        Assert.Equal("", Use(InstantType.DispelAllGood, 0, "E1"));
        Assert.Equal("", Use(InstantType.Assassinate, 100, "E1"));
    }

    [Fact]
    public void Saved_gold_stays()
    {
        units["A1"].SetSavingRateFromGoldAttack(50);
        Use(InstantType.DecreaseGold, 33, "A1");
        // The cut is in favour of the owner: a loss of 16.5 becomes 16, and 84 gold are left.
        Assert.Equal(100 - 16, units["A1"].ItemInfo.GetGold()); // half of 33, cut
    }

    [Fact]
    public void Traps_go_in_the_order_in_which_they_were_laid()
    {
        var trap = TemplateContainer<TrapsTemplate>.Values[0];
        // Laid in cells 1, 2 and 3 in turn. The two oldest go, and the one in cell 3 must be left.
        for (var x = 1; x < 4; x++)
            units["E0"].CreateTrap(new SkillsTemplate(), trap, new Position(x));
        duel.Tell();

        Assert.Equal("TrapDestroyed, TrapDestroyed", Use(InstantType.RemoveTrap, 1, "A0")); // one more than the value says
        Assert.Equal(3, Assert.Single(duel.Battle.Traps).Position.GetX());
    }

    [Fact]
    public void A_copy_joins_the_side_of_its_original()
    {
        // Uses a battle of its own instead of the duel. The copy is looked up as Ally(1) after
        // Invoke, so finding the template of Ally(0) there shows both what was copied and which
        // side it joined.
        var test = new TestBattle(new TestBattle.Settings());
        var effect = Skill.CreateInstantEffect(
            test.Ally(), null, [test.Ally()], new SkillsTemplate(), new SkillsEffectsInstantTemplate { Type = InstantType.SummonSelf }, null);

        effect!.Invoke();

        Assert.Equal(test.Ally(0).GetTemplateId(), test.Ally(1).GetTemplateId());
    }

    [Fact]
    public void Every_type_but_hiding_has_an_effect()
    {
        // The effects are created but not invoked. A new InstantType for which CreateInstantEffect
        // returns null makes this test fail.
        var missing = Enum.GetValues<InstantType>().Where(type => MakeEffect(type, 1, caster) is null);
        Assert.Equal([InstantType.Hide, InstantType.Max], missing);
    }

    /// <summary>
    /// Works only for types that have an effect, since MakeEffect gives null for Hide and Max.
    /// Events still in the log from before the call are returned too.
    /// </summary>
    private string Use(InstantType type, int value, string target)
    {
        MakeEffect(type, value, units[target])!.Invoke();
        return duel.Tell();
    }

    /// <summary>
    /// Trap, character and position are filled in whatever the type, so that one helper serves
    /// CreateTrap, Summon and the rest. The target list has a single unit, and the caster is A0
    /// throughout.
    /// </summary>
    private GameContents.Battle.Effects.IEffect? MakeEffect(InstantType type, int value, Unit target) => Skill.CreateInstantEffect(
        caster,
        null,
        [target],
        new SkillsTemplate(),
        new SkillsEffectsInstantTemplate
        {
            Type = type,
            Value = value,
            TrapConditionalRef = TemplateContainer<TrapsTemplate>.Values[0],
            CharacterConditionalRef = TemplateContainer<CharactersTemplate>.Find(TestBattle.Goblin),
        },
        new Position(3));
}
