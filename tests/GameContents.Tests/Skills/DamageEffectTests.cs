/*
 * Checks the arithmetic of DamageEffect, from the attack value to the hit points lost. Single
 * steps are tested through the methods that work them out, and whole hits through Hit, which only
 * calculates, or Invoke, which also deals the damage. Duel supplies units with round numbers and
 * known draws: the first draw of a hit sets its spread, and the second decides whether it is
 * critical. Where setting up leaves events behind, a call of Tell clears them before the part that
 * counts.
 */
using ClientDataContainer;
using GameContents.Battle.Effects;
using GameContents.Battle.Units;
using GameContents.Tests.Battle;
using Protocol.GameWebAndClient;

namespace GameContents.Tests.Skills;

public class DamageEffectTests
{
    private readonly Duel duel = new();

    /// <summary>The first draw of the spread is the lowest but one of five.</summary>
    private const int Spread = 1;

    [Fact]
    public void A_hit_is_worked_out_step_by_step()
    {
        var caster = duel.Add(isAlly: true, 0, stats => { stats.MagicalAttack = 200; stats.PhysicalDefence = 40; stats.MagicalDefence = 60; stats.Speed = 80; }, gold: 300);
        var target = duel.AddEnemy(4);
        // The factors are percentages of the caster's own stats: 150 of 100 attack, 2 of 1000 hit
        // points, 50 of 80 speed, 25 of 40 and 10 of 60 defence, and 3 of 300 gold. They give the
        // six terms of the sum below, in this order.
        var physical = Effect(caster, target, new()
        {
            BaseDamage = 10,
            HitFactor = 150,
            HpFactor = 2,
            SpdFactor = 50,
            PDFactor = 25,
            MDFactor = 10,
            GoldFactor = 3,
        });
        var magical = Effect(caster, target, new() { Type = DamageType.Magical });

        Assert.Equal(100, physical.GetBaseAttackValue(DamageEffect.AdditionalHitType.None, 0));
        Assert.Equal(200, magical.GetBaseAttackValue(DamageEffect.AdditionalHitType.None, 0));
        // An additional hit starts from a percentage of the stat it is reckoned from: 15 percent
        // of 200 magical attack, then 15 of 100 physical attack, then 5 of 1000 hit points.
        Assert.Equal(30, magical.GetBaseAttackValue(DamageEffect.AdditionalHitType.PhysicalAttackCalculatedWithMagicalAttack, 15));
        Assert.Equal(15, physical.GetBaseAttackValue(DamageEffect.AdditionalHitType.MagicalAttackCalucaltedWithPhysicalAttack, 15));
        Assert.Equal(50, physical.GetBaseAttackValue(DamageEffect.AdditionalHitType.PhysicalAttackCalculatedWithHp, 5));
        Assert.Equal(150 + 20 + 40 + 10 + 6 + 9, physical.GetFactorAdjustedDamage(100));

        // 235 + 10, of which 5 percent (12.25) may be missing; the draw over 12 gives 2.
        Assert.Equal(232.75 + 2, physical.GetAdjustedRandomBaseDamage(DamageEffect.AdditionalHitType.None, 10, 0));
        Assert.Equal("?BaseDamage", duel.Tell());
    }

    /// <summary>
    /// The damage is still plain at turn 19, then times 1.5 at 20, 2 at 30 and 4 at 40. At turn 200
    /// it is no higher: 52.75 * 4 = 211.
    /// </summary>
    [Theory]
    [InlineData(0, 52.75)]
    [InlineData(19, 52.75)]
    [InlineData(20, 79.125)]
    [InlineData(30, 105.5)]
    [InlineData(40, 211)]
    [InlineData(200, 211)]
    public void Late_hits_are_harder(int turn, double damage)
    {
        duel.Battle.CurrentTurn = turn;
        // 100 + 10, less 5 percent, plus 1 by chance: 105.5, of which the defence takes half.
        var hit = Hit(duel.AddAlly(0), duel.AddEnemy(4), new() { HitFactor = 100, BaseDamage = 10 });

        Assert.Equal(damage, hit.Damage, 9);
        // The part that the defence took away is not raised with the turn.
        Assert.Equal(52.75, hit.ReducedDamage, 9);
    }

