/*
 * Checks which units a skill finds, how strongly a unit draws attacks and where a trap may be
 * laid, all through the duel's AITargetSelector. xUnit builds the class anew for every case, so
 * the constructor's duel carries nothing over from one case to the next. Find turns a target rule
 * and a distance range into nicknames, which are numbered per side in the order of adding and not
 * by cell: E1 stands on 3.
 */
using ClientDataContainer;
using GameContents.Battle.Units;
using GameContents.Tests.Battle;
using MorvelUtils.Log;

namespace GameContents.Tests.Skills;

public class TargetTests
{
    private readonly Duel duel = new();
    private readonly Unit caller;

    /// <summary>Allies on 0 (the caller), 1 and 2, the last one fallen. Enemies on 1, 3 and 4, the one on 3 hidden.</summary>
    public TargetTests()
    {
        caller = duel.AddAlly(0);
        duel.AddAlly(1, static stats => stats.MagicalAttack = 100);
        duel.AddAlly(2).Hit(caller, 10_000);
        duel.AddEnemy(1);
        duel.AddEnemy(3).Put(AbnormalStateType.Hide);
        duel.AddEnemy(4);
        // The 100 points lost make the caller the weakest living ally, which the LowHpAlly case
        // expects.
        caller.Hit(caller, 100);
        // Takes away what the setup has recorded, so that Rules compares the draws of its own
        // search.
        duel.Tell();
    }

    /// <summary>
    /// Ranges count from the caller's cell, but Me ignores them. EnemyAll finds the hidden E1,
    /// while the random and aggro rules pass it over. Aggro is drawn once per candidate: 1 to 4
    /// gives two draws, for E0 and E2. The tuple must call Find before Tell, or the draws would be
    /// missing.
    /// </summary>
    [Theory]
    [InlineData(SkillTarget.None, 0, 4, "", "")]
    [InlineData(SkillTarget.Me, 3, 3, "A0", "")]
    [InlineData(SkillTarget.EnemyAll, 0, 4, "E0 E1 E2", "")]
    [InlineData(SkillTarget.EnemyAll, 2, 3, "E1", "")]
    [InlineData(SkillTarget.EnemyAll, -4, 0, "", "")]
    [InlineData(SkillTarget.AllyAll, 0, 4, "A0 A1", "")]
    [InlineData(SkillTarget.AllyAllExceptMe, 0, 4, "A1", "")]
    [InlineData(SkillTarget.DeadAllyAll, 0, 4, "A2", "")]
    [InlineData(SkillTarget.RandomDeadAlly, 0, 4, "A2", "?SkillTargetRandomDeadAlly")]
    [InlineData(SkillTarget.RandomDeadAlly, 0, 1, "", "")]
    [InlineData(SkillTarget.LowHpAlly, 0, 4, "A0", "?SkillTargetLowHpAlly")]
    [InlineData(SkillTarget.HighestAttackAlly, 0, 4, "A1", "?SkillTargetHighestAttackAlly")] // of equals the last
    [InlineData(SkillTarget.RandomAlly, 0, 4, "A0", "?SkillTargetRandomAlly")] // 24 percent of two
    [InlineData(SkillTarget.RandomEnemy, 2, 4, "E2", "?SkillTargetRandomAlly")] // nobody finds who hides
    [InlineData(SkillTarget.RandomEnemy, 3, 3, "", "")]
    [InlineData(SkillTarget.HighAggro, 1, 4, "E0", "?CalculateAggro, ?CalculateAggro")]
    [InlineData(SkillTarget.HighAggroTwo, 1, 4, "E0 E2", "?CalculateAggro, ?CalculateAggro")]
    [InlineData(SkillTarget.HighAggroTwo, 2, 4, "E2", "?CalculateAggro")]
    [InlineData(SkillTarget.DirectiveEnemyAll, 0, 4, "", "")]
    public void Rules(SkillTarget rule, int min, int max, string found, string draws) => Assert.Equal((found, draws), (Find(caller, rule, min, max), duel.Tell()));

