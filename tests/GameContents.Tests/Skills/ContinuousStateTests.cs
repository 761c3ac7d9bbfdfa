/*
 * Checks how abnormal states and buffs are put on, resisted, replaced, counted down and dispelled,
 * and what they do to a unit's numbers. xUnit makes a new instance, and with it a new Duel, for
 * each test, so the random draws start again at 24. States come through an effect, which may roll
 * against resistance, straight onto a unit with Put or Poison, or into a holder that the test
 * builds. Duel.Tell returns the events since the last call and forgets them, so it matters where
 * it is called.
 */
using ClientDataContainer;
using GameContents.Battle.ContinuousStates;
using GameContents.Battle.Effects;
using GameContents.Battle.Units;
using GameContents.Tests.Battle;
using Protocol.GameWebAndClient;

namespace GameContents.Tests.Skills;

public class ContinuousStateTests
{
    private readonly Duel duel = new();
    private readonly Unit caster;
    private readonly Unit unit;

    public ContinuousStateTests()
    {
        caster = duel.AddAlly(0);
        unit = duel.AddEnemy(4);
    }

    /// <summary>
    /// A state is resisted when the draw is below resistance minus accuracy. With a draw of 24, 60
    /// - 36 = 24 lets the stun through and 60 - 35 = 25 stops it.
    /// </summary>
    [Theory]
    [InlineData(15, 0, "?CanHitStateEffect, +Stun")] // the first draw is 24
    [InlineData(24, 0, "?CanHitStateEffect, +Stun")]
    [InlineData(25, 0, "?CanHitStateEffect, EffectResistance")]
    [InlineData(60, 36, "?CanHitStateEffect, +Stun")]
    [InlineData(60, 35, "?CanHitStateEffect, EffectResistance")]
    public void A_state_must_beat_the_resistance(int resistance, int accuracy, string events)
    {
        var (master, target) = (duel.AddAlly(0, stats => stats.EffectAccuracy = accuracy), duel.AddEnemy(4, stats => stats.EffectResistance = resistance));

        new AbnormalStateEffect(master, [target], new SkillsTemplate(), new() { Type = AbnormalStateType.Stun }, 2).Invoke();

        Assert.Equal(events, duel.Tell());
        var hasHit = events.EndsWith("Stun", StringComparison.Ordinal);
        // A hit is counted on both sides, as EffectHit for the master and EffectBeaten for the
        // target. A resisted one is counted for the target, as EffectResistance.
        Assert.Equal(hasHit ? (1, 1, 0) : (0, 0, 1), (
            master.GetStatEventCount(StatEventType.EffectHit), target.GetStatEventCount(StatEventType.EffectBeaten),
            target.GetStatEventCount(StatEventType.EffectResistance)));
        Assert.Equal(hasHit ? 1 : 0, master.GetContinuousStateIndex()); // a miss uses no number up
    }

    [Fact]
    public void Some_resist_however_accurate_the_attack_is()
    {
        var master = duel.AddAlly(0, static stats => stats.EffectAccuracy = 500);
        // The unit stands in the list twice, so it is rolled for twice. It has no resistance, and
        // yet the draw of 11 is resisted while 24 is not: a least chance remains, somewhere from
        // 12 to 24 percent.
        var effect = new AbnormalStateEffect(master, [unit, unit], new SkillsTemplate(), new() { Type = AbnormalStateType.Stun }, 2);
        effect.Invoke();
        Assert.Equal("?CanHitStateEffect, +Stun, ?CanHitStateEffect, EffectResistance", duel.Tell()); // 24, then 11
    }

    [Fact]
    public void Friends_take_every_state_and_nobody_resists_a_buff()
    {
        // Neither effect rolls: the first is aimed at the caster's own side, and the second is a
        // buff, even if it harms an enemy. Speed falls by 30 percent of 100.
        new AbnormalStateEffect(caster, [caster], new SkillsTemplate(), new() { Type = AbnormalStateType.Provoke }, -1).Invoke();
        new BuffEffect(caster, [unit], new SkillsTemplate(), new() { Type = BuffStatType.Speed, Value = -30, SumType = SumType.PercentageMultiplied }, 2).Invoke();

        Assert.Equal("+Provoke, +Speed", duel.Tell());
        Assert.Equal(70, unit.GetSpeed());
        Assert.Empty(caster.GetAbnormalStates()); // it lasts the whole battle
        Assert.True(caster.IsOnAbnormalState(AbnormalStateType.Provoke));
    }

    [Fact]
    public void A_state_replaces_its_like_unless_it_piles_up()
    {
        unit.Put(AbnormalStateType.Stun, turns: 5);
        // The newer stun wins though it is shorter, and so it is gone at the first end of a turn
        // below.
        unit.Put(AbnormalStateType.Stun, turns: 1);
        Assert.Equal("+Stun, -Stun, +Stun", duel.Tell());

        // Poisons pile up and take a percentage of full hit points: 5 + 10 = 15 percent of 1000 is
        // 150, also in the second turn, when only 850 are left. Damage comes before removal, so a
        // poison still hurts in the turn in which it ends.
        Poison(5, turns: 2, caster);
        Poison(10, turns: 3, unit);
        Assert.Equal("+Poison, +Poison", duel.Tell());

        unit.OnMyTurnEnded();
        Assert.Equal("E0 loses 150, -Stun", duel.Tell());
        unit.OnMyTurnEnded();
        Assert.Equal("E0 loses 150, -Poison", duel.Tell());
        unit.OnMyTurnEnded();
        Assert.Equal("E0 loses 100, -Poison", duel.Tell());
    }