    /// <summary>
    /// The damage left is 100 / (100 + defence), once the ignored part is taken off: 300 - 200 =
    /// 100 leaves half, and so does 75 percent off 400. Defence below zero counts as zero, so 300 -
    /// 301 and -50 leave the damage whole but do not add to it.
    /// </summary>
    [Theory]
    [InlineData(100, 0, 0, 50)] // as much defence as the constant says halves the damage
    [InlineData(300, 0, 0, 25)]
    [InlineData(300, 200, 0, 50)]
    [InlineData(300, 301, 0, 100)]
    [InlineData(400, 0, 75, 50)]
    [InlineData(300, 0, 100, 100)]
    [InlineData(-50, 0, 0, 100)]
    public void Defence_counts_less_what_the_caster_ignores(int defence, int ignored, int ignoredPercentage, double damage)
    {
        var caster = duel.AddAlly(0, stats => stats.MagicalDefenceIgnorance = ignored);
        caster.Put(BuffStatType.MagicalDefenceIgnorance, ignoredPercentage, SumType.PercentageMultiplied);
        var target = duel.AddEnemy(4, stats => stats.MagicalDefence = defence);
        var magical = Effect(caster, target, new() { Type = DamageType.Magical });

        Assert.Equal(damage, magical.GetReducedDamageByDefence(100, target, DamageEffect.AdditionalHitType.None), 9);
        // An additional hit reckoned from hit points meets the physical defence of 100 even when
        // the skill is magical, so the result is the same in each row.
        Assert.Equal(50, magical.GetReducedDamageByDefence(100, target, DamageEffect.AdditionalHitType.PhysicalAttackCalculatedWithHp), 9);
        Assert.Equal(100, Effect(caster, target, new() { DefenceIgnorance = true }).GetReducedDamageByDefence(100, target, 0));
    }

    /// <summary>
    /// A hit is critical when the draw is below the rate: 11 is below 12, but not below 11.
    /// CriticalDefence halves the 150 percent to 75, and the hit still counts as critical.
    /// </summary>
    [Theory]
    [InlineData(11, false, 100)] // the second draw of a hit is 11
    [InlineData(12, false, 150)]
    [InlineData(12, true, 75)]
    public void A_critical_hit_is_halved_by_the_state_against_it(int rate, bool isDefended, double damage)
    {
        var target = duel.AddEnemy(4, static stats => stats.PhysicalDefence = 0);
        if (isDefended)
            target.Put(AbnormalStateType.CriticalDefence);

        var hit = Hit(duel.AddAlly(0, stats => stats.CriticalRate = rate), target, new() { BaseDamage = 95 + 5 });

        // Of 100 damage 5 may be missing, so 95 and the spread of 1 make 96, and the rows expect
        // 96, 144 and 72. The target has no defence that would reduce them.
        Assert.Equal(damage / 100 * (95 + Spread), hit.Damage, 9);
        Assert.Equal(rate > 11, hit.IsCritical);
    }

    [Fact]
    public void A_hit_that_cannot_be_critical_draws_once()
    {
        // Even a rate of 100 causes no second draw. This matters beyond the one hit, since a draw
        // more or less shifts the random numbers that follow.
        Hit(duel.AddAlly(0, static stats => stats.CriticalRate = 100), duel.AddEnemy(4), new() { NoCritical = true });
        Assert.Equal("?BaseDamage", duel.Tell());
    }

    [Fact]
    public void Passive_skills_raise_the_damage_once_for_each_state()
    {
        var (caster, target) = (duel.AddAlly(0), duel.AddEnemy(4));
        caster.Give<GameContents.Battle.Skills.PassiveSkill>(SkillMaker.Passive(
            DamageUp(PassiveActionType.DamageUpOnAbnormalState, AbnormalStateType.Poison, 20),
            DamageUp(PassiveActionType.DamageUpOnAbnormalState, AbnormalStateType.Poison, 30),
            DamageUp(PassiveActionType.DamageUpOnMyAbnormalState, AbnormalStateType.Hide, 10)));
        var poison = new SkillsEffectsAbnormalStateTemplate { Type = AbnormalStateType.Poison, IsReiteration = true };
        for (var i = 0; i < 2; i++)
            target.AddAbnormalState(new GameContents.Battle.ContinuousStates.AbnormalState(caster, i, new SkillsTemplate(), poison, 3));
        caster.Put(AbnormalStateType.Hide);
        var effect = Effect(caster, target, new());

        // The two bonuses against poison add up to 50 percent, which is applied once for each of
        // the two poisons: 100 * 1.5 * 1.5 = 225. The bonus of 10 percent for the caster's own
        // Hide is worked out apart.
        Assert.Equal(225, effect.GetPassiveAbnormalStateAdjusted(100, target));
        Assert.Equal(110, effect.GetPassiveMyAbnormalStateAdjusted(100), 9);

        static SkillsPassiveEffectsTemplate DamageUp(PassiveActionType action, AbnormalStateType state, int value) => new()
        {
            Id = 1,
            Action = action,
            AbnormalStataRef = new() { Type = state, Value = value },
        };
    }