    /// <summary>
    /// The 2 goes to the maximum alone: 2 to 2 becomes 2 to 4, which takes in cells 3 and 4 but not
    /// E0 on 1. The second search starts at E1 on 3 and runs down the row, so distances 2 and 3 are
    /// cells 1 and 0.
    /// </summary>
    [Fact]
    public void A_longer_reach_widens_the_far_end()
    {
        caller.IncreaseNextAttackRange(2);
        Assert.Equal("E1 E2", Find(caller, SkillTarget.EnemyAll, 2, 2));
        Assert.Equal("A0 A1", Find(duel.Battle.GetAllEnemyUnits()[1], SkillTarget.EnemyAll, 2, 3));
    }

    [Fact]
    public void The_charmed_hit_their_friends_and_are_nobody_s_target()
    {
        caller.Put(AbnormalStateType.Fascinated);

        Assert.Equal("A1", Find(caller, SkillTarget.EnemyAll, 0, 4));
        Assert.Equal("E0 E1 E2", Find(caller, SkillTarget.AllyAll, 0, 4));
        Assert.Equal("A1", Find(duel.Battle.GetAllEnemyUnits()[0], SkillTarget.EnemyAll, 0, 4));
    }

    /// <summary>
    /// The upper bounds share one ratio: chance adds up to 49 to 5000, so 4900 to 500_000 and, with
    /// the fraction cut off, 4 to 500. Provoke multiplies by 100, Sleep by 0.1.
    /// </summary>
    [Theory]
    [InlineData(1000, 0, null, 5000, 5049)] // 10 times 0.5 times 10, and up to 49 by chance
    [InlineData(1000, 100, null, 800, 807)] // 1 / (0.5 + 0.1) times 5
    [InlineData(1000, 0, AbnormalStateType.Provoke, 500_000, 504_900)]
    [InlineData(1000, 0, AbnormalStateType.Sleep, 500, 504)]
    [InlineData(60_000, 0, null, 0, 0)]
    public void Weak_and_little_defended_units_draw_attacks(int hp, int defence, AbnormalStateType? state, int from, int to)
    {
        var target = duel.AddEnemy(2, stats => { stats.Hp = hp; stats.PhysicalDefence = defence; });
        if (state is { } held)
            target.Put(held);

        for (var i = 0; i < 20; i++)
            Assert.InRange(duel.Battle.AITargetSelector.CalculateAggro(caller, target, DamageType.Physical), from, to);
    }

    /// <summary>
    /// Opposing units block a cell, even fallen ones, but those of the own side do not: from 4 the
    /// enemy side passes over 0, 1 and 2 and takes 3, although E1 stands there.
    /// </summary>
    [Theory]
    [InlineData(true, 0, 1, 4, 2)] // 4 and 3 are taken by enemies
    [InlineData(true, 0, 3, 4, -1)]
    [InlineData(true, 4, 1, 2, -1)] // past the end of the row
    [InlineData(false, 4, 0, 4, 3)] // the enemy side looks for the lowest cell
    public void A_trap_is_laid_on_the_farthest_free_cell(bool isAlly, int x, int min, int max, int cell)
    {
        using var log = LogCapture.Start();
        var layer = duel.Add(isAlly, x);

        var found = duel.Battle.AITargetSelector.GetEmptyPos(layer, new SkillsEffectsTemplate.CTarget { TargetableMinRange = min, TargetableMaxRange = max });
        Assert.Equal(cell, found?.GetX() ?? -1);

        if (found is null)
            return;
        layer.CreateTrap(new SkillsTemplate(), TemplateContainer<TrapsTemplate>.Values[0], found);
        // In the first case nothing is left, as E0 holds cell 1, and null differs from the old
        // cell too.
        var next = duel.Battle.AITargetSelector.GetEmptyPos(layer, new SkillsEffectsTemplate.CTarget { TargetableMinRange = min, TargetableMaxRange = max });
        Assert.NotEqual(cell, next?.GetX()); // one trap of a side on a cell
    }

    private string Find(Unit caller, SkillTarget rule, int min, int max)
    {
        var targets = new List<Unit>();
        duel.Battle.AITargetSelector.GetActiveEffectTargets(
            caller, new SkillsEffectsTemplate.CTarget { Type = rule, TargetableMinRange = min, TargetableMaxRange = max }, DamageType.Physical, targets, out _);
        return string.Join(' ', targets.Select(static unit => unit.Nickname));
    }
}