    [Fact]
    public void Damage_over_time_is_the_deed_of_whoever_caused_the_longest_state()
    {
        var holder = new AbnormalStateHolder(duel.Battle, unit.GetEventHandler);
        holder.AddPermanent(MakePoison(5, -1, caster));
        Assert.Equal((caster, 50), holder.GetPoisonHpAndInvoker(1000));

        holder.AddOrUpdate(MakePoison(5, 2, caster));
        holder.AddOrUpdate(MakePoison(10, 3, unit));
        // A negative poison neither lowers the damage nor claims the deed: 5 + 5 + 10 = 20 percent
        // of 1000 is 200. The permanent poison counts in the sum, but its -1 turns do not make it
        // the longest.
        holder.AddOrUpdate(MakePoison(-7, 3, caster));

        Assert.Equal((unit, 200), holder.GetPoisonHpAndInvoker(1000));
        Assert.Equal((null, 0), holder.GetBurnDamageAndInvoker(1000));
    }

    [Fact]
    public void Only_a_real_choice_of_what_to_dispel_is_drawn()
    {
        var holder = new AbnormalStateHolder(duel.Battle, unit.GetEventHandler);
        Assert.False(holder.Dispel(AbnormalStateType.Poison, 0));
        holder.DispelAbnormalState(isGood: true, 0);
        Assert.Equal("", duel.Tell());
        for (var i = 0; i < 3; i++)
            holder.AddOrUpdate(MakePoison(i + 1, 3, caster));
        // Counting the draws also empties the log, which keeps the three +Poison out of the next
        // Tell.
        Assert.Equal(0, duel.CountDraws());

        Assert.True(holder.Dispel(AbnormalStateType.Poison, 1));
        Assert.Equal("?DispelAbnormalState, -Poison", duel.Tell());
        Assert.Equal(1, duel.CountDraws());

        // A count of 0 dispels everything of the kind. The reason is announced, but the number of
        // draws stays at 1, since taking two out of two leaves no choice.
        holder.DispelAbnormalState(isGood: false, 0);
        Assert.Equal("?DispelAbnormalState, -Poison, -Poison", duel.Tell());
        Assert.Equal(1, duel.CountDraws());
    }

    [Fact]
    public void Percentages_count_from_the_unbuffed_value()
    {
        unit.Put(BuffStatType.PhysicalAttack, 20);
        // The 10 percent is taken from the bare 100 and not from 120, so the result is 130 and not
        // 132.
        unit.Put(BuffStatType.PhysicalAttack, 10, SumType.PercentageMultiplied, turns: -1);
        Assert.Equal(130, unit.GetPhysicalAttack());

        unit.Put(BuffStatType.PhysicalAttack, -50, SumType.PercentageMultiplied); // replaces the 20, though it is worse
        Assert.Equal(60, unit.GetPhysicalAttack());

        // Replaces the -50 in turn, while the permanent 10 percent stays: 100 + 10 - 150 = -40,
        // with no floor at zero.
        unit.Put(BuffStatType.PhysicalAttack, -150);
        Assert.Equal(-40, unit.GetPhysicalAttack());
    }

    /// <summary>
    /// Rounding down would turn -36.3 into -37, and rounding up would turn 98.01 into 99.
    /// </summary>
    [Theory]
    [InlineData(33, 10, 36)] // 36.3
    [InlineData(-33, 10, -36)]
    [InlineData(99, -1, 98)] // 98.01
    public void A_buffed_stat_is_cut_toward_zero(int value, int percentage, int buffed)
    {
        var holder = new BuffHolder(duel.Battle, unit.GetEventHandler);
        holder.AddOrUpdate(new Buff(0, new SkillsTemplate(), BuffStatType.Speed, SumType.PercentageMultiplied, percentage, 2));
        Assert.Equal(buffed, holder.AdjustBuff(BuffStatType.Speed, value));
    }

    [Fact]
    public void Each_skill_has_one_permanent_buff_on_a_stat()
    {
        var (first, second) = (new SkillsTemplate { Id = 1 }, new SkillsTemplate { Id = 2 });
        unit.Put(BuffStatType.Hp, 100, turns: -1, skill: first);
        unit.Put(BuffStatType.Hp, 200, turns: -1, skill: second);
        // Takes the place of the 100 from the same skill and leaves the 200 of the other: 1000 +
        // 200 + 300 = 1500.
        unit.Put(BuffStatType.Hp, 300, turns: -1, skill: first);

        Assert.Equal("+Hp, +Hp, -Hp, +Hp", duel.Tell());
        Assert.Equal(1500, unit.GetMaxHp());
        unit.OnMyTurnEnded();
        unit.OnMyTurnEnded();
        Assert.Equal(1500, unit.GetMaxHp());
    }

    [Fact]
    public void A_shield_ends_with_its_state()
    {
        // The value is a percentage of full hit points: 30 percent of 1000 make a shield of 300,
        // which lasts until the second turn ends.
        unit.Put(AbnormalStateType.Shield, 30, turns: 2);
        unit.OnMyTurnEnded();
        Assert.Equal(300, unit.GetShield());
        unit.OnMyTurnEnded();
        Assert.Equal(0, unit.GetShield());
    }

    private void Poison(int value, int turns, Unit invoker) => unit.AddAbnormalState(MakePoison(value, turns, invoker));

    /// <summary>
    /// IsReiteration lets poisons stand side by side; the stuns above, put on without it, replace
    /// each other.
    /// </summary>
    private static AbnormalState MakePoison(int value, int turns, Unit invoker) => new(
        invoker, 0, new SkillsTemplate(), new() { Type = AbnormalStateType.Poison, Value = value, IsReiteration = true }, turns);
}