    /// <summary>
    /// The cost is a percentage of full hit points, not of those left: 50 percent of 1000 is more
    /// than 300, so the caster keeps 1.
    /// </summary>
    [Theory]
    [InlineData(1000, 50, 500)]
    [InlineData(300, 50, 1)] // not enough left: one point stays
    [InlineData(1, 50, 1)]
    public void Some_hits_cost_their_caster_hit_points(int hp, int cost, int left)
    {
        var caster = duel.AddAlly(0);
        caster.Hit(caster, 1000 - hp);

        Effect(caster, duel.AddEnemy(4), new() { HpConsume = cost }).Invoke();

        Assert.Equal(left, caster.GetCurrentHp());
    }

    [Fact]
    public void Blood_sucking_heals_a_part_of_the_hit_before_the_shield()
    {
        var (caster, target) = (duel.AddAlly(0), duel.AddEnemy(4));
        caster.Put(AbnormalStateType.BloodSuckingHit);
        // A shield of 50 percent of 1000 takes the whole 99.7, so the target loses 0. The heal is
        // reckoned from the damage and not from that loss, and it is told although the caster is
        // at full health.
        target.Put(AbnormalStateType.Shield, 50);
        duel.Tell();

        Effect(caster, target, new()).ProcessDamages(
            new DamageSet(99.7, 0, SkillDamageType.ActiveAttackSkill, DamageType.Physical, null, false, 0), target, checkConsumeHp: false);

        Assert.Equal("E0 loses 0, A0 gains 29", duel.Tell());
    }

    /// <summary>
    /// Whether a set adds a hit depends on the type of damage: both sets count in the physical row,
    /// but only one of the two in the magical row.
    /// </summary>
    [Theory]
    [InlineData(DamageType.Physical, new[] { RaceType.Human, RaceType.Orc }, 2)]
    [InlineData(DamageType.Magical, new[] { RaceType.Elf, RaceType.Human }, 1)]
    public void Item_sets_add_hits_even_on_the_fallen(DamageType type, RaceType[] sets, int extraHits)
    {
        // Three items of a race are meant to complete its set. The index runs on over both races,
        // so no two items share a number.
        var items = sets.SelectMany(race => TemplateContainer<ItemsTemplate>.Values.Where(item => item.Race == race).Take(3))
            .Select((item, index) => new ItemData(index, item.Id))
            .ToList();
        var (caster, target) = (duel.Add(isAlly: true, 0, items: items), duel.AddEnemy(4));
        duel.Tell();

        // The first hit is far more than 1000 hit points, so the additional ones meet a dead
        // target and must still be worked out.
        Effect(caster, target, new() { Type = type, BaseDamage = 1_000_000 }).Invoke();

        Assert.True(target.IsDead());
        // Each hit announces these two draws in a row, so the number of pieces less one is the
        // number of hits.
        Assert.Equal(1 + extraHits, duel.Tell().Split("?BaseDamage, ?CriticalDamage").Length - 1);
    }

    private static DamageEffect Effect(Unit caster, Unit target, SkillsEffectsDamageTemplate damage) => new(caster, [target], new SkillsTemplate(), damage);

    /// <summary>
    /// Empties the log first, so that a following Tell shows the draws of this calculation alone.
    /// The damage is returned, not dealt: no loss of hit points is told.
    /// </summary>
    private DamageSet Hit(Unit caster, Unit target, SkillsEffectsDamageTemplate damage)
    {
        duel.Tell();
        return Effect(caster, target, damage).CalculateDamage(target, DamageEffect.AdditionalHitType.None, damage.BaseDamage, 0);
    }
}
